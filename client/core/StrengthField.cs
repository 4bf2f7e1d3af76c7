using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>Shows the strength that the next level of a building or research adds.</summary>
public sealed class StrengthField : Component
{
    public required Label strengthLabel { get; init; }

    /// <summary>At the highest level of its line a research shows what it is worth instead.</summary>
    public void Init(ResearchProto research)
    {
        var manager = TQResearchManager.Instance!;
        strengthLabel.Text = research.Level == manager.GetMaxLevel(research)
            ? $"{research.Strength}"
            : $"+{manager.GetStrengthDifference(research)}";
    }

    public void Init(TQFullBuildingProto level) => strengthLabel.Text = $"+{Strengths.Gained(TQDataManager.instance, level.structInfo)}";
}
