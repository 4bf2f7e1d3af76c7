/*
 * Builds one tappable row for a research domain, with icon, name and progress. The progress stays
 * empty until Refresh reads it from TQResearchManager, so Refresh must run again whenever ranks
 * change.
 */
using System.Numerics;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>One of the domains: a tap opens its tree.</summary>
public sealed class ResearchTypeEntry : Button
{
    public ResearchTypeEntry(ResearchDomain domain, Action<ResearchDomain> open) : base("listrow")
    {
        researchDomain = domain;
        var title = TQResearchManager.GetTitleForResearchDomain(domain);
        // The icon hangs on the title too: "Battle Research" would give the label "Battle" and the
        // sprite "battleresearchgroup".
        var name = title.Replace(" Research", "");
        Name = name;
        Size = new(320, 150);
        OnClick = () => open(domain);
        PressedColor = Color.White;
        progress = new Label("", Styles.Body.In(Styles.Plum));
        Children.Add(new Sprite($"{name.ToLowerInvariant()}researchgroup") { Left = 14, Size = new(116, 116) });
        Children.Add(new Stack(Arrangement.Vertical) { Left = 142, Gap = 0, Pivot = Pivots.Left, Children = { new Label(name, Styles.Heading), progress } });
        var arrow = new Sprite("arrow") { Right = 12, Size = new(26, 26) };
        arrow.Node.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, MathF.PI / 2);
        Children.Add(arrow);
    }

    readonly Label progress;

    public ResearchDomain researchDomain { get; }

    /// <summary>How many ranks the player has of all that there are.</summary>
    public void Refresh()
    {
        var manager = TQResearchManager.Instance!;
        var lines = manager.ResearchTreeByType[researchDomain].Values;
        // A line's first rank is enough to find the one the player holds, so no line may be empty.
        // Lines of 5 and 3 ranks, held at levels 2 and 0, show "2/8".
        progress.Text = $"{lines.Sum(ranks => manager.GetCurrentResearchForResearchProto(ranks[0]).Level)}/{lines.Sum(ranks => ranks.Count)}";
    }
}
