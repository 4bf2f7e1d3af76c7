/*
 * Shows one improvement as a title, a text and a bar with its gain, for a building's property or
 * for a research. Rows are pooled, so each Init must leave a state in which OnClick can tell the
 * two apart: a building, if set, wins over a research. A tap opens the detail screen of the
 * TaskInfoScreen above the row.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>What a next level brings of one thing. A tap shows the same for every level.</summary>
public sealed class ImprovementsField : Component, IClick
{
    public static readonly TQPrefab Template = new(static () => new ImprovementsField().row.Node);

    /// <summary>
    /// Set by the caller after Init for a building, and needed by OnClick; a research does without
    /// these.
    /// </summary>
    public TQFullBuildingProto.Properties thisProperty;
    public int CompletedLevel, MaxLevel;

    readonly StatRow row;
    TQFullBuildingProto? associatedBuilding;
    ResearchProto? associatedResearch;
    string title = "";

    ImprovementsField() => row = new StatRow("Improvement") { Components = { this } };

    /// <param name="current">What there is, as a share of the highest level's.</param>
    /// <param name="improvement">The same after the upgrade.</param>
    public void Init(string name, string improvementString, float current, float improvement, TQFullBuildingProto building)
    {
        (title, associatedBuilding) = (name, building);
        row.Title.Text = $"{name}:";
        row.Value.Text = improvementString;
        row.Bar.Value = current;
        // Shares of 0.25 and 0.375 draw a gain of 0.125. A value that falls with the level draws
        // none.
        row.Bar.Gain = Math.Max(0, improvement - current);
    }

    public void Init(ResearchProto research)
    {
        // The building is cleared below because a reused row may still hold one, and OnClick would
        // then open that building's levels.
        var manager = TQResearchManager.Instance!;
        (associatedBuilding, associatedResearch) = (null, research);
        var bar = manager.GetProgressBarFor(research);
        row.Title.Text = manager.GetBenefitName(research);
        row.Value.Text = manager.GetImprovementString(research);
        row.Bar.Value = bar[0];
        row.Bar.Gain = Math.Max(0, bar[1] - bar[0]);
    }

    public void OnClick()
    {
        if (row.Node.GetAbove<TaskInfoScreen>()?.propertyDetailScreen is not { } details) return;
        if (associatedBuilding is not null) details.Init(associatedBuilding, thisProperty, title, CompletedLevel, MaxLevel);
        else if (associatedResearch is not null) details.Init(associatedResearch);
    }
}
