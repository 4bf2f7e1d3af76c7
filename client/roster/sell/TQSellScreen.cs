/*
 * Moves cards between a grid and a queue and asks the server to sell what is in the queue. Add and
 * Remove keep currSells in step with the cards on show, and both the sum and the request are made
 * from that list. Sell locks the page once the request goes out; OnFinishSelling then empties the
 * queue and unlocks, while a refusal unlocks and shows an error. The header is written to
 * TQGoonScreen, whose instance and head must exist before Init runs.
 */
using System.Globalization;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>Zindles that leave for good, for cash. A tap puts one into the queue and takes it out again; the button sells them all.</summary>
public sealed class TQSellScreen : TQFunctionalScreen
{
    const float CardRoom = 104;

    public static TQSellScreen? instance;

    readonly TQMobsterGrid grid = new() { Left = 22, Right = 18, Top = 18, Bottom = 20, EmptyText = "There is nobody to sell now." };
    readonly Grid sellQueue = new() { CellWidth = CardRoom, CellHeight = 156 };
    readonly ScrollView queueView = new() { Movement = Movement.Horizontal, Left = 0, Right = 0, Top = 0, Bottom = 0, Margin = 11 };
    readonly Widget emptyQueueRoot = new() { Inset = 0 }, queueRoot = new() { Inset = 0 };
    readonly Label currValue = new("0", Styles.Dark(28));
    readonly TQLoadLock sellLock = new();

    public TQSellScreen()
    {
        instance = this;
        var sell = new MenuButton("green", "Sell") { Right = 18, Bottom = 20, Size = new(172, 64), OnClick = Sell };
        var waiting = new WaitingCover();
        sellLock.loadingSprite = waiting.Node;
        Components.Add(sellLock);
        queueView.Children.Add(sellQueue);
        queueRoot.Children.Add(new Sprite("panel-inset") { Left = 18, Right = 206, Top = 16, Bottom = 18, Children = { queueView } });
        queueRoot.Children.Add(new Widget { Right = 18, Top = 22, Size = new(172, 44), Children = { new Stack { MaxWidth = 172, Children = { new Sprite("icon-cash") { Height = 38 }, currValue } } } });
        queueRoot.Children.Add(sell);
        emptyQueueRoot.Children.Add(new Sprite("panel-inset")
        {
            Left = 18, Right = 18, Top = 16, Bottom = 18,
            Children = { new Stack { Gap = 18, Children = { new Sprite("buildingsell") { Height = 72 }, new Label("Tap the Heroes you want to sell", Styles.Heading.In(Styles.Plum)) } } },
        });
        Children.Add(new Sprite("itemsquare") { Left = 16, Right = 16, Top = 12, Height = 174, Children = { emptyQueueRoot, queueRoot } });
        Children.Add(new Sprite("itemsquare") { Left = 16, Right = 16, Top = 196, Bottom = 12, Children = { grid } });
        Children.Add(waiting);
    }

    /// <summary>The cards of those that are to go, as they were chosen.</summary>
    public List<TQGoonCard> currSells { get; } = [];

    public override bool IsAvailable => true;

    public override void Init()
    {
        currSells.Clear();
        grid.Init(GoonScreenMode.SELL, recycle: true);
        // Without a fade, so that the queue of an earlier visit isn't seen going away.
        Show(queueRoot, false, instant: true);
        Show(emptyQueueRoot, true, instant: true);
        SetHeaderText();
    }

    public override void Reset()
    {
        currSells.Clear();
        grid.RecycleCards();
    }

    /// <summary>Whether a Zindle may join the queue; tells or asks the player where it must.</summary>
    public QueueAddStatus CheckInQueueStatus(TQGoonCard card)
    {
        var zindle = card.monster!;
        // Compared by monsterUUID and not by card, so another card of the same Zindle is found,
        // too.
        if (currSells.Exists(queued => queued.monster!.monsterUUID == zindle.monsterUUID)) return QueueAddStatus.ALREADY_IN_QUEUE;
        if (zindle.isProtected) return QueueAddStatus.RESTRICTED;
        // Some other complete Zindle has to be among legitMonsters. If they are a complete A and
        // an incomplete B, A fails here while B passes.
        if (!grid.legitMonsters.Exists(other => other.isComplete && other.monsterUUID != zindle.monsterUUID))
        {
            TQActionManager.Popup.DisplayRedError?.Invoke($"You can't sell your last complete {zindle.monster.DisplayName}!");
            return QueueAddStatus.FAIL;
        }
        // A slot below 1 means no team. From 1 on, the answer is returned while the question is
        // still open, and Add follows if the player agrees. On SUCCESS nothing has been added yet;
        // that is left to the caller.
        if (zindle.teamSlot < 1) return QueueAddStatus.SUCCESS;
        TQPopupManager.Ask("Continue?", "This Hero is currently on your team. Continue?", "Continue", () => Add(card));
        return QueueAddStatus.IS_IN_TEAM;
    }

    public void Add(TQGoonCard card)
    {
        // The question about a team member may be answered when its card is queued already, and no
        // card may be in the list twice.
        if (currSells.Contains(card)) return;
        grid.TakeOut(card);
        // Tested before currSells.Add, so it is true for the first card.
        if (currSells.Count == 0) ShowQueue(true);
        card.SetParent(sellQueue.Node);
        card.ShiftBigToSmall();
        currSells.Add(card);
        QueueRefresh();
        queueView.SetDragAmount(System.Numerics.Vector2.UnitX);
        RefreshValue();
    }

    public void Remove(TQGoonCard card)
    {
        if (!currSells.Remove(card)) return;
        // Tested after the removal, so zero means that the last card has just left.
        if (currSells.Count == 0) ShowQueue(false);
        card.ShiftSmallToBig();
        grid.PutBack(card);
        QueueRefresh(smooth: true);
        RefreshValue();
    }

    public void Sell()
    {
        if (sellLock.locked || currSells.Count == 0) return;
        // Receive gets Send as its continuation. The lock is taken in Send, so a sale that never
        // gets that far leaves the page usable.
        TQResourceManager.instance!.Receive(ResourceType.Cash, Value, "continue with this sale", Send);

        void Send()
        {
            sellLock.Lock();
            // The monsters go into a new collection, so clearing currSells later doesn't change
            // the request.
            TQMonsterManager.instance?.SellRequest([.. currSells.Select(card => card.monster!)], UnlockAfterRefusal);
        }
    }

    /// <summary>The server has agreed: they say good-bye.</summary>
    public void UnlockAfterSellResponse()
    {
        TQSoundManager.instance?.PlayOneShot(TQSoundManager.collectCash);
        CoinFlight.Instance.LaunchFrom(currValue, ResourceType.Cash, 12);
        // Has to run before currSells is cleared, as the list is what tells which cards were sold.
        foreach (var card in currSells)
        {
            var zindle = card.monster!;
            grid.PhaseOutCard(card);
            TQAnalyticsManager.instance?.LogZindleSell(zindle.monster.DisplayName, zindle.level, zindle.monster.EvolutionLevel, zindle.monster.Quality, zindle.sellValue);
        }
        currSells.Clear();
        sellLock.Unlock();
        SetHeaderText();
        ShowQueue(false);
    }

    /// <summary>
    /// Reads like "Sell Heroes(37/60)"; without a screen instance nothing happens.
    /// </summary>
    public void SetHeaderText() => TQGoonScreen.instance?.title =
        $"{TQLocalizationManager.Get("Sell Heroes")}({TQWhiteboard.currentlyUsedInventorySlots}/{TQWhiteboard.maxInventorySlots})";

    /// <param name="smooth">Lets the others close the gap.</param>
    public void QueueRefresh(bool smooth = false)
    {
        // Set on each call, so the smooth move after a removal doesn't carry over to the next card
        // added.
        sellQueue.AnimateSmoothly = smooth;
        sellQueue.Reposition();
    }

    public void RefreshValue() => currValue.Text = Value.ToString(CultureInfo.InvariantCulture);

    /// <summary>
    /// Summed afresh at each use: 300 and 450 give 750, an empty queue gives 0. Sum throws if the
    /// total overflows an int.
    /// </summary>
    int Value => currSells.Sum(card => card.monster!.sellValue);

    // The queue stays, so that the player can try again.
    void UnlockAfterRefusal()
    {
        sellLock.Unlock();
        TQActionManager.Popup.DisplayRedError?.Invoke("These Heroes could not be sold. Please try again.");
    }

    void ShowQueue(bool isShown)
    {
        Show(queueRoot, isShown, instant: false);
        Show(emptyQueueRoot, !isShown, instant: false);
    }

    static void Show(Widget part, bool on, bool instant)
    {
        // Touch changes at once, so a part that is fading out takes no more taps. It stays active
        // at alpha 0, as nothing here deactivates it.
        part.Touchable = on;
        if (on) part.Active = true;
        var fade = part.Node.FadeTo(on ? 1 : 0, instant ? 0 : 0.25f);
        if (instant) fade.Sample(1);
    }

    protected override void Listen()
    {
        Hear(ref TQActionManager.Goon.OnFinishSelling, UnlockAfterSellResponse);
        Hear(ref TQActionManager.Goon.OnMonsterListChanged, grid.RefreshSoon);
    }
}
