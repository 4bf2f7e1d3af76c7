using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

// What the server is told. It hears of changes to the queue together, at the latest when the player leaves the factory.
public sealed partial class BattleItemsManager
{
    /// <summary>After a refusal the server is asked again so much later.</summary>
    const long Moment = 3000;

    /// <summary>The queue as the server has been told.</summary>
    readonly List<BattleItemQueueForUserProto> battleItemQueueSnapshot = [];

    /// <summary>Units that were used or thrown away since the server last heard of any.</summary>
    readonly List<int> battleItemsToRemove = [];

    /// <summary>Entries that the server is being asked to hand over.</summary>
    IReadOnlyList<BattleItemQueueForUserProto> finishing = [];

    int cashChange, oilChange, gemCost;
    long askAgainAt;

    public void onApplicationQuit()
    {
        sendBattleItemQueueMessage();
        sendDiscardBattleItemsMessage();
    }

    /// <summary>Tells how the queue has changed, and what that cost.</summary>
    public void sendBattleItemQueueMessage()
    {
        var added = battleItemQueue.ExceptBy(battleItemQueueSnapshot.Select(Version), Version);
        var removed = battleItemQueueSnapshot.ExceptBy(battleItemQueue.Select(Version), Version);
        var moved = battleItemQueue.Where(entry => battleItemQueueSnapshot.Exists(told => Version(told) == Version(entry) && told.ExpectedStartTime != entry.ExpectedStartTime));
        var request = new CreateBattleItemRequestProto
        {
            ClientTime = TQUtil.timeNowMillis, CashChange = cashChange, OilChange = oilChange, GemCostForCreating = gemCost,
            BiqfuNew = { added.Select(Copy) }, BiqfuDelete = { removed.Select(Copy) }, BiqfuUpdate = { moved.Select(Copy) },
        };
        if (request.BiqfuNew.Count + request.BiqfuDelete.Count + request.BiqfuUpdate.Count == 0 && cashChange < 1 && oilChange < 1 && gemCost < 1) return;
        request.Sender = TQWhiteboard.localMupWithResources;
        (cashChange, oilChange, gemCost) = (0, 0, 0);
        Snap();
        Run(Tell(request));
    }

    /// <summary>Tells what was used or thrown away.</summary>
    public void sendDiscardBattleItemsMessage()
    {
        if (battleItemsToRemove.Count == 0) return;
        var request = new DiscardBattleItemRequestProto { Sender = TQWhiteboard.localMup, ClientTime = TQUtil.timeNowMillis, DiscardedBattleItemIds = { battleItemsToRemove } };
        battleItemsToRemove.Clear();
        Run(TellDiscarded(request));
    }

    /// <summary>Takes a unit out of the stock; false when there is none.</summary>
    public bool UpdateBattleItemQuantity(int battleItemId)
    {
        if (Find(battleItemId) is not { quantity: > 0 } owned) return false;
        owned.quantity--;
        battleItemsToRemove.Add(battleItemId);
        return true;
    }

    /// <summary>Fetches what is done.</summary>
    public void battleItemWaitTimeComplete()
    {
        var due = battleItemQueue.TakeWhile(entry => BattleItemMaking.End(TQWhiteboard.records, entry) <= TQUtil.timeNowMillis).ToList();
        if (due.Count > 0) Run(Complete(due, isSpeedup: false, 0));
    }

    IEnumerator<Wait> Tell(CreateBattleItemRequestProto request)
    {
        yield return UWSNetworkManager.Instance.Ask(request, out Answer<CreateBattleItemResponseProto> answer);
        var status = answer.Reply?.Status;
        if (status == ResponseStatus.Success) yield break;
        TQUtil.LogError($"Create Battle Item Response {status}");
        TQActionManager.Popup.DisplayRedError?.Invoke("The factory could not do that. Please try again.");
        // The wallet comes right by itself.
        var added = request.BiqfuNew.ExceptBy(request.BiqfuDelete.Select(Name), Name).Select(Name).ToHashSet();
        foreach (var list in (List<BattleItemQueueForUserProto>[])[battleItemQueue, battleItemQueueSnapshot])
        {
            list.RemoveAll(entry => added.Contains(Name(entry)));
            foreach (var cancelled in request.BiqfuDelete.ExceptBy(request.BiqfuNew.Select(Name), Name))
            {
                // Its number may have been given away meanwhile.
                if (list.Find(entry => entry.Priority == cancelled.Priority) is { } newer) newer.Priority = list.Max(static entry => entry.Priority) + 1;
                list.Add(cancelled.Clone());
            }
            list.Sort(static (one, other) => one.Priority.CompareTo(other.Priority));
        }
        beginBattleItemTimer();
    }

    // Until the server has handed them over they stay in the queue: they count, and nothing has to be taken back.
    IEnumerator<Wait> Complete(IReadOnlyList<BattleItemQueueForUserProto> entries, bool isSpeedup, int gems)
    {
        finishing = entries;
        NameWork();
        var seconds = entries.Sum(static entry => Kind(entry) is { } item ? TQWhiteboard.calculateSecondsToCreateBattleItem(item) : 0);
        foreach (var entry in battleItemQueue) entry.ElapsedTime += seconds;
        sendBattleItemQueueMessage();
        yield return UWSNetworkManager.Instance.Ask(new CompleteBattleItemRequestProto
        {
            Sender = TQWhiteboard.localMup, ClientTime = TQUtil.timeNowMillis, IsSpeedup = isSpeedup, GemsForSpeedup = gems, BiqfuCompleted = { entries.Select(Copy) },
        }, out Answer<CompleteBattleItemResponseProto> answer);
        finishing = [];
        var reply = answer.Reply;
        if (reply is not { Status: ResponseStatus.Success })
        {
            TQUtil.LogError($"Complete Battle Item Fail {reply?.Status}");
            foreach (var entry in battleItemQueue) entry.ElapsedTime -= seconds;
            askAgainAt = TQUtil.timeNowMillis + Moment;
            NameWork();
            if (isSpeedup) TQActionManager.Popup.DisplayRedError?.Invoke("The factory could not do that. Please try again.");
            yield break;
        }
        battleItemQueue.RemoveAll(entries.Contains);
        battleItemQueueSnapshot.RemoveAll(told => entries.Any(entry => Name(entry) == Name(told)));
        foreach (var owned in reply.UbiUpdated) SetQuantity(owned);
        foreach (var entry in entries)
        {
            TQSolvaneManager.instance?.RecordBattleItemEnd(Kind(entry)?.Name ?? "");
            TQAnalyticsManager.instance?.LogItemEarned(Kind(entry)?.Name ?? "");
        }
        beginBattleItemTimer();
        TQTimer.ForgetEnded();
        TQActionManager.BattleItems.OnBattleItemsComplete?.Invoke();
        TQActionManager.Popup.DisplayGreenError?.Invoke(entries.Count > 1 ? $"{entries.Count} Items have finished creating!" : $"{Kind(entries[0])?.Name} has finished creating!");
    }

    IEnumerator<Wait> TellDiscarded(DiscardBattleItemRequestProto request)
    {
        yield return UWSNetworkManager.Instance.Ask(request, out Answer<DiscardBattleItemResponseProto> answer);
        if (answer.Reply is { Status: ResponseStatus.Success }) TQActionManager.BattleItems.OnBattleItemsDiscard?.Invoke();
        else
            TQPopupManager.CreatePopup("Notification", "Sorry, Something went wrong! Please try again.", ["Okay"], ["greenmenuoption"],
                [static () => TQActionManager.Popup.CloseTopPopupLayer?.Invoke()], "green", b_localiseText: false, topCloseButton: false);
    }

    void TakeSnapshot()
    {
        (cashChange, oilChange, gemCost, askAgainAt, finishing) = (0, 0, 0, 0, []);
        battleItemsToRemove.Clear();
        Snap();
    }

    void Snap()
    {
        battleItemQueueSnapshot.Clear();
        battleItemQueueSnapshot.AddRange(battleItemQueue.Select(Copy));
    }

    void Note(ResourceType type, int change)
    {
        if (type == ResourceType.Oil) oilChange += change;
        else cashChange += change;
    }

    // The server has told the wallet anew, without what it does not know of yet.
    void CollectUserUpdate(FullUserProto user)
    {
        foreach (var (type, change) in new[] { (ResourceType.Cash, cashChange), (ResourceType.Oil, oilChange) })
            if (change != 0) TQResourceManager.instance!.ResourceStateUpdate(type, change, enforceMax: true, updateUI: true);
    }

    static BattleItemQueueForUserProto Copy(BattleItemQueueForUserProto entry) => entry.Clone();

    // Numbers are used again, so an entry is known by its item too.
    static (int, int) Name(BattleItemQueueForUserProto entry) => (entry.Priority, entry.BattleItemId);

    static (int, int, float) Version(BattleItemQueueForUserProto entry) => (entry.Priority, entry.BattleItemId, entry.ElapsedTime);
}
