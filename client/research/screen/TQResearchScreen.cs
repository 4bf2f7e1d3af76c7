/*
 * Switches between two pages that slide past each other, a grid of research domains and the tree
 * of one domain; subScreenMode says which of them is current. Init makes the domain buttons, lays
 * out the grid, goes back to it without a slide and reads the progress. A tap on a button leads to
 * GotoResearchTreeScreen, and the back button to GotoResearchDomainScreen. When a research starts
 * or completes, the strip above the grid and the counts on the buttons are read again, while the
 * tree listens for itself.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>The Think Tank's page: the domains, and the tree of the one that was chosen. A research is shown whole in a popup of its own.</summary>
public sealed class TQResearchScreen : TQFunctionalScreen
{
    const float SlideSeconds = 0.3f;

    readonly Widget domains = new() { Inset = 0 }, treePage = new() { Inset = 0, Active = false };
    readonly ResearchTree tree = new();
    readonly ActiveResearchTab activeResearchTab = new() { Left = 24, Right = 24, Top = 22, Height = 118 };
    readonly Label advice = new("", Styles.Heading.In(Styles.Plum));
    readonly Widget selectResearchHelper = new() { Left = 24, Right = 24, Top = 22, Height = 118 };
    readonly Grid researchGrid = new() { CellWidth = 336, CellHeight = 166, Pivot = Pivots.Center };
    readonly Widget subjects = new() { Left = 24, Right = 24, Top = 152, Bottom = 22 };
    readonly Button backButton = new("backbutton") { Name = "Back", Left = 12, Top = -74, PressedSprite = "backbuttonpressed" };
    readonly List<ResearchTypeEntry> domainButtons = [];

    public TQResearchScreen()
    {
        Instance = this;
        selectResearchHelper.Children.Add(new Sprite("panel-inset")
        {
            Inset = 0, Children = { new Stack { Gap = 18, Children = { new Sprite("buildingresearch") { Height = 70 }, advice } } },
        });
        domains.Children.Add(new Sprite("itemsquare")
        {
            Left = 16, Right = 16, Top = 12, Bottom = 12,
            Children = { activeResearchTab, selectResearchHelper, subjects },
        });
        subjects.Children.Add(researchGrid);
        backButton.OnClick = GotoResearchDomainScreen;
        treePage.Children.Add(tree);
        treePage.Children.Add(backButton);
        Children.Add(domains);
        Children.Add(treePage);
    }

    public static TQResearchScreen? Instance { get; private set; }

    public GoonSubScreenMode subScreenMode { get; private set; } = GoonSubScreenMode.SELECT_RESEARCH;

    public override bool IsAvailable => TQGoonScreen.CheckIfModeUnlocked(GoonScreenMode.SELECT_RESEARCH);

    public override void Init()
    {
        // The buttons are made once and kept for later visits. They must exist before LayOut,
        // which counts them to find the scale, and before the refresh, which fills in their
        // progress.
        if (domainButtons.Count == 0)
            foreach (var domain in TQResearchManager.Instance!.ResearchTreeByType.Keys)
            {
                var button = new ResearchTypeEntry(domain, GotoResearchTreeScreen);
                domainButtons.Add(button);
                researchGrid.Children.Add(button);
            }
        LayOut();
        Reset();
        RefreshActiveResearchTab();
    }

    public override void Reset()
    {
        subScreenMode = GoonSubScreenMode.SELECT_RESEARCH;
        // A slide still under way would carry the domains off again after they are put back, and
        // its end could hide them. The tree page needs no new place here, as Slide sets one
        // whenever it comes in.
        foreach (var page in (Widget[])[domains, treePage]) page.Node.StopTweens();
        (domains.Active, treePage.Active, domains.Place) = (true, false, default);
        TQGoonScreen.instance?.SetSubScreenTitle(null);
    }

    public void GotoResearchTreeScreen(ResearchDomain domain)
    {
        // The mode changes before the slide begins, so a second tap on a domain while the pages
        // move does nothing.
        if (subScreenMode != GoonSubScreenMode.SELECT_RESEARCH) return;
        subScreenMode = GoonSubScreenMode.PICK_RESEARCH;
        tree.Init(domain);
        TQGoonScreen.instance?.TopFadeOut();
        TQGoonScreen.instance?.SetSubScreenTitle(TQResearchManager.GetTitleForResearchDomain(domain));
        Slide(treePage, domains, 1);
    }

    public void GotoResearchDomainScreen()
    {
        if (subScreenMode != GoonSubScreenMode.PICK_RESEARCH) return;
        subScreenMode = GoonSubScreenMode.SELECT_RESEARCH;
        TQGoonScreen.instance?.TopFadeIn();
        TQGoonScreen.instance?.SetSubScreenTitle(null);
        RefreshActiveResearchTab();
        Slide(domains, treePage, -1);
    }

    /// <summary>Shows what the next rank of a research costs, takes and brings.</summary>
    public void OpenInfo(ResearchProto held)
    {
        var window = new PopupWindow("", PopupWindow.Large) { Name = "ResearchInfo" };
        var info = new TaskInfoScreen { screenTitle = window.Ribbon };
        window.Children.Add(info);
        window.Open();
        info.Init(held);
    }

    public void RefreshActiveResearchTab()
    {
        // The running research and the advice share the same place, so just one of them is active.
        // The tab's Init is called in both cases, also when there is no research to show.
        var isRunning = TQResearchManager.Instance!.ActiveUserResearch is not null;
        (activeResearchTab.Active, selectResearchHelper.Active) = (isRunning, !isRunning);
        activeResearchTab.Init();
        foreach (var button in domainButtons) button.Refresh();
        advice.Text = TQResearchManager.Instance.KnowsAll ? "You know everything there is to know!" : "Nothing is being researched. Pick a subject!";
    }

    protected override void OnResize()
    {
        base.OnResize();
        LayOut();
    }

    // Side by side or below one another, whichever lets them be larger.
    void LayOut()
    {
        const float Largest = 1.25f;
        // Both layouts are measured and the larger scale wins, three per line on a tie. With 5
        // domains in a space of 672 by 996, three per line allow 672 / 1008 = 0.67 and two per
        // line allow 672 / 672 = 1, so there are two per line at full size.
        var (wide, high) = (ScaleFor(3), ScaleFor(2));
        researchGrid.MaxPerLine = wide >= high ? 3 : 2;
        researchGrid.Scale = Math.Min(Largest, Math.Max(wide, high));
        researchGrid.Reposition();

        float ScaleFor(int perLine)
        {
            // Rounds up, so 5 buttons at 3 per line take 2 lines. Without any buttons it gives 0,
            // and the Max below then keeps the divisor above zero.
            var lines = (domainButtons.Count + perLine - 1) / perLine;
            return Math.Min(subjects.Width / (perLine * researchGrid.CellWidth), subjects.Height / (Math.Max(1, lines) * researchGrid.CellHeight));
        }
    }

    protected override void Listen()
    {
        Hear(ref TQActionManager.Controls.OnBackButton, OnBackButton);
        Hear(ref TQActionManager.Research.OnResearchStart, Refresh);
        Hear(ref TQActionManager.Research.OnResearchComplete, Refresh);
    }

    void Refresh(ResearchProto changed) => RefreshActiveResearchTab();

    // The Zindle screen leaves the way back from here to its page.
    void OnBackButton()
    {
        // Nothing happens unless the Zindle screen is on top. From a tree the button leads back to
        // the domains; from the domains it closes the top popup layer.
        if (TQGoonScreen.instance is not { IsOnTop: true }) return;
        if (subScreenMode == GoonSubScreenMode.PICK_RESEARCH) GotoResearchDomainScreen();
        else TQActionManager.Popup.CloseTopPopupLayer?.Invoke();
    }

    /// <summary>
    /// With way 1 the new page comes from the right and the old one leaves to the left; -1 turns
    /// this round. The old page stays active until its move ends, so that it is seen leaving.
    /// </summary>
    static void Slide(Widget comes, Widget goes, int way)
    {
        // At least the width of the screen, so that a page starts and ends wholly out of sight.
        var distance = Math.Max(TQGoonScreen.SIZE, Ui.Screen.Width);
        comes.Active = true;
        comes.Place = new(way * distance, 0);
        comes.Node.MoveTo(System.Numerics.Vector2.Zero, SlideSeconds).With(Ease.OutQuad);
        goes.Node.MoveTo(new System.Numerics.Vector2(-way * distance, 0), SlideSeconds).With(Ease.OutQuad).Then(() => goes.Active = false);
    }
}
