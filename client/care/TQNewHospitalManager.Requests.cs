using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

// What the server is told, and what follows when it does not agree.
public sealed partial class TQNewHospitalManager
{
    /// <summary>All queues as the server has been told of them.</summary>
    List<UserMonsterHealingItem> healingMonstersItemSnapshot = [];

    /// <summary>What the last request waits for before it is sent.</summary>
    Routine? collecting;

    public void reloadHealQueueSnapshot() => healingMonstersItemSnapshot = [.. hospitalQueues.SelectMany(queue => queue.getHealingItemsSnapshot())];

    /// <summary>Tells what has changed since the last time, together with what was paid for it or is given back.</summary>
    public void SetHealQueueDirtyWithCoinChange(int cashChange, int gemCost, Action<bool> answered)
    {
        var (told, now) = (healingMonstersItemSnapshot, allMonsterHealingItems);
        var request = new HealMonsterRequestProto
        {
            Sender = TQWhiteboard.localMupWithResources, ClientTime = TQUtil.timeNowMillis, CashChange = cashChange, GemCostForHealing = gemCost,
            UmhNew = { now.Where(item => !told.Exists(IsSame(item))).Select(item => item.convertToProto()) },
            UmhDelete = { told.Where(item => !now.Exists(IsSame(item))).Select(item => item.convertToProto()) },
            UmhUpdate = { now.Select(item => item.convertToProto()).Where(item => told.Find(other => other.userMonsterUuid == item.UserMonsterUuid)?.convertToProto().Equals(item) == false) },
        };
        reloadHealQueueSnapshot();
        Run(Ask(request, answered));
    }

    /// <summary>They are well: the server sees to it that they are.</summary>
    void TellHealed(IEnumerable<PZMonster> zindles, int gems, Action<bool> answered)
    {
        reloadHealQueueSnapshot();
        Run(Ask(new HealMonsterRequestProto
        {
            Sender = TQWhiteboard.localMupWithResources, ClientTime = TQUtil.timeNowMillis, IsSpeedup = gems > 0, GemsForSpeedup = gems, Umchp = { zindles.Select(zindle => zindle.GetCurrentHealthProto()) },
        }, answered));
    }

    static Predicate<UserMonsterHealingItem> IsSame(UserMonsterHealingItem item) => other =>
        (item.userMonsterUuid, item.userHospitalStructUuid, item.priority) == (other.userMonsterUuid, other.userHospitalStructUuid, other.priority);

    IEnumerator<Wait> Ask(HealMonsterRequestProto request, Action<bool> answered)
    {
        yield return collecting = Run(Collect(request, collecting));
        yield return UWSNetworkManager.Instance.Ask(request, out Answer<HealMonsterResponseProto> answer);
        var status = answer.Reply?.Status;
        if (status != ResponseStatus.Success) TQUtil.LogError($"Heal monster request failed with response status : {status}");
        answered(status == ResponseStatus.Success);
    }

    // It may be paid with what was just collected. Who is well is reported at once, as they may be needed elsewhere, but never before the request that brought them.
    static IEnumerator<Wait> Collect(HealMonsterRequestProto request, Routine? before)
    {
        if (request.Umchp.Count == 0 || request.GemsForSpeedup > 0) yield return TQResourceManager.instance!.RunCollectResources();
        if (before is { Done: false }) yield return before;
    }

    // The wallet comes right by itself.
    void AnswerNew(HospitalQueue queue, UserMonsterHealingItem item, bool hasAgreed)
    {
        item.isAsking = false;
        if (hasAgreed)
        {
            if (item.userMonster is { } zindle) ReportStart(zindle, item);
            return;
        }
        if (!queue.healingItems.Contains(item))
        {
            TQSceneManager.ReconnectPopup();
            return;
        }
        Leave(queue, item);
        reloadHealQueueSnapshot();
        TQActionManager.Popup.DisplayRedError?.Invoke($"{item.userMonster?.monster.DisplayName} could not be healed. Please try again.");
    }

    static void ReportStart(PZMonster zindle, UserMonsterHealingItem item)
    {
        TQSolvaneManager.instance?.RecordHealZindleStart(zindle, item.totalSeconds, (item.startDate?.timeIntervalSinceNow ?? 0) / 100);
        TQAnalyticsManager.instance?.LogZindleHealStart(zindle.monster.DisplayName, zindle.level, zindle.monster.EvolutionLevel, zindle.monster.Quality, item.totalSeconds);
    }

    static void ReconnectIfRefused(bool hasAgreed)
    {
        if (!hasAgreed) TQSceneManager.ReconnectPopup();
    }
}
