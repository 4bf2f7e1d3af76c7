using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>
/// The hospital's page of the Zindle screen: one hospital's queue over all that are hurt. A tap on one of them puts it into the queue, and the
/// arrows lead to the other hospitals.
/// </summary>
public sealed class TQHealScreen : TQFunctionalScreen
{
    public static TQHealScreen? instance;

    /// <summary>The hospital that was shown last.</summary>
    public static HospitalQueue? currHospital => TQNewHospitalManager.instance?.currentHospitalQueue;

    readonly TQMobsterGrid grid = new() { Left = 22, Right = 18, Top = 18, Bottom = 20, EmptyText = "Everybody here feels fine!" };
    readonly Button leftArrow = Arrow("Previous hospital", 32), rightArrow = Arrow("Next hospital", 190);

    TQHospitalQueue leaving = new();

    public TQHealScreen()
    {
        instance = this;
        Children.Add(new Sprite("itemsquare") { Left = 16, Right = 16, Top = 196, Bottom = 12, Children = { grid } });
        foreach (var strip in (TQHospitalQueue[])[currQueue, leaving]) Children.Add(new Node("Hospital") { Active = strip == currQueue, Children = { strip } });
        Children.Add(leftArrow);
        Children.Add(rightArrow);
        (leftArrow.Mirrored, leftArrow.OnClick, rightArrow.Mirrored, rightArrow.OnClick) = (false, PreviousHospitalQueue, true, NextHospitalQueue);
    }

    /// <summary>Of those who could be healed.</summary>
    public IReadOnlyList<TQGoonCard> Cards => grid.Cards;

    public TQHospitalQueue currQueue { get; private set; } = new();

    public override bool IsAvailable => TQNewHospitalManager.instance is { hospitalQueues.Count: > 0 };

    /// <summary>The page is about to be opened for this building.</summary>
    public static void Choose(TQBuilding building)
    {
        if (building.hospital is { } queue) TQNewHospitalManager.currentHospitalIndex = TQNewHospitalManager.instance!.hospitalQueues.IndexOf(queue);
    }

    public override void Init()
    {
        leftArrow.Active = rightArrow.Active = TQNewHospitalManager.instance!.hospitalQueues.Count > 1;
        grid.Init(GoonScreenMode.HEAL, recycle: true);
        currQueue.Init(currHospital, grid);
    }

    public override void Reset()
    {
        currQueue.Reset();
        leaving.Reset();
        grid.RecycleCards();
    }

    /// <summary>Takes the price and puts a Zindle into the queue that is shown; the answer may come later, or never when the player does not pay.</summary>
    public void AddZindleToCurrentQueue(PZMonster zindle, Action<QueueAddStatus>? callback)
    {
        if (currHospital is not { } queue) return;
        if (queue.isAlreadyinQueue(zindle.monsterUUID)) callback?.Invoke(QueueAddStatus.ALREADY_IN_QUEUE);
        else if (queue.healingItems.Count >= queue.queueSize)
        {
            callback?.Invoke(QueueAddStatus.QUEUE_FULL);
            TQActionManager.Popup.DisplayRedError?.Invoke("Healing queue is full");
        }
        else TQResourceManager.instance!.Pay(ResourceType.Cash, zindle.healCost, () => AddZindleToCurrentQueue(zindle, callback), (cash, gems) =>
        {
            if (TQNewHospitalManager.instance!.addMonster(zindle.monsterUUID, queue.userHospitalStuctUuid, cash, gems)) callback?.Invoke(QueueAddStatus.SUCCESS);
        });
    }

    /// <summary>The card of one that was queued flies up into the queue.</summary>
    public void Add(TQGoonCard card)
    {
        if (card.monster?.isHealing != true || currQueue.currHeals.Contains(card)) return;
        grid.TakeOut(card);
        currQueue.Add(card);
    }

    /// <summary>One whom the server does not know is only shown there.</summary>
    public void AddForStory(TQGoonCard card)
    {
        if (currQueue.currHeals.Count > 0) return;
        grid.TakeOut(card);
        currQueue.AddTutorialMonster(card);
    }

    /// <summary>The card leaves the queue: for good, or back into the list.</summary>
    public void Remove(TQGoonCard card, bool pool)
    {
        if (!currQueue.currHeals.Contains(card)) return;
        currQueue.Remove(card);
        TQClanManager.instance?.CleanupRogueClanHelps();
        if (pool) grid.PhaseOutCard(card);
        else
        {
            card.ShiftSmallToBig();
            grid.PutBack(card);
        }
        currQueue.RepositionGrid(smooth: true);
    }

    public void NextHospitalQueue() => Switch(TQNewHospitalManager.instance!.NextHospital(), 1);

    public void PreviousHospitalQueue() => Switch(TQNewHospitalManager.instance!.PreviousHospital(), -1);

    void Switch(HospitalQueue? next, int way)
    {
        Clear(leaving);
        (currQueue, leaving) = (leaving, currQueue);
        var (gone, distance) = (leaving, Node.Get<Widget>()!.Width);
        leaving.Slide(0, -way * distance).Then(() =>
        {
            gone.Node.Parent!.Active = false;
            Clear(gone);
        });
        currQueue.Slide(way * distance, 0);
        currQueue.Init(next, grid);
    }

    void Clear(TQHospitalQueue strip)
    {
        foreach (var card in strip.currHeals) grid.PoolCard(card);
        strip.Reset();
    }

    protected override void Listen()
    {
        Hear(ref TQActionManager.Goon.OnHealQueueChanged, OnHealQueueChanged);
        Hear(ref TQActionManager.Goon.OnMonsterListChanged, grid.RefreshSoon);
    }

    // The server has refused somebody.
    void OnHealQueueChanged()
    {
        foreach (var card in currQueue.currHeals.FindAll(static card => card.monster is { isHealing: false, monsterStatus: MonsterStatus.INJURED })) Remove(card, pool: false);
        currQueue.RepositionGrid(smooth: true);
    }

    static Button Arrow(string name, float left) => new("backbutton") { Name = name, Left = left, Top = 58, Size = new(48, 48), PressedSprite = "backbuttonpressed" };
}
