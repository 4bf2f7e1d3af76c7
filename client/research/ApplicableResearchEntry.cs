/*
 * Fills a row with one line of research: its icon, its name and what the player's rank brings. All
 * is read once in the constructor and no event is heard, so a row made before a rank is completed
 * keeps showing the old state.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>A line of research that helps a Zindle, with what it brings; dark as long as the player has none of it.</summary>
public sealed class ApplicableResearchEntry : Sprite
{
    readonly Sprite researchIcon = new() { Left = 10, Size = new(44, 44) };
    readonly Label researchName = new("", Styles.Dark(20)) { Left = 64, Width = 186, Pivot = Pivots.Left, Align = TextAlign.Left };
    readonly Label improvementString = new("", Styles.Small) { Right = 14, Width = 176, Pivot = Pivots.Right, Align = TextAlign.Right };

    public ApplicableResearchEntry(ResearchProto research) : base("listrow")
    {
        var manager = TQResearchManager.Instance!;
        // The rank held, not the one under way: while rank 3 is being researched this is rank 2.
        // Without a completed rank it is a copy of the first with Level 0, never null, which is
        // why Level < 1 below turns the icon grey and leaves the benefit empty.
        var held = manager.GetCurrentResearchForResearchProto(research);
        Size = new(432, 56);
        foreach (var part in (Widget[])[researchIcon, researchName, improvementString]) Children.Add(part);
        TQSpriteUtil.instance?.SetSprite("researchtreeicons", TQUtil.StripExtensions(research.IconImgName), researchIcon, dontMakePixelPerfect: true);
        researchIcon.Silhouette = held.Level < 1 ? Styles.Grey : null;
        researchName.Text = manager.AttributedStringWithResearch(research);
        improvementString.Text = held.Level < 1 ? "" : manager.AttributedStringWithResearchBenefit(held);
    }
}
