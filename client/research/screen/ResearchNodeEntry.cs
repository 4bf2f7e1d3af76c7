/*
 * Draws one research line as a round button and keeps its links to the lines it builds on. Init
 * reads rank, lock and running state from the research manager, which must exist before a node is
 * made, and ends in the normal look. Update then replaces the rank with a countdown while the line
 * is being researched. A tap goes to the tree, and the Set methods change the look without
 * touching that state. HighlightBranch walks up through the parents, and SetNormal undoes it for
 * one node and its own branches.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>One line of research in the tree: how far the player has come, and whether it can go on.</summary>
public sealed class ResearchNodeEntry : Button, IUpdate
{
    /// <summary>How wide a column of the tree is.</summary>
    public const float Room = 174;

    const float Dial = 124;

    static readonly Color Locked = Color.Hex(0x9a90b8);

    readonly ResearchTree tree;
    readonly Sprite dial = new("lightresearchcircle") { Top = 0, Size = new(Dial, Dial) }, icon = new() { Top = 28, Size = new(68, 68) }, lockSprite = new("icon-lock") { Top = 2, Place = new(44, 0), Size = new(38, 38) };
    readonly ProgressRing ring = new() { Top = 9, Size = new(Dial - 18, Dial - 18), Color = Styles.Lime, Active = false };
    readonly ColorBox plate = new(Styles.Ink) { Top = 100, Height = 32, Radius = 16 };
    readonly Label rank = new("", Styles.White(20) with { Outline = 0 }) { Top = 102 }, name = new("", new("Nunito", 20) { Color = Styles.Blue }) { Top = 136, Width = Room - 8 };
    /// <summary>
    /// The nodes that come before this one, each with the line drawn from it. The walk in
    /// HighlightBranch follows these upwards.
    /// </summary>
    readonly Dictionary<ResearchNodeEntry, Branch> parents = [];
    long shownSeconds = -1;

    public ResearchNodeEntry(ResearchTree tree, ResearchProto research) : base("")
    {
        this.tree = tree;
        Name = research.Name;
        Size = new(Room - 4, 172);
        OnClick = OnNodeSelect;
        foreach (var part in (Widget[])[dial, ring, icon, plate, rank, name, lockSprite]) Children.Add(part);
        Init(research);
    }

    /// <summary>The player's rank of the line, also while it is being researched.</summary>
    public ResearchProto AssociatedResearch { get; private set; } = new();

    public bool unlocked { get; private set; }

    public bool isActive { get; private set; }

    public bool highlighted { get; private set; }

    static TQResearchManager Manager => TQResearchManager.Instance!;

    public void Init(ResearchProto research)
    {
        AssociatedResearch = research;
        name.Text = research.Name;
        TQSpriteUtil.instance?.SetSprite("researchtreeicons", TQUtil.StripExtensions(research.IconImgName), icon, dontMakePixelPerfect: true);
        (isActive, unlocked) = (Manager.IsActive(research), Manager.IsResearchUnlocked(research));
        (ring.Active, shownSeconds) = (isActive, -1);
        // For a running line this text lasts only until the next Update, because shownSeconds was
        // just set to -1 and the countdown takes its place.
        Tell($"{Manager.GetCurrentResearchForResearchProto(research).Level}/{Manager.GetMaxLevel(research)}", Color.White);
        // Goes by unlocked, so it comes after that has been read.
        SetNormal();
    }

    /// <summary>Reads anew how far the player has come.</summary>
    public void Refresh() => Init(Manager.GetCurrentResearchForResearchName(AssociatedResearch.Name) ?? AssociatedResearch);

    public void AddToParent(ResearchNodeEntry parent, Branch branch) => parents[parent] = branch;

    // The looks

    public void SetNormal()
    {
        // Must be cleared on each node before the next highlight, since HighlightBranch does not
        // enter a parent that still has it set.
        highlighted = false;
        foreach (var branch in parents.Values) branch.SetNormalMode();
        if (unlocked) Look("lightresearchcircle", Color.White, Styles.Blue);
        else SetGreyMode();
    }

    public void SetGreyMode() => Look(unlocked ? "lightresearchcircle" : "darkresearchcircle", Locked, Styles.Grey);

    public void SetBlueMode() => Look("canresearchclickedborder", Color.White, Styles.Blue);

    public void SetRedMode() => Look("cantresearchtapped", Locked, Styles.Ink);

    public void SetDarkMode() => Look("darkresearchcircle", unlocked ? Color.White : Locked, unlocked ? Styles.Blue : Styles.Ink);

    /// <summary>Darkens all that has to come before it.</summary>
    public void HighlightBranch()
    {
        // Set before the parents are visited, so that each is darkened once: if A needs B and C,
        // and both need D, then D is reached through B and passed over from C.
        highlighted = true;
        SetDarkMode();
        foreach (var (parent, branch) in parents)
        {
            if (!parent.highlighted) parent.HighlightBranch();
            if (!branch.highlighted) branch.SetHeirarchyMode();
        }
    }

    public void OnNodeSelect() => tree.Select(this);

    void IUpdate.Update()
    {
        if (!isActive || Manager.researchTimer is not { } timer) return;
        var left = timer.timeLeft;
        ring.Value = timer.progress;
        // Written once a second. When the time is up the last countdown stays until Init puts the
        // rank back.
        if (left / 1000 == shownSeconds || left <= 0) return;
        shownSeconds = left / 1000;
        Tell(TQUtil.TimeStringShort(left), Styles.Lime);
    }

    void Look(string circle, Color picture, Color text)
    {
        // The circle and colors come from the mode, but the lock goes by unlocked alone, so it
        // stays on a locked node in every look.
        dial.SpriteName = circle;
        (icon.Color, name.Color, lockSprite.Active) = (picture, text, !unlocked);
    }

    void Tell(string text, Color color)
    {
        (rank.Text, rank.Color) = (text, color);
        // The plate follows its text, with 13 to spare on each side, since "2/5" and a countdown
        // differ in width.
        plate.Width = rank.WidthOf(text) + 26;
    }
}
