/*
 * Hands the poison over to the victim in Begin, for the whole duration at once, and deals no
 * damage itself.
 */
using static Brindlecove.SkillTriggerPoint;

namespace Brindlecove;

/// <summary>The victim loses health each turn.</summary>
public sealed class PZSkillPoisonPowder : PZAfflictingSkill
{
    protected override void SetUp()
    {
        shouldPersist = false;
        if (IsEnemys) Points(PLAYER_TURN_END, ENEMY_TURN_START);
        else Points(ENEMY_TURN_START, PLAYER_TURN_START);
    }

    protected override void Begin()
    {
        var damage = GetSkillPropertyValue("MIN_DAMAGE");
        // The chance is a certain 1 on both paths, but the order of arguments differs: it comes
        // second here and last in PoisonEnemy.
        if (IsEnemys) Manager?.AddToPoisonedPlayer(opponentUUid, 1, EffectDuration, damage, Skill_FX_Name);
        else PoisonEnemy(damage, EffectDuration, 1);
    }

    // The victim shows it.
    protected override PZCombatUnit? Wearer => null;
}
