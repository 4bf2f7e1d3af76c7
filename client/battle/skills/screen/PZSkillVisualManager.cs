using Engine;

namespace Brindlecove;

/// <summary>Keeps the effects that last, and hands them to the cards of the coming turns.</summary>
[Pending("the effects")]
public sealed class PZSkillVisualManager : Component
{
    public static PZSkillVisualManager? Instance;

    public readonly List<PZSkillIconData> iconsData = [];
    public PZCombatUnit? playerUnit, enemyUnit;

    public void ResetEverything() => iconsData.Clear();

    /// <summary>Shows the effects on cards that are new.</summary>
    public void Refresh() { }

    protected override void OnCreate() => Instance = this;
}
