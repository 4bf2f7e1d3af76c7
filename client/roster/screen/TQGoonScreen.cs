/*
 * Shows one function page at a time and slides from one to the next. Open puts the screen up as a
 * popup and calls Init, which places a page without a slide; later moves go through Shift, which
 * finds the next available page and slides pages and head together. A mode's number is its index
 * in screens, so the enum and the array must keep the same order. A page that leaves is reset when
 * its slide ends, or earlier if another slide begins or the screen closes.
 */
using System.Numerics;
using Com.Sorvik.Proto;
using Engine;
using StructType = Com.Sorvik.Proto.StructureInfoProto.Types.StructType;

namespace Brindlecove;

/// <summary>
/// The screen for all that buildings do with Zindles: one page for each function, and two arrows that lead to the next page the player has.
/// <c>TQGoonScreen.Open(GoonScreenMode.TEAM)</c>
/// </summary>
public sealed partial class TQGoonScreen : Page
{
    /// <summary>How far pages slide at least; on wide screens as far as the screen is wide.</summary>
    public const float SIZE = 860;

    const float SlideSeconds = 0.3f, HeadStep = 100, HeadPlace = 114, BarHeight = 76;

    public static TQGoonScreen? instance { get; private set; }

    /// <summary>The pages in the order of their modes.</summary>
    readonly TQFunctionalScreen[] screens =
    [
        new TQTeamScreen(),
        new TQSellScreen(),
        new TQHealScreen(),
        new TQPickEnhanceScreen(),
        new TQDoEnhanceScreen(),
        new TQPickEvolveScreen(),
        new TQDoEvolveScreen(),
        new TQMiniJobPopup(),
        new TQResearchScreen(),
        new TQItemFactoryScreen(),
        new TQBoardBuilderScreen(),
    ];

    readonly Node bar;
    readonly Widget topMenuParent = new() { Left = 0, Right = 0, Top = 0, Height = BarHeight }, topIconParent = new() { Left = 0, Right = 0, Top = 0, Height = BarHeight };
    readonly Widget pages = new() { Left = 0, Right = 0, Top = BarHeight, Bottom = 0 };
    readonly Button
        leftButton = new("backbutton") { Name = "Previous", Left = 12, Top = 2, PressedSprite = "backbuttonpressed" },
        rightButton = new("backbutton") { Name = "Next", Left = 152, Top = 2, PressedSprite = "backbuttonpressed", Mirrored = true },
        backButton = new("backbutton") { Name = "Back", Left = 12, Top = 2, PressedSprite = "backbuttonpressed", Active = false };
    readonly Label subScreenTitle = new("", Styles.Title) { Left = 96, Top = 14, Pivot = Pivots.Left, Alpha = 0 };

    TQFunctionalTopIcon? topIcon;

    public TQGoonScreen() : base("")
    {
        Name = "Zindles";
        bar = Back.Node.Parent!;
        Back.Active = false;
        // The screen has its own way back.
        Node.Get<TQCloseOnBackButton>()!.Enabled = false;
        Wallet = [ResourceType.Cash, ResourceType.Oil, ResourceType.Gems];
        (leftButton.OnClick, rightButton.OnClick, backButton.OnClick) = (ShiftLeft, ShiftRight, ExitEventScreen);
        topMenuParent.Children.Add(topIconParent);
        topMenuParent.Children.Add(leftButton);
        topMenuParent.Children.Add(rightButton);
        eventScreen.topTitle = topEventTitle;
        foreach (var part in (Widget[])[topMenuParent, subScreenTitle, topEventTitle, backButton]) bar.Children.Add(part);
        // Each page sits in a node of its own. Holder finds that node again as the parent; slides
        // and Active work on it, not on the page itself.
        foreach (var screen in (TQFunctionalScreen[])[.. screens, eventScreen])
            pages.Children.Add(new Node("Page") { Active = false, Children = { screen } });
        Children.Add(pages);
        Children.Add(barEvent);
        Children.Add(new Panel { Name = "Flights", Depth = 10 });
        Flights = Children[^1];
    }

    /// <summary>Above all pages: where cards are while they move from one list to another.</summary>
    public Node Flights { get; }

    public GoonScreenMode currScreen { get; private set; }
    public TQFunctionalScreen? currentScreenComponent { get; private set; }

    /// <summary>It still slides away.</summary>
    TQFunctionalScreen? lastScreenComponent;

    /// <summary>Replaces the name of the function.</summary>
    public string title
    {
        set
        {
            if (topIcon is not null) topIcon.Text = value;
        }
    }

    /// <summary>Opens the screen on a page.</summary>
    public static void Open(GoonScreenMode mode)
    {
        var popups = TQPopupManager.instance.popups;
        var screen = (popups.goonScreen ??= new TQGoonScreen().Node).Get<TQGoonScreen>()!;
        TQBuildingManager.instance?.FullDeselect();
        TQPopupManager.Open(screen.Popup);
        screen.Init(mode);
    }

    public void Init(GoonScreenMode mode)
    {
        instance = this;
        // The board needs the whole height.
        bar.Active = mode != GoonScreenMode.BOARD_BUILDER;
        pages.Top = bar.Active ? BarHeight : 0;
        topMenuParent.Active = true;
        currScreen = mode;
        var screen = screens[(int)mode];
        // Resets the page shown before, so it has to run before currentScreenComponent changes.
        ResetCurrentScreen();
        foreach (var other in screens)
            if (other != screen) Holder(other).Active = false;
        // The head comes before screen.Init, because a page may set title there, and title does
        // nothing without a head.
        ShowHead(mode);
        currentScreenComponent = screen;
        // A slide cut short by this call could otherwise carry the page away from its place.
        Holder(screen).StopTweens();
        (Holder(screen).Active, Holder(screen).Position) = (true, default);
        SetArrows(true);
        screen.Init();
        // Clears the bar without a fade; the check after it brings the bar back if this page has
        // an event.
        ResetEvents();
        CheckEventBarAction(currScreen);
        CheckIfBackButtonShouldBeActive(currScreen);
    }

    // The arrows

    public void ShiftRight()
    {
        // Off until the slide has arrived, so that a second tap can't start another; Shift turns
        // them on again.
        SetArrows(false);
        DoShiftRight(doIcon: true);
    }

    public void ShiftLeft()
    {
        SetArrows(false);
        DoShiftLeft(doIcon: true);
    }

    /// <summary>On to the next page that the player has.</summary>
    public void DoShiftRight(bool doIcon) => Shift(1, doIcon);

    public void DoShiftLeft(bool doIcon) => Shift(-1, doIcon);

    /// <summary>The head's own name, for pages inside a function; empty to hide it.</summary>
    public void SetSubScreenTitle(string? title)
    {
        var isSeen = !string.IsNullOrEmpty(title);
        // An empty title leaves the old words in place, so that they fade out instead of
        // vanishing.
        if (isSeen) subScreenTitle.Text = title!;
        subScreenTitle.Width = SubScreenTitleWidth;
        subScreenTitle.Node.FadeTo(isSeen ? 1 : 0, SlideSeconds);
    }

    public void TopFadeOut() => topMenuParent.Node.FadeTo(0, SlideSeconds);

    public void TopFadeIn()
    {
        TopActivate();
        topMenuParent.Node.FadeTo(1, SlideSeconds);
    }

    public void TopActivate() => topMenuParent.Active = true;

    public void ResetCurrentScreen() => currentScreenComponent?.Reset();

    // Whoever closes the page while it still slides has left that screen, too.
    void ResetLastScreen()
    {
        // The field is emptied, so a page is reset once for its departure, whichever of the
        // callers comes first.
        lastScreenComponent?.Reset();
        lastScreenComponent = null;
    }

    /// <summary>Whether the player may have a building with this function.</summary>
    public static bool CheckIfModeUnlocked(GoonScreenMode mode) => BuildingOf(mode) is { } type && TQBuildingManager.UserStructTypesUnlockedList.Contains(type);

    /// <summary>Nothing lies over it; the map or another window may lie below.</summary>
    public bool IsOnTop => TQPopupManager.instance.IsThisTopLayer(Popup);

    /// <summary>Escape, and the back key.</summary>
    public void OnBackButton()
    {
        if (TQTutorialManager.IsOn || !IsOnTop) return;
        // A visible back button goes first and leads out of an inner page or the event page.
        // Without it the top popup closes, except on the three modes named here.
        if (backButton.Active) ExitEventScreen();
        else if (currScreen is not (GoonScreenMode.DO_EVOLVE or GoonScreenMode.MINIJOB or GoonScreenMode.SELECT_RESEARCH))
            TQActionManager.Popup.CloseTopPopupLayer?.Invoke();
    }

    public void CheckIfBackButtonShouldBeActive(GoonScreenMode screen)
    {
        // && binds tighter than ||: DO_EVOLVE counts as inner in any case, DO_ENHANCE just while
        // there is no enhancement. Inner pages show the back button in place of the arrows and the
        // head.
        var isInner = screen == GoonScreenMode.DO_EVOLVE || screen == GoonScreenMode.DO_ENHANCE && TQEnhancementManager.instance is not { hasEnhancement: true };
        ShowBack(isInner);
        if (isInner) TopFadeOut();
        else TopFadeIn();
    }

    void Shift(int way, bool doIcon)
    {
        // If no other page is available, the search comes round to the current one or finds none.
        // The arrows that ShiftLeft or ShiftRight switched off are then given back.
        if (NextAvailable(way) is not { } mode || mode == currScreen)
        {
            SetArrows(true);
            return;
        }
        var (comes, goes) = (screens[(int)mode], currentScreenComponent!);
        // Must come before the fields change, or a page still sliding from an earlier move would
        // drop out of lastScreenComponent without its Reset.
        ResetLastScreen();
        (currentScreenComponent, lastScreenComponent) = (comes, goes);
        Slide(Holder(comes), Holder(goes), way, () =>
        {
            ResetLastScreen();
            comes.OnFinishedAnimating();
            SetArrows(true);
        });
        // The new head has to be there before comes.Init, or a title set in Init would go to the
        // old one.
        if (doIcon) SlideHead(mode, way);
        CheckEventBarAction(mode);
        currScreen = mode;
        comes.Init();
        CheckIfBackButtonShouldBeActive(mode);
    }

    GoonScreenMode? NextAvailable(int way)
    {
        for (var step = 1; step <= screens.Length; step++)
        {
            // Adding a full row for each step keeps the sum from going negative, as % in C# keeps
            // the sign. With 11 pages, left from 0 gives (0 - 1 + 11) % 11 = 10, and right from 10
            // gives (10 + 1 + 11) % 11 = 0. Step 11 is the current page again, so it is tried
            // last.
            var index = ((int)currScreen + way * step + screens.Length * step) % screens.Length;
            if (screens[index] is { IsAvailable: true }) return (GoonScreenMode)index;
        }
        return null;
    }

    static void Slide(Node comes, Node goes, int way, Action? arrived = null)
    {
        // On a screen 1000 wide with way 1, the new page starts at 1000 and the old one ends at
        // -1000; at a width of 600 both use 860.
        var distance = Math.Max(SIZE, Ui.Screen.Width);
        comes.Active = true;
        comes.Place = new(way * distance, 0);
        comes.MoveTo(Vector2.Zero, SlideSeconds).With(Ease.OutQuad);
        goes.MoveTo(new Vector2(-way * distance, 0), SlideSeconds).With(Ease.OutQuad).Then(() =>
        {
            goes.Active = false;
            arrived?.Invoke();
        });
    }

    void ShowHead(GoonScreenMode mode)
    {
        topIcon ??= NewHead();
        topIcon.Node.StopTweens();
        (topIcon.Place, topIcon.Alpha) = (HeadAt(0), 1);
        topIcon.Init(mode);
    }

    void SlideHead(GoonScreenMode mode, int way)
    {
        // The old head goes back to the pool when its fade has ended. For way 1 it moves to a
        // shift of -100, while the new one comes in from +100.
        if (topIcon is { } old)
        {
            old.Node.MoveTo(HeadAt(-way * HeadStep), SlideSeconds);
            old.Node.FadeTo(0, SlideSeconds).Then(old.Pool);
        }
        topIcon = NewHead();
        topIcon.Init(mode);
        (topIcon.Place, topIcon.Alpha) = (HeadAt(way * HeadStep), 0);
        topIcon.Node.MoveTo(HeadAt(0), SlideSeconds);
        topIcon.Node.FadeTo(1, SlideSeconds);
    }

    TQFunctionalTopIcon NewHead()
    {
        var head = TQPoolManager.instance.Get<TQFunctionalTopIcon>(TQFunctionalTopIcon.Template, topIconParent.Node);
        (head.Scale, head.Room) = (1, HeadRoom);
        return head;
    }

    /// <summary>
    /// Counted from the middle of the screen: at a width of 1000 without a shift, -500 + 114 =
    /// -386.
    /// </summary>
    static Vector2 HeadAt(float shift) => new(-Ui.Screen.Width / 2 + HeadPlace + shift, 0);

    /// <summary>
    /// Ends where the head's room ends: 96 + width - 212 and 114 + width - 114 - 116 both come to
    /// width - 116, less PlacesWidth.
    /// </summary>
    float SubScreenTitleWidth => Ui.Screen.Width - 212 - PlacesWidth;

    // Up to the wallet.
    float HeadRoom => Ui.Screen.Width - HeadPlace - 116 - PlacesWidth;

    static Node Holder(TQFunctionalScreen screen) => screen.Node.Parent!;

    void SetArrows(bool on) => leftButton.Touchable = rightButton.Touchable = on;

    /// <summary>
    /// The board builder has no building here, so CheckIfModeUnlocked gives false for it.
    /// </summary>
    static StructType? BuildingOf(GoonScreenMode mode) => mode switch
    {
        GoonScreenMode.TEAM => StructType.TeamCenter,
        GoonScreenMode.SELL => StructType.Residence,
        GoonScreenMode.HEAL => StructType.Hospital,
        GoonScreenMode.PICK_ENHANCE or GoonScreenMode.DO_ENHANCE => StructType.Lab,
        GoonScreenMode.PICK_EVOLVE or GoonScreenMode.DO_EVOLVE => StructType.Evo,
        GoonScreenMode.MINIJOB => StructType.MiniJob,
        GoonScreenMode.SELECT_RESEARCH => StructType.ResearchHouse,
        GoonScreenMode.MAKE_ITEM => StructType.BattleItemFactory,
        _ => null,
    };

    protected override void Listen() => Hear(ref TQActionManager.Controls.OnBackButton, OnBackButton);

    protected override void OnResize()
    {
        base.OnResize();
        if (IsRunning) Run(FitHead());
    }

    // The wallet becomes smaller on narrow screens, and has done so by the next frame.
    IEnumerator<Wait> FitHead()
    {
        yield return Wait.Frame;
        subScreenTitle.Width = SubScreenTitleWidth;
        if (topIcon is null) yield break;
        topIcon.Place = HeadAt(0);
        topIcon.Room = HeadRoom;
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        // currentScreenComponent stays set, so the next Init resets the same page once more; a
        // page's Reset has to bear being called twice.
        ResetLastScreen();
        ResetCurrentScreen();
    }
}
