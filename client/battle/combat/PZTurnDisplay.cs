using Engine;

namespace Brindlecove;

/// <summary>The strip of the coming turns: a card for each, the first one for the turn that runs.</summary>
[Pending("its looks")]
public sealed class PZTurnDisplay : Widget
{
    public static PZTurnDisplay? instance;

    /// <summary>Marks the cards of the turns on which an effect still lasts.</summary>
    public void UpdateTurnDisplayIconData(List<PZSkillIconData> icons) { }

    /// <summary>Takes every mark off one side's cards.</summary>
    public void HideSkillEffect(TurnIconOwner owner) { }

    protected override void OnCreate() => instance = this;
}
