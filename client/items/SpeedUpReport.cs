/*
 * Reports a shortened or finished timer to TQAnalyticsManager, which hears of items alone, and to
 * TQSolvaneManager, which gets a record suited to the kind of timer. Send works out the seconds,
 * then finds what the timer belongs to and passes both on. It reads timeLeft, so it has to run
 * before the speed-up is added to the timer.
 */
using Com.Sorvik.Proto;

namespace Brindlecove;

/// <summary>Tells the statistics what ends sooner, by how many seconds, and what is left of it. What ends a whole queue is paid once.</summary>
static class SpeedUpReport
{
    /// <param name="item">None when gems end it at once.</param>
    public static void Send(TQTimer timer, ItemProto? item, int gems)
    {
        if (item is not null) TQAnalyticsManager.instance?.logSpeedUpTransaction(item.Name, gems);
        if (TQSolvaneManager.instance is not { } statistics || timer.UserDataUuid is not { } owner) return;
        var seconds = timer.timeLeft / 1000;
        // Amount is in minutes. With 600,000 ms left, an item of 5 gives 300 seconds saved and 300
        // left; gems give 600 and 0.
        var (saved, left) = item is null ? (seconds, 0) : (item.Amount * 60L, seconds - item.Amount * 60L);
        switch (timer.timerType)
        {
            // Where the lookup in a case finds nothing, no case matches and nothing is recorded.
            case GameActionType.UpgradeStruct when TQBuildingManager.instance?.GetBuildingWithUUID(owner)?.combinedProto is { } level:
                statistics.RecordBuildingTimerSpeedup(level, saved, left, item, gems);
                break;
            case GameActionType.Heal when TQNewHospitalManager.instance?.GetHospitalQueueForMonster(owner) is { } queue:
                // Gems end the whole queue, so each patient is recorded with its own totalSeconds,
                // and the first alone carries the price: three patients for 30 gems give 30, 0 and
                // 0.
                if (item is not null) statistics.RecordHealZindleSpeedUp(queue.goon!, saved, left, item, gems);
                else foreach (var (i, patient) in queue.healingItems.Index()) statistics.RecordHealZindleSpeedUp(patient.userMonster!, patient.totalSeconds, 0, null, i == 0 ? gems : 0);
                break;
            case GameActionType.MiniJob when TQMiniJobManager.instance?.currActiveJob is { } job:
                statistics.RecordMiniJobSpeedup(job.MiniJob.Name, saved, left, item, gems);
                break;
            case GameActionType.EnhanceTime when TQMonsterManager.instance?.GetMonsterByMonsterUUID(owner) is { } fed:
                statistics.RecordEnhanceSpeedup(fed, saved, left, item, gems);
                break;
            case GameActionType.PerformingResearch when TQResearchManager.Instance?.GetCurrentResearch() is { } research:
                statistics.RecordResearchSpeedup(research.Name, saved, left, item, gems);
                break;
            // Matches only a queue with an entry in it. An item counts for the first entry, gems
            // for all of them.
            case GameActionType.CreateBattleItem when BattleItemsManager.instance is { battleItemQueue: [var first, ..] queue }:
                foreach (var entry in item is null ? queue : [first]) statistics.RecordBattleItemSpeedup(BattleItemsManager.Kind(entry)?.Name ?? "", saved, left, item, entry == first ? gems : 0);
                break;
        }
    }
}
