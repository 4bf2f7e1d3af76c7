using Com.Sorvik.Proto;

namespace Brindlecove;

// What the player does with the queue.
public sealed partial class BattleItemsManager
{
    /// <summary>The last entry that was thrown out while it was being made. Items that were still on their way to it are lost.</summary>
    int cancelledNumber;

    /// <summary>Pays for an item and puts it at the end of the queue.</summary>
    /// <param name="sendNow">For what was paid with more than the wallet.</param>
    public void BuyBattleItem(BattleItemProto item, bool sendNow = false)
    {
        if (GetPrereq(item.BattleItemId) is { } missing)
            TQActionManager.Popup.DisplayRedError?.Invoke($"Research {TQWhiteboard.GetRequirementString(missing)} to unlock this Item!");
        else if (currentQueuePowerLimit + item.PowerAmount > itemFactoryPowerLimit)
            TQActionManager.Popup.DisplayRedError?.Invoke($"You need higher Power Limit to create {item.Name} Upgrade your {currentBattleItemFactory?.combinedProto!.structInfo.Name}!");
        else
            TQResourceManager.instance!.Pay(item.CreateResourceType, TQWhiteboard.calculateCostToCreateBattleItem(item), () => BuyBattleItem(item, sendNow: true),
                (paid, gems) => addBattleItem(item, paid, gems, sendNow || gems > 0));
    }

    /// <summary>Throws an entry out of the queue. As much of its price comes back as there is room for.</summary>
    public bool removeBattleQueueObject(BattleItemQueueForUserProto entry)
    {
        if (finishing.Contains(entry) || !battleItemQueue.Contains(entry) || Kind(entry) is not { } item) return false;
        var (wallet, price) = (TQResourceManager.instance!, TQWhiteboard.calculateCostToCreateBattleItem(item));
        var refund = price - wallet.GetOverFlow(item.CreateResourceType, price);
        if (entry == battleItemQueue[0]) cancelledNumber = entry.Priority;
        battleItemQueue.Remove(entry);
        Note(item.CreateResourceType, refund);
        // A wallet that is fuller than the vaults stays as it is.
        if (refund > 0) wallet.Collect(item.CreateResourceType, refund);
        beginBattleItemTimer();
        TQTimer.ForgetEnded();
        return true;
    }

    /// <summary>Offers items or gems for the rest of the queue; the last minutes are free.</summary>
    public void SpeedUpCurrentBattleItemQueue()
    {
        if (battleItemTimer is not { } timer || finishing.Count > 0) return;
        // The server has to know what an item is used on.
        sendBattleItemQueueMessage();
        if (timer.isFree) SpeedUpBattleItemQueueWithGems();
        else TQItemManager.instance?.Init(timer, SpeedUpBattleItemQueueWithGems);
    }

    public void SpeedUpBattleItemQueueWithGems()
    {
        if (battleItemTimer is not { } timer || finishing.Count > 0) return;
        var gems = timer.timeLeft <= 0 ? 0 : timer.gemsNeededToComplete;
        if (gems == 0 || TQResourceManager.instance!.Spend(ResourceType.Gems, gems)) Run(Complete([.. battleItemQueue], isSpeedup: true, gems));
    }

    void addBattleItem(BattleItemProto item, int paid, int gems, bool sendNow)
    {
        var last = battleItemQueue.LastOrDefault();
        var entry = new BattleItemQueueForUserProto
        {
            Priority = (last?.Priority ?? 0) + 1, UserUuid = TQWhiteboard.localMup?.UserUuid ?? "", BattleItemId = item.BattleItemId, ExpectedStartTime = TQUtil.timeNowMillis, ElapsedTime = last?.ElapsedTime ?? 0,
        };
        if (entry.Priority == cancelledNumber) cancelledNumber = 0;
        battleItemQueue.Add(entry);
        Note(item.CreateResourceType, -paid);
        gemCost += gems;
        beginBattleItemTimer();
        if (sendNow) sendBattleItemQueueMessage();
        TQAnalyticsManager.instance?.LogQueueItemTransaction(item.Name, item.CreateResourceType == ResourceType.Cash ? paid : 0, item.CreateResourceType == ResourceType.Oil ? paid : 0, gems);
        TQSolvaneManager.instance?.RecordBattleItemStart(item.Name, TQWhiteboard.calculateSecondsToCreateBattleItem(item), (int)((entry.ExpectedStartTime - TQUtil.timeNowMillis) / 1000));
    }

    // What the first entry does not need goes into the next.
    void OnSpeedUpUsed(List<UserItemUsageProto> usages)
    {
        if (battleItemQueue.Count == 0) return;
        foreach (var usage in usages)
            if (usage.UserDataUuid != $"{cancelledNumber}" && TQDataManager.instance.Get<ItemProto>(usage.ItemId) is { } item)
                battleItemQueue[0].ExpectedStartTime -= TQUtil.MinToMilliseconds(item.Amount);
        beginBattleItemTimer();
    }
}
