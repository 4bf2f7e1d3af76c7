using static Brindlecove.SkillTriggerPoint;

namespace Brindlecove;

/// <summary>Deals more damage, and takes more. Who leaves the field gives up.</summary>
public sealed class PZSkillBloodRage : PZBlanlkSkill
{
    protected override void SetUp()
    {
        if (IsEnemys) Points(ENEMY_TURN_START, ENEMY_TURN_END);
        else Points(PLAYER_TURN_END, PLAYER_TURN_END);
    }

    public override int ModifyDamage(int damage, bool isPlayer)
    {
        if (!isActive) return damage;
        // The names tell what the opponent takes and gives.
        var factor = GetSkillPropertyValue(OwnerHits(isPlayer) ? "DAMAGE_TAKEN_MULTIPLIER" : "DAMAGE_GIVEN_MULTIPLIER");
        Announce(SkillUpdateText = $"{SkillTexts.Number(factor)}x DMG" + (OwnerHits(isPlayer) ? "" : " Received"));
        return Times(factor, damage);
    }

    protected override void Rest() => End();
}
