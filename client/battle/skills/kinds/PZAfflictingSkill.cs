namespace Brindlecove;

/// <summary>A skill that lasts some turns and is seen on its victim. An enemy's clings to the Zindle that it was used on.</summary>
public abstract class PZAfflictingSkill : PZBlanlkSkill
{
    protected override bool ClingsToVictim => true;

    public override void RestoreVisual()
    {
        ShowSkillApplyFX(Opponent);
        DisplaySkillEffectIconsOn(opponentTurnIcon, EffectDuration);
    }

    protected override void End()
    {
        HideSkillFX(Opponent);
        HideIconEffect(opponentTurnIcon);
        base.End();
    }

    protected override PZCombatUnit? Target => Opponent;
}
