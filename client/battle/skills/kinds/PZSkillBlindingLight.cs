/*
 * Strikes at once, and then works differently for each side. An enemy's skill leaves an entry in
 * the manager's stunned list and does not become active itself. The player's registers, and
 * SkillUpdate rolls at each of the enemy's attacks whether it misses, until the turns are used up.
 */
using Engine;
using static Brindlecove.SkillTriggerPoint;

namespace Brindlecove;

/// <summary>A flash that hurts. Afterwards an enemy may miss, and the player's Zindle may lose turns. The meter stays open meanwhile.</summary>
public sealed class PZSkillBlindingLight : PZSkillController
{
    protected override void SetUp()
    {
        shouldBeLocked = false;
        if (!IsEnemys) Points(ENEMY_ATTACK_BEGIN, ENEMY_TURN_END);
    }

    public override IEnumerator<Wait> SkillApply()
    {
        yield return Wait.For(base.SkillApply());
        EffectDuration = skillData.SkillEffectDuration;
        yield return Enter(SkillApplyText);
        if (!IsEnemys)
        {
            isActive = true;
            Register();
            RestoreVisual();
        }
        yield return Strike(Whole("FIXED_DAMAGE_DONE"));
        // Checked after the strike, so a Zindle that fell to it gets no entry.
        if (IsEnemys && Opponent is { alive: true }) Manager?.AddToStunnedPlayer(opponentUUid, GetSkillPropertyValue("MISS_CHANCE"), EffectDuration, Skill_FX_Name);
        LockMeter(false);
    }

    public override IEnumerator<Wait> SkillUpdate(SkillTriggerPoint triggerPoint)
    {
        // Cleared at every point that the skill is told of, so one roll does not carry over to a
        // later attack.
        CurrentEnemy?.shouldMiss = false;
        if (triggerPoint == UpdateSkillTriggerPoint)
        {
            // With a MISS_CHANCE of 0.3, a roll of 0.3 or less makes the enemy miss.
            CurrentEnemy?.shouldMiss = GetSkillPropertyValue("MISS_CHANCE") >= TQUtil.GetRandom();
            // Each attack uses two turns.
            EffectDuration--;
            yield return Wait.For(base.SkillUpdate(triggerPoint));
        }
        // The count falls at the start of an attack but is checked only here, so the last attack
        // is still played out under the skill.
        if (triggerPoint == DisableSkillTriggerPoint && EffectDuration < 1) yield return Wait.For(SkillDeactivate());
    }

    /// <summary>
    /// Shows only the effect on the wearer, without the turn icons that PZBlanlkSkill adds.
    /// </summary>
    public override void RestoreVisual() => ShowSkillApplyFX(Wearer);

    protected override void End()
    {
        base.End();
        HideSkillFX(Wearer);
        Unregister();
    }

    protected override PZCombatUnit? Target => Opponent;

    // The player's Zindle shows itself that it sleeps.
    protected override PZCombatUnit? Wearer => IsEnemys ? null : Opponent;
}
