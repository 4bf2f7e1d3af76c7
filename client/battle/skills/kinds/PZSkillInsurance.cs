/*
 * Is active during the other side's turn and lowers what the owner is hit for in ModifyDamage;
 * damage the owner deals passes unchanged.
 */
using static Brindlecove.SkillTriggerPoint;

namespace Brindlecove;

/// <summary>Takes a share off all damage.</summary>
public sealed class PZSkillInsurance : PZBlanlkSkill
{
    // The turn in which it begins counts.
    protected override int Turns => base.Turns - 1;

    protected override void SetUp()
    {
        if (IsEnemys) Points(PLAYER_TURN_START, PLAYER_TURN_END);
        else Points(ENEMY_TURN_START, ENEMY_TURN_END);
    }

    public override int ModifyDamage(int damage, bool isPlayer)
    {
        if (!isActive || !OwnerIsHit(isPlayer)) return damage;
        // The factor is the share taken away, not the share that remains: 0.25 of 40 removes 10
        // and leaves 30.
        var reduced = Times(GetSkillPropertyValue("DAMAGE_TAKEN_MULTIPLIER"), damage);
        Announce(SkillUpdateText = $"{reduced} DMG REDUCED");
        return damage - reduced;
    }
}
