using Engine;
using static Brindlecove.SkillTriggerPoint;

namespace Brindlecove;

/// <summary>A flash that hurts. Afterwards an enemy may miss, and the player's Zindle may lose turns.</summary>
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
        if (isActive) yield break;
        isActive = true;
        EffectDuration = skillData.SkillEffectDuration;
        yield return Enter(SkillApplyText);
        RestoreVisual();
        if (!IsEnemys) Register();
        yield return Strike(Whole("FIXED_DAMAGE_DONE"));
        if (IsEnemys) Manager?.AddToStunnedPlayer(opponentUUid, GetSkillPropertyValue("MISS_CHANCE"), EffectDuration, Skill_FX_Name);
        isActive = false;
        LockMeter(false);
    }

    public override IEnumerator<Wait> SkillUpdate(SkillTriggerPoint triggerPoint)
    {
        CurrentEnemy?.shouldMiss = false;
        if (triggerPoint == UpdateSkillTriggerPoint)
        {
            CurrentEnemy?.shouldMiss = GetSkillPropertyValue("MISS_CHANCE") >= TQUtil.GetRandom();
            // Each attack uses two turns.
            EffectDuration--;
            yield return Wait.For(base.SkillUpdate(triggerPoint));
            RestoreVisual();
        }
        if (triggerPoint == DisableSkillTriggerPoint && EffectDuration < 1) yield return Wait.For(SkillDeactivate());
    }

    public override void RestoreVisual() => ShowSkillApplyFX(Opponent);

    protected override void End()
    {
        base.End();
        HideSkillFX(Opponent);
        if (!IsEnemys) Unregister();
    }

    protected override PZCombatUnit? Target => Opponent;
}
