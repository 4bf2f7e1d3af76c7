using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>
/// What helps on the board: the player's stock, and the factory's queue, which makes one after another. What is done is fetched wherever the
/// player is. The other parts change the queue, tell the server, and use the items in battle.
/// </summary>
public sealed partial class BattleItemsManager : Component, IUpdate
{
    public static BattleItemsManager? instance;

    public TQBuilding? currentBattleItemFactory;

    /// <summary>The stock. A record stays when its last unit is gone.</summary>
    public readonly List<UserBattleItem> userBattleItems = [];

    /// <summary>The first entry is being made; each later one starts when the one before it is done.</summary>
    public readonly List<BattleItemQueueForUserProto> battleItemQueue = [];

    /// <summary>How long the whole queue still takes; none without one. It stays the same while the queue goes on, and names the first entry.</summary>
    public TQTimer? battleItemTimer { get; private set; }

    /// <summary>How long the first entry still takes.</summary>
    public TQTimer? queueObjectTimer { get; private set; }

    /// <summary>While the factory is upgraded its old limit holds.</summary>
    public int itemFactoryPowerLimit => BattleItemMaking.PowerLimit(TQWhiteboard.records);

    /// <summary>The power of all items, those being made too.</summary>
    public int currentQueuePowerLimit => userBattleItems.Sum(static owned => (owned.staticBattleItem?.PowerAmount ?? 0) * owned.quantity)
        + battleItemQueue.Sum(static entry => Kind(entry)?.PowerAmount ?? 0);

    public bool canAddItemToQueue => currentQueuePowerLimit < itemFactoryPowerLimit;

    public string powerLimitString => $" ({currentQueuePowerLimit}/{itemFactoryPowerLimit} POWER)";

    public int NumberOfItems => userBattleItems.Sum(static owned => owned.quantity);

    public static BattleItemProto? Kind(BattleItemQueueForUserProto entry) => TQDataManager.instance.Get<BattleItemProto>(entry.BattleItemId);

    public void Init(StartupResponseProto response)
    {
        userBattleItems.Clear();
        battleItemQueue.Clear();
        foreach (var owned in response.BattleItem) SetQuantity(owned);
        battleItemQueue.AddRange(response.BattleItemQueue.OrderBy(static entry => entry.Priority));
        TakeSnapshot();
        beginBattleItemTimer();
    }

    public int GetQuantity(int battleItemId) => Find(battleItemId)?.quantity ?? 0;

    public PrereqProto? GetPrereq(int battleItemId) => TQWhiteboard.prerequsiteForGameTypeAndId(GameType.BattleItem, battleItemId).Find(static needed => !TQWhiteboard.isPrerequisiteComplete(needed));

    public bool IsBattleItemUnlocked(int battleItemId) => BattleItemMaking.IsUnlocked(TQWhiteboard.records, battleItemId);

    protected override void OnCreate() => instance = this;

    void IUpdate.Update()
    {
        if (queueObjectTimer is { done: true } && finishing.Count == 0 && TQUtil.timeNowMillis >= askAgainAt && TQSceneManager.instance is not { loadingState: true }) battleItemWaitTimeComplete();
    }

    UserBattleItem? Find(int battleItemId) => userBattleItems.Find(owned => owned.battleItemId == battleItemId);

    void SetQuantity(UserBattleItemProto told)
    {
        var owned = Find(told.BattleItemId);
        if (owned is null) userBattleItems.Add(owned = new() { battleItemId = told.BattleItemId });
        owned.quantity = told.Quantity;
    }

    /// <summary>The queue has changed: works out anew when each of it is done.</summary>
    void beginBattleItemTimer()
    {
        var shown = battleItemTimer?.UserDataUuid;
        if (battleItemQueue.Count == 0) battleItemTimer = queueObjectTimer = null;
        else
        {
            var (first, now) = (battleItemQueue[0], TQUtil.timeNowMillis);
            // Whatever stood before it is gone.
            first.ExpectedStartTime = Math.Min(first.ExpectedStartTime, now);
            BattleItemMaking.Arrange(TQWhiteboard.records, battleItemQueue);
            Set(battleItemTimer ??= NewTimer(), first, battleItemQueue[^1]);
            NameWork();
            Set(queueObjectTimer ??= NewTimer(), first, first);
            // What has been as short from the beginning is no news.
            battleItemTimer.OnBecameFree = battleItemTimer.timeLeft <= TQUtil.MinToMilliseconds(TQWhiteboard.constants!.MaxMinutesForFreeSpeedUp) ? null : OnQueueBecameFree;
            battleItemTimer.OnSpeedUp = OnSpeedUpUsed;
            battleItemTimer.OnAskForHelp = sendBattleItemQueueMessage;
        }
        if (shown is not null && shown != battleItemTimer?.UserDataUuid) TQAllRunningTimersList.Instance?.RemoveTimer(shown);
        TQActionManager.BattleItems.OnBattleItemQueueUpdate?.Invoke();
        TQActionManager.BattleItems.UpdateProgressBar?.Invoke();

        static TQTimer NewTimer() => new(GameActionType.CreateBattleItem, null, 0, 0);

        static void Set(TQTimer timer, BattleItemQueueForUserProto first, BattleItemQueueForUserProto last)
        {
            timer.Set(first.ExpectedStartTime, BattleItemMaking.End(TQWhiteboard.records, last) - first.ExpectedStartTime, $"{first.Priority}");
            timer.SetStaticDataId(first.BattleItemId);
        }
    }

    // Items are used on what the factory works on by now, also while the server is still being asked for what is done.
    void NameWork()
    {
        if (battleItemTimer is not { UserDataUuid: { } shown } timer || battleItemQueue.Find(entry => !finishing.Contains(entry)) is not { } work || shown == $"{work.Priority}") return;
        timer.SetUserDataUuid($"{work.Priority}");
        TQAllRunningTimersList.Instance?.RemoveTimer(shown);
    }

    void OnQueueBecameFree()
    {
        // After a long sleep of the machine it is done already.
        if (battleItemTimer is { timeLeftWithoutCallback: >= 0 })
            TQActionManager.Popup.DisplayPurpleError?.Invoke($"Item queue time is below {TQWhiteboard.constants!.MaxMinutesForFreeSpeedUp} minutes. Free speedup available!");
    }

    void OnResearchComplete(ResearchProto research) => beginBattleItemTimer();

    protected override void Listen()
    {
        Hear(ref TQActionManager.ResponseHandlers.OnUpdateUserClient, CollectUserUpdate);
        Hear(ref TQActionManager.Clan.OnMyHelpsChanged, beginBattleItemTimer);
        Hear(ref TQActionManager.Research.OnResearchComplete, OnResearchComplete);
        Hear(ref TQActionManager.BattleItems.OnBattleItemUse, OnBattleItemSelected);
        Hear(ref TQActionManager.Puzzle.OnGemPressed, OnGemPressed);
        Hear(ref TQActionManager.Puzzle.OnGemSwapSuccess, OnGemSwapped);
        Hear(ref TQActionManager.Puzzle.OnResultScreen, PutAway);
        Hear(ref TQActionManager.Scene.OnCity, PutAway);
        Hear(ref TQActionManager.Controls.OnAnyTap[0], OnTap);
    }
}
