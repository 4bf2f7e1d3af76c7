/*
 * Lists one property over all levels of a building, or all ranks of a research, and swaps places
 * with centralPanel by fading. Either Init clears the old entries through Begin, adds pooled ones
 * and ends in Show, which scrolls to the next level and slides the list in. The way back is
 * OnBackButtonClicked, from the button or the back key. OnDisable gives the entries back to the
 * pool and restores centralPanel, however the screen was left.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>One property of a building at all its levels, or a research at all its ranks. It takes the place of the sections beside the building's picture.</summary>
public sealed class BuildingDetailScreen : Widget
{
    /// <summary>What it stands in for while it is shown.</summary>
    public required Widget centralPanel { get; init; }

    readonly Label
        detailScreenTitle = new("", Styles.Heading) { Left = 60, Top = 2, Pivot = Pivots.Left, Width = 420 },
        reseachLevel = new("", Styles.Dark(24).In(Styles.Green)) { Right = 48, Top = 4, Pivot = Pivots.Right };
    readonly ScrollList levelEntryGrid = new() { Left = 0, Right = 0, Top = 48, Bottom = 0, Gap = 6 };
    readonly List<TaskLevelEntry> entrysList = [];

    public BuildingDetailScreen()
    {
        Active = false;
        Children.Add(new Button("backbutton") { Left = 0, Top = -4, Size = new(48, 48), PressedSprite = "backbuttonpressed", OnClick = OnBackButtonClicked });
        foreach (var part in (Widget[])[detailScreenTitle, reseachLevel, levelEntryGrid]) Children.Add(part);
    }

    public void Init(TQFullBuildingProto building, TQFullBuildingProto.Properties property, string name, int completedLevel, int maxLevel)
    {
        Begin(name, completedLevel, maxLevel);
        // Level 0, the broken state, gets no entry, so the entry at index 0 is level 1. Show
        // counts on this order to find its place in the list.
        foreach (var level in TQWhiteboard.getAllUpgradesForBuilding(building).Where(level => level.structInfo.Level > 0).OrderBy(level => level.structInfo.Level))
            AddEntry().Init(level, property, completedLevel + 1);
        Show(completedLevel);
    }

    public void Init(ResearchProto research)
    {
        var manager = TQResearchManager.Instance!;
        var held = manager.GetCurrentResearchForResearchProto(research).Level;
        // Begin has to run before the first AddEntry, because it empties the list.
        Begin(manager.GetBenefitName(research).Trim(), held, manager.GetMaxLevel(research));
        foreach (var rank in manager.ResearchListForResearchName(research.Name)) AddEntry().Init(rank, held);
        Show(held);
    }

    public void OnBackButtonClicked() => Slide(isShown: false);

    public void Reset()
    {
        foreach (var entry in entrysList) entry.Pool();
        // Entries left in the list would be pooled a second time at the next Reset.
        entrysList.Clear();
    }

    void Begin(string name, int reached, int last)
    {
        Reset();
        detailScreenTitle.Text = $"{name} Details";
        reseachLevel.Text = $"{reached}/{last}";
    }

    TaskLevelEntry AddEntry()
    {
        var entry = TQPoolManager.instance.Get<TaskLevelEntry>(TaskLevelEntry.Template, levelEntryGrid.Content.Node);
        entrysList.Add(entry);
        return entry;
    }

    void Show(int reached)
    {
        // Entries are placed before the scroll position is set, since that position is a share of
        // the finished list.
        levelEntryGrid.Content.Reposition();
        // Wherever the next one is, it can be seen.
        levelEntryGrid.View.SetDragAmount(new(0, Math.Min(1, reached / Math.Max(1f, entrysList.Count - 1))));
        Slide(isShown: true);
    }

    protected override void Listen() => Hear(ref TQActionManager.Controls.OnBackButton, OnBackButton);

    void OnBackButton()
    {
        // Other popups may lie above this one; then the key is left to them.
        if (TQPopupManager.instance.IsThisTopLayer(Node.GetAbove<TQPopup>())) OnBackButtonClicked();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        // The back key leads out of here before it closes the popup.
        Node.GetAbove<TQCloseOnBackButton>()?.Enabled = false;
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        // Gives the back key back to the popup, undoing what OnEnable did.
        Node.GetAbove<TQCloseOnBackButton>()?.Enabled = true;
        // The entries are kept until here, so they can still be seen while the list fades out.
        Reset();
        (Active, centralPanel.Active, centralPanel.Alpha) = (false, true, 1);
    }

    /// <summary>
    /// The incoming side starts at alpha 0 and takes 0.2 seconds, the outgoing one 0.1. The
    /// outgoing side is switched off after its fade, as doing it earlier would cut the fade short.
    /// </summary>
    void Slide(bool isShown)
    {
        var (comes, goes) = isShown ? ((Widget)this, centralPanel) : (centralPanel, this);
        comes.Active = true;
        comes.Alpha = 0;
        comes.Node.FadeTo(1, 0.2f);
        goes.Node.FadeTo(0, 0.1f).Then(() => goes.Active = false);
    }
}
