/*
 * Raises the owner's hits in ModifyDamage while it is active, and uses the owner's roiding flag to
 * tell whether the growth has already been started.
 */
using static Brindlecove.SkillTriggerPoint;

namespace Brindlecove;

/// <summary>Grows, and hits harder for some turns.</summary>
public sealed class PZSkillRoidRage : PZBlanlkSkill
{
    // The turn in which it begins counts.
    protected override int Turns => base.Turns - 1;

    protected override void SetUp()
    {
        if (IsEnemys) Points(ENEMY_TURN_START, ENEMY_TURN_END);
        else Points(PLAYER_TURN_END, PLAYER_TURN_END);
    }

    public override int ModifyDamage(int damage, bool isPlayer)
    {
        if (!isActive || !OwnerHits(isPlayer)) return damage;
        Announce(SkillUpdateText);
        return Times(GetSkillPropertyValue("DAMAGE_MULTIPLIER"), damage);
    }

    public override void RestoreVisual()
    {
        // The visual can be restored more than once, and the flag keeps a growth in progress from
        // being started again.
        if (ownerUnit is { roiding: false })
            cachedCombatManager?.StartGainRage(ownerUnit, GetSkillPropertyValue("DAMAGE_MULTIPLIER"), GetSkillPropertyValue("SIZE_MULTIPLIER"));
        base.RestoreVisual();
    }

    protected override void End()
    {
        // Without this the next start would find the flag still set and skip the growth.
        ownerUnit?.roiding = false;
        base.End();
    }
}
