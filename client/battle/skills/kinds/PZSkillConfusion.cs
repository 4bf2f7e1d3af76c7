using static Brindlecove.SkillTriggerPoint;

namespace Brindlecove;

/// <summary>The victim may hit itself in place of its opponent.</summary>
public sealed class PZSkillConfusion : PZAfflictingSkill
{
    protected override void SetUp()
    {
        shouldPersist = false;
        if (IsEnemys) Points(PLAYER_TURN_START, PLAYER_TURN_START);
        else Points(ENEMY_TURN_START, ENEMY_TURN_START);
    }

    protected override void Begin()
    {
        var chance = GetSkillPropertyValue("CHANCE_TO_HIT_SELF");
        if (IsEnemys) Manager?.AddToConfusedPlayer(opponentUUid, chance, EffectDuration, Skill_FX_Name);
        else ConfuseEnemy(EffectDuration, chance);
    }

    // The victim shows it.
    protected override PZCombatUnit? Wearer => null;
}
