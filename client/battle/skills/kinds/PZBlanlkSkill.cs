using Engine;

namespace Brindlecove;

/// <summary>A skill that lasts some turns, and does nothing in them. Those that do something build on it.</summary>
public class PZBlanlkSkill : PZSkillController
{
    protected virtual int Turns => skillData.SkillEffectDuration;

    /// <summary>What changes at once when it takes hold.</summary>
    protected virtual void Begin() { }

    /// <summary>What it does once a turn, at its point.</summary>
    protected virtual IEnumerator<Wait> Act() { yield break; }

    public override IEnumerator<Wait> SkillApply()
    {
        yield return Wait.For(base.SkillApply());
        if (isActive) yield break;
        EffectDuration = Turns;
        yield return Enter(SkillApplyText);
        isActive = true;
        Register();
        LockMeter(true);
        RestoreVisual();
        Begin();
    }

    public override IEnumerator<Wait> SkillUpdate(SkillTriggerPoint triggerPoint)
    {
        if (triggerPoint == UpdateSkillTriggerPoint)
        {
            yield return Wait.For(Act());
            yield return Wait.For(base.SkillUpdate(triggerPoint));
        }
        if (triggerPoint != DisableSkillTriggerPoint || !isActive) yield break;
        // Until then the turn that has begun is one of its turns.
        if (EffectDuration < 1) yield return Wait.For(SkillDeactivate());
        else RestoreVisual();
    }

    protected override void End()
    {
        base.End();
        HideSkillFX(Wearer);
        if (Wearer is not null) HideIconEffect(WearersCards);
        Unregister();
        LockMeter(false);
    }

    public override void RestoreVisual()
    {
        ShowSkillApplyFX(Wearer);
        if (Wearer is not null) DisplaySkillEffectIconsOn(WearersCards, EffectDuration);
    }

    TurnIconOwner WearersCards => Wearer == Opponent ? opponentTurnIcon : ownerTurnIcon;
}
