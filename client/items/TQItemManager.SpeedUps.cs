using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

// Items that take minutes off a running timer.
public sealed partial class TQItemManager
{
    /// <summary>Milliseconds that the items used on an action since its start take off it.</summary>
    public long GetSpeedupTimeForUserDataUUID(GameActionType action, string userDataUuid, long earliestDate) =>
        SpeedUps.Since(TQWhiteboard.records, earliestDate, action, userDataUuid);

    /// <summary>Offers items, or gems, for what is left of a timer.</summary>
    /// <param name="OnGemActionComplete">Called when the player pays in gems instead; the owner of the timer takes them.</param>
    public void Init(TQTimer timer, Action OnGemActionComplete) => TQItemSelectionPopup.Instance.Init(timer, OnGemActionComplete);

    /// <summary>Offers other jobs for the board.</summary>
    public void InitMiniJobRefresh()
    {
        if (TQWhiteboard.currSceneType == SceneType.CITY) TQItemSelectionPopup.Instance.InitWithRefreshMinijobItems();
    }

    /// <summary>Uses one unit on a timer; when there is none it is bought for these gems.</summary>
    public void DoTradeItemsForSpeedUps(UserItemProto item, TQTimer timer, int gemsSpent, Action? OnComplete)
    {
        if (gemsSpent < 1 || TQResourceManager.instance!.Spend(ResourceType.Gems, gemsSpent)) Run(TradeItemsForSpeedUps([item], timer, gemsSpent, OnComplete));
    }

    /// <summary>Spends a unit of each. What the server refuses is back in hand.</summary>
    public IEnumerator<Wait> TradeItemsForSpeedUps(IReadOnlyList<UserItemProto> items, TQTimer timer, int gemsSpent, Action? OnComplete)
    {
        var fromHand = new Dictionary<int, int>();
        var request = new TradeItemForSpeedUpsRequestProto { Sender = TQWhiteboard.localMup, GemsSpent = gemsSpent };
        foreach (var item in items)
        {
            fromHand[item.ItemId] = fromHand.GetValueOrDefault(item.ItemId) + TakeFromHand(item.ItemId, 1);
            request.NuUserItems.Add(new UserItemProto(item) { Quantity = GetUsableCount(item.ItemId) });
            request.ItemsUsed.Add(new UserItemUsageProto
            {
                UserUuid = TQWhiteboard.localMup?.UserUuid ?? "", ItemId = item.ItemId, TimeOfEntry = TQUtil.timeNowMillis,
                UserDataUuid = timer.UserDataUuid ?? "", ActionType = timer.timerType,
            });
        }
        yield return UWSNetworkManager.Instance.Ask(request, out Answer<TradeItemForSpeedUpsResponseProto> answer);
        var reply = answer.Reply;
        Settle(fromHand, reply is { Status: ResponseStatus.Success });
        if (reply is { Status: ResponseStatus.Success })
        {
            // The timer still says how long it would have taken.
            foreach (var item in items)
                if (Kind(item.ItemId) is { } kind) SpeedUpReport.Send(timer, kind, gemsSpent);
            AddOrUpdateUserItemsUsed(reply.ItemsUsed);
            timer.AddSpeedUps([.. reply.ItemsUsed]);
        }
        else
        {
            TQActionManager.Popup.DisplayRedError?.Invoke("That did not work. Try again!");
            TQUtil.LogError($"Trading item for speed ups failed : {reply?.Status}");
        }
        OnComplete?.Invoke();
    }

    /// <summary>Forgets the items that shortened what has ended meanwhile, and lets the server forget them.</summary>
    public void CleanUpRougueSpeedUps()
    {
        var ended = itemsInUse.Where(usage => !StillRuns(usage.ActionType, usage.UserDataUuid)).ToList();
        if (ended.Count == 0) return;
        itemsInUse.RemoveAll(usage => ended.Exists(other => other.UsageUuid == usage.UsageUuid));
        Run(RemoveUserItemUsed(ended));
    }

    static IEnumerator<Wait> RemoveUserItemUsed(IReadOnlyList<UserItemUsageProto> usages)
    {
        yield return UWSNetworkManager.Instance.Ask(new RemoveUserItemUsedRequestProto { Sender = TQWhiteboard.localMup, UserItemUsedUuid = { usages.Select(usage => usage.UsageUuid) } }, out Answer<RemoveUserItemUsedResponseProto> answer);
        var status = answer.Reply?.Status;
        if (status != ResponseStatus.Success) TQUtil.LogError($"There was an error removing a used user item : {status}");
    }

    /// <summary>Whether what an item was used on still takes its time.</summary>
    static bool StillRuns(GameActionType action, string owner) => action switch
    {
        GameActionType.UpgradeStruct => TQBuildingManager.instance?.GetBuildingWithUUID(owner)?.userStructProto is { IsComplete: false },
        GameActionType.RemoveObstacle => TQBuildingManager.instance?.GetObstacleWithUUID(owner)?.obstacle?.userObstacle is { RemovalStartTime: > 0 },
        GameActionType.CombineMonster => TQMonsterManager.instance?.GetMonsterByMonsterUUID(owner) is { monsterStatus: MonsterStatus.COMBINING },
        GameActionType.EnhanceTime => TQEnhancementManager.instance is { hasEnhancement: true, finished: false } lab && lab.currEnhancement!.BaseMonster.UserMonsterUuid == owner,
        GameActionType.Evolve => TQEvolutionManager.instance is { isEvolving: true } chamber && chamber.userMonsterUUID1 == owner,
        GameActionType.PerformingResearch => TQResearchManager.Instance?.ActiveUserResearch?.UserResearchUuid == owner,
        GameActionType.MiniJob => TQMiniJobManager.instance?.currActiveJob is { TimeCompleted: 0 } job && job.UserMiniJobUuid == owner,
        GameActionType.Heal => TQNewHospitalManager.instance?.GetHospitalQueueForMonster(owner) is not null,
        GameActionType.CreateBattleItem => BattleItemsManager.instance?.battleItemQueue.Exists(entry => $"{entry.Priority}" == owner) == true,
        _ => false,
    };
}
