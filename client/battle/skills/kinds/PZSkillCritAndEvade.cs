using Engine;
using static Brindlecove.SkillTriggerPoint;

namespace Brindlecove;

/// <summary>Luck: the owner may hop aside, miss, or hit much harder. It is drawn anew for each attack.</summary>
public sealed class PZSkillCritAndEvade : PZBlanlkSkill
{
    const int EVADE_SIDE_EFFECT = 11;

    /// <summary>Those who dodge draw when the other side attacks, all others when they do.</summary>
    bool Dodges => Whole("SKILL_SIDE_EFFECT_ID") == EVADE_SIDE_EFFECT;

    protected override void SetUp()
    {
        if (IsEnemys == Dodges) Points(PLAYER_ATTACK_BEGIN, PLAYER_TURN_END);
        else Points(ENEMY_ATTACK_BEGIN, ENEMY_TURN_END);
    }

    protected override IEnumerator<Wait> Act()
    {
        Draw();
        yield break;
    }

    void Draw()
    {
        if (ownerUnit is not { } unit) return;
        unit.shouldEvade = GetSkillPropertyValue("EVADE_CHANCE") >= TQUtil.GetRandom();
        // Who is blinded misses anyway.
        unit.shouldMiss |= !unit.shouldEvade && GetSkillPropertyValue("MISS_CHANCE") >= TQUtil.GetRandom();
    }

    public override IEnumerator<Wait> SkillUpdate(SkillTriggerPoint triggerPoint)
    {
        // What was drawn must not act on a later attack.
        if (triggerPoint == DisableSkillTriggerPoint) ownerUnit?.shouldEvade = ownerUnit.shouldMiss = false;
        return base.SkillUpdate(triggerPoint);
    }

    public override int ModifyDamage(int damage, bool isPlayer)
    {
        if (!isActive || !OwnerHits(isPlayer)) return damage;
        if (Opponent is { shouldEvade: true }) return 0;
        var factor = GetSkillPropertyValue("CRIT_MULTIPLIER");
        if (factor <= 0 || Opponent is { shouldMiss: true } || GetSkillPropertyValue("CRIT_CHANCE") < TQUtil.GetRandom()) return damage;
        Announce($"{SkillTexts.Number(factor)}x DMG");
        return Times(factor, damage);
    }
}
