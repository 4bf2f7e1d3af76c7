using System.Numerics;
using Engine;

namespace Brindlecove;

/// <summary>
/// The player's Zindles as a list of cards that scrolls, for one page of the Zindle screen. There are only as many cards as are seen.
/// A card leaves for a queue with <see cref="TakeOut"/> and comes back to its sorted place with <see cref="PutBack"/>.
/// </summary>
public sealed partial class TQMobsterGrid : Widget, IUpdate
{
    const float BarRoom = 34;

    static readonly HashSet<string> drawnPortraits = [];

    readonly List<TQGoonCard> cards = [];
    readonly ScrollBar bar = new("scrolltrack", "scrollthumb") { Right = 0, Top = 6, Bottom = 6, Width = 20 };
    readonly EmptyNote empty = new() { Active = false };
    GoonScreenMode mode;
    bool isStale;

    public TQMobsterGrid()
    {
        gridWrapContent = new() { onCreateGridItem = HandleOnCreateGridItem, onInitializeItem = HandleOnInitializeGridItem, onPoolGridItem = HandleOnPoolGridItem };
        scrollView = new ScrollView { Left = 0, Top = 0, Right = BarRoom, Bottom = 0, VerticalBar = bar, Children = { new Node("Cards") { Components = { gridWrapContent } } } };
        Children.Add(scrollView);
        Children.Add(bar);
        Children.Add(empty);
    }

    /// <summary>What the player reads where nobody is listed.</summary>
    public string EmptyText { set => empty.Text = value; }

    public UIGridWrapContent gridWrapContent { get; }
    public ScrollView scrollView { get; }
    public GoonCardMode cardMode { get; private set; }

    /// <summary>All that could be listed.</summary>
    public List<PZMonster> userMonsters { get; private set; } = [];

    /// <summary>Those in the list, in their order.</summary>
    public List<PZMonster> legitMonsters { get; } = [];

    /// <summary>Those whose card stands outside the list, in a queue or in the team.</summary>
    public List<PZMonster> monstersAddedToScreen { get; } = [];

    public int Count => cards.Count;

    /// <summary>The cards that there are, in their order.</summary>
    public IReadOnlyList<TQGoonCard> Cards => cards;

    public static GoonCardMode GetCardModeFromScreen(GoonScreenMode mode) => mode switch
    {
        GoonScreenMode.TEAM => GoonCardMode.TEAM,
        GoonScreenMode.SELL => GoonCardMode.SELL,
        GoonScreenMode.HEAL => GoonCardMode.HEAL,
        GoonScreenMode.PICK_ENHANCE => GoonCardMode.PICK_ENHANCE,
        GoonScreenMode.DO_ENHANCE => GoonCardMode.DO_ENHANCE,
        GoonScreenMode.PICK_EVOLVE => GoonCardMode.PICK_EVOLVE,
        GoonScreenMode.MINIJOB => GoonCardMode.MINI_JOB,
        _ => GoonCardMode.NONE,
    };

    /// <param name="recycle">Fills the list anew; without it, only the cards that are there.</param>
    public void Init(GoonScreenMode screenMode, bool recycle)
    {
        (mode, cardMode) = (screenMode, GetCardModeFromScreen(screenMode));
        ReloadMonstersList();
        if (!recycle)
        {
            foreach (var card in cards.ToArray()) card.Init(card.monster!, cardMode);
            return;
        }
        isStale = false;
        RecycleCards();
        ListMonsters([]);
        Fill();
        foreach (var zindle in monstersAddedToScreen) AddCard(zindle, cardMode);
    }

    /// <summary>The player's Zindles have changed: the list follows before the next frame, however many of them there were.</summary>
    public void RefreshSoon() => isStale = true;

    /// <summary>Brings the list up to date where it stands. Cards in queues stay there as long as their Zindles do.</summary>
    public void Refresh()
    {
        isStale = false;
        var outside = cards.FindAll(card => card.Node.Get<UIGridWrapItem>() is not { grid: not null });
        ReloadMonstersList();
        foreach (var card in outside.FindAll(card => !userMonsters.Contains(card.monster!)))
        {
            outside.Remove(card);
            PhaseOutCard(card);
        }
        var before = scrollView.View.Top;
        ListMonsters(outside);
        Fill();
        scrollView.MoveBy(new(0, scrollView.View.Top - before));
        scrollView.RestrictWithinBounds(instant: true);
        foreach (var zindle in monstersAddedToScreen)
            if (!outside.Exists(card => card.monster == zindle)) AddCard(zindle, cardMode);
    }

    public void ReloadMonstersList() => userMonsters = cardMode switch
    {
        GoonCardMode.PICK_EVOLVE => [.. TQEvolutionManager.instance?.NotReadyToEvolve.Select(pair => pair.GetMainMonster) ?? []],
        GoonCardMode.PICK_ENHANCE => [.. Roster.Where(zindle => zindle.isAvailable || zindle.isEnhancing)],
        _ => [.. Roster],
    };

    public void RecycleCards()
    {
        gridWrapContent.Clear();
        foreach (var card in cards) card.Pool();
        cards.Clear();
    }

    /// <summary>A card outside the list; it finds its own place.</summary>
    public TQGoonCard AddCard(PZMonster goon, GoonCardMode cardMode)
    {
        var card = GetNewGoonCard(goon, cardMode, gridWrapContent.Node);
        cards.Add(card);
        return card;
    }

    public static TQGoonCard GetNewGoonCard(PZMonster goon, GoonCardMode cardMode, Node parent)
    {
        var card = TQPoolManager.instance.Get<TQGoonCard>(TQGoonCard.Template, parent);
        (card.Place, card.Scale) = (default, 1);
        card.Init(goon, cardMode);
        return card;
    }

    public TQGoonCard? FindCard(PZMonster goon) => cards.Find(card => card.monster == goon);

    /// <summary>Brings a Zindle of the list into sight; its card may take a frame to come.</summary>
    public void ScrollTo(PZMonster goon)
    {
        if (IsInSight(goon)) return;
        scrollView.MoveBy(new(0, scrollView.View.Center.Y - PlaceOf(legitMonsters.IndexOf(goon)).Y));
        scrollView.RestrictWithinBounds(instant: true);
    }

    /// <summary>Also when it is not listed: there is nowhere to scroll to then.</summary>
    public bool IsInSight(PZMonster goon) => legitMonsters.IndexOf(goon) is var index && (index < 0 || scrollView.View.Contains(PlaceOf(index)));

    Vector2 PlaceOf(int index) => gridWrapContent.Node.Place + gridWrapContent.CellOf(index);

    public void ScrollToEnd() => scrollView.SetDragAmount(System.Numerics.Vector2.UnitY);

    // Out of the list and back

    /// <summary>The card leaves the list for another place, and the others close the gap.</summary>
    public void TakeOut(TQGoonCard card)
    {
        legitMonsters.Remove(card.monster!);
        ShowIfEmpty();
        gridWrapContent.RemoveItemNew(card.Node, animated: true);
    }

    /// <summary>The card goes back to its sorted place.</summary>
    public void PutBack(TQGoonCard card)
    {
        legitMonsters.Add(card.monster!);
        ShowIfEmpty();
        SetSort(legitMonsters);
        card.SetParent(gridWrapContent.Node);
        Insert(card, legitMonsters.IndexOf(card.monster!));
    }

    /// <summary>A card outside the list is not seen any more.</summary>
    public void PoolCard(TQGoonCard card)
    {
        cards.Remove(card);
        card.Pool();
    }

    public void PhaseOutCard(TQGoonCard card)
    {
        cards.Remove(card);
        card.DoPhaseOut();
    }

    // A card whose place is not seen disappears on its way there, and another one stands in for it.
    void Insert(TQGoonCard card, int index)
    {
        var (node, place) = (card.Node, gridWrapContent.Node.Place + gridWrapContent.CellOf(index));
        if (!scrollView.View.Contains(place))
        {
            cards.Remove(card);
            card.PhaseOutTowards(scrollView.Node.ToWorld(new(place, 0)));
            HandleOnInitializeGridItem(node = HandleOnCreateGridItem(), index);
        }
        gridWrapContent.AddItemNew(node, index, animated: false);
    }

    void ListMonsters(List<TQGoonCard> outside)
    {
        legitMonsters.Clear();
        monstersAddedToScreen.Clear();
        SetSort(userMonsters);
        foreach (var zindle in userMonsters)
            if (ShouldGoonBeAdded(cardMode, zindle) && !monstersAddedToScreen.Contains(zindle) && !outside.Exists(card => card.monster == zindle))
                legitMonsters.Add(zindle);
    }

    // The wrapped list

    void Fill()
    {
        if (!IsRunning || cardMode == GoonCardMode.NONE) return;
        // Whoever explains the page speaks over its middle.
        gridWrapContent.centersFew = !TQTutorialManager.IsOn;
        gridWrapContent.itemSize = CellSize();
        gridWrapContent.maxIndex = legitMonsters.Count - 1;
        gridWrapContent.ReloadGrid();
        ShowIfEmpty();
        DrawPortraits();
    }

    // In the background, before somebody scrolls there. One after the other: the frames that bring the page need the other cores.
    void DrawPortraits()
    {
        var names = legitMonsters.Select(zindle => GoonCardArt.PortraitOf(zindle.monster).Picture).Where(drawnPortraits.Add).ToList();
        if (names.Count == 0) return;
        var scale = Engine.Screen.Scale * BigGoonFace.PortraitSide / Art.Find(names[0]).Size.X;
        Background.Run(() =>
        {
            foreach (var name in names) Atlas.Prepare([name], scale).Wait();
            return true;
        });
    }

    // The cards share the whole width.
    Vector2 CellSize()
    {
        var (width, height) = cardMode switch
        {
            GoonCardMode.DO_ENHANCE => (122, 158),
            GoonCardMode.MINI_JOB => (220, JobGoonFace.High + 10),
            GoonCardMode.HEAL or GoonCardMode.SELL => (156, BigGoonFace.HeightWith(cost: true) + 16),
            _ => (156, BigGoonFace.HeightWith(cost: false) + 16),
        };
        var columns = Math.Max(1, (int)(scrollView.Width / width));
        return new(scrollView.Width / columns, height);
    }

    void ShowIfEmpty()
    {
        empty.Active = legitMonsters.Count == 0;
        bar.Active = !empty.Active;
    }

    Node HandleOnCreateGridItem()
    {
        var card = TQPoolManager.instance.Get<TQGoonCard>(TQGoonCard.Template, gridWrapContent.Node);
        (card.Place, card.Scale) = (default, 1);
        cards.Add(card);
        return card.Node;
    }

    void HandleOnInitializeGridItem(Node node, int realIndex)
    {
        if (realIndex >= 0 && realIndex < legitMonsters.Count) node.Get<TQGoonCard>()!.Init(legitMonsters[realIndex], cardMode);
    }

    void HandleOnPoolGridItem(Node node)
    {
        var card = node.Get<TQGoonCard>()!;
        cards.Remove(card);
        card.Pool();
    }

    void IUpdate.Update()
    {
        if (isStale) Refresh();
    }

    protected override void OnResize()
    {
        if (cards.Count > 0) Fill();
    }

    static IEnumerable<PZMonster> Roster => TQMonsterManager.instance?.userMonsters ?? [];
}
