/*
 * Reports the life of timers for healing, enhancing, battle items, research, mini jobs, buildings
 * and events. Timer builds the common event from a kind, an action and a target; Start adds the
 * times to it, and both leave the recording to their caller. SpeedUp records by itself and books
 * the item or gems that were spent. The game calls these methods as each step happens; nothing
 * here remembers a running timer or checks that a finish follows a start.
 */
using BKWAnalytics;
using Com.Sorvik.Proto;

namespace Brindlecove;

// Everything that takes its time: when it begins, ends sooner, and is done.
public sealed partial class TQSolvaneManager
{
    /// <summary>
    /// The same name goes into the start, the speed-up and the end of a timer, which is what ties
    /// these events together.
    /// </summary>
    const string Heal = "healZindle", Enhance = "enhanceZindle", BattleItem = "battleItem", Research = "research", MiniJob = "miniJob", Building = "building", MiniEvent = "event";

    /// <summary>
    /// Built without Start, so time_to_start is sent even when it is 0. The cast drops the fraction
    /// of the time left: 12.9 becomes 12.
    /// </summary>
    public void RecordHealZindleStart(PZMonster monster, float timeLeft, long timeToStart) => Record(() => Timer(Heal, "Start", monster.monster.DisplayName)
        .addParameter("time_left", (int)timeLeft).addParameter("time_to_start", Low(timeToStart))
        .addParameter("zindle_health", monster.currHP).addParameter("zindle_max_health", monster.maxHP).addParameter("zindle_level", monster.level));

    /// <summary>
    /// The casts drop fractions of both times, so 59.9 is reported as 59.
    /// </summary>
    public void RecordHealZindleSpeedUp(PZMonster monster, float time_reduced, float time_left, ItemProto? item, int gemUsed) =>
        SpeedUp(Heal, monster.monster.DisplayName, (long)time_reduced, (long)time_left, item, gemUsed);

    public void RecordHealZindleFinish(PZMonster monster) => Record(() => Timer(Heal, "complete", monster.monster.DisplayName));

    public void RecordEnhanceStart(PZMonster enhancedMonster, IReadOnlyList<PZMonster> sacrifisedMonster, long timeLeft) => Record(() =>
    {
        // Level and experience are those the Zindle has at the call. The laboratory level is that
        // of the first enhance lab, or 0 without one.
        var report = Timer(Enhance, "Start", enhancedMonster.monster.DisplayName).addParameter("time_left", Low(timeLeft))
            .addParameter("zindle_level", enhancedMonster.level).addParameter("zindle_xp", enhancedMonster.currentXp)
            .addParameter("laboratory_level", TQBuildingManager.enhanceLabs.FirstOrDefault()?.staticStruct.Level ?? 0);
        // Index counts from 0, so 1 is added: two fed Zindles give sacrificed_1_id and
        // sacrificed_1_xp, then sacrificed_2_id and sacrificed_2_xp. The id holds the display
        // name, and an empty list adds nothing.
        foreach (var (i, fed) in sacrifisedMonster.Index())
            report.addParameter($"sacrificed_{i + 1}_id", fed.monster.DisplayName).addParameter($"sacrificed_{i + 1}_xp", TQWhiteboard.calculateExperienceIncrease(enhancedMonster, fed));
        return report;
    });

    /// <summary>
    /// Call it once the Zindle has its new level and experience, as both are read from it. After a
    /// rise from 5 to 8 it should hold level 8, with increasedLevels 3.
    /// </summary>
    public void RecordEnhanceFinish(PZMonster enhancedMonster, int increasedLevels)
    {
        var kind = enhancedMonster.monster;
        Record(() => Timer(Enhance, "complete", kind.DisplayName).addParameter("zindle_xp", enhancedMonster.currentXp).addParameter("zindle_level", enhancedMonster.level));
        Record(() => solvane.progression("zindle_level", kind.DisplayName, enhancedMonster.level, kind.MaxLevel, increasedLevels));
    }

    public void RecordEnhanceCollect(PZMonster monster) => Record(() => Timer(Enhance, "collect", monster.monster.DisplayName));

    public void RecordEnhanceSpeedup(PZMonster monster, long time_reduced, long time_left, ItemProto? item, int gemUsed) =>
        SpeedUp(Enhance, monster.monster.DisplayName, time_reduced, time_left, item, gemUsed);

    public void RecordBattleItemStart(string battleItem, int timeLeft, int timeToStart) => Record(() => Start(BattleItem, battleItem, timeLeft, timeToStart));
    public void RecordBattleItemEnd(string battleItem) => Record(() => Timer(BattleItem, "complete", battleItem));

    public void RecordBattleItemSpeedup(string battleItem, long time_reduced, long time_left, ItemProto? item, int gemUsed) =>
        SpeedUp(BattleItem, battleItem, time_reduced, time_left, item, gemUsed);

    /// <summary>
    /// No waiting time is given, so Start leaves time_to_start out.
    /// </summary>
    public void RecordResearchStart(string researchName, int timeLeft) => Record(() => Start(Research, researchName, timeLeft));
    public void RecordResearchEnd(string researchName) => Record(() => Timer(Research, "complete", researchName));

    public void RecordResearchSpeedup(string researchName, long time_reduced, long time_left, ItemProto? item, int gemUsed) =>
        SpeedUp(Research, researchName, time_reduced, time_left, item, gemUsed);

    /// <summary>
    /// Sends two events, a mission start and a timer start. The mission is ended by
    /// RecordMiniJobCollected, not by RecordMiniJobFinish.
    /// </summary>
    public void RecordMiniJobStart(string name, int timeLeft)
    {
        Record(() => solvane.missionStart(name).addParameter("type", "MiniJob"));
        Record(() => Start(MiniJob, name, timeLeft));
    }

    public void RecordMiniJobFinish(string name) => Record(() => Timer(MiniJob, "complete", name));

    public void RecordMiniJobCollected(string name)
    {
        // Collecting is an action of its own after "complete", and only here is the mission
        // closed.
        Record(() => Timer(MiniJob, "collect", name));
        Record(() => solvane.missionEnd(name));
    }

    public void RecordMiniJobSpeedup(string name, long time_reduced, long time_left, ItemProto? item, int gemUsed) =>
        SpeedUp(MiniJob, name, time_reduced, time_left, item, gemUsed);

    /// <param name="id">The item that was used up; 0 when gems paid. A free one is not reported.</param>
    public void RecordMiniJobRefresh(int id, int gems)
    {
        // Leaves before Record is reached, so a free refresh creates no event at all.
        if (id == 0 && gems < 1) return;
        Record(() =>
        {
            var report = solvane.uiClick("miniJobBoard", "Refresh");
            // An item takes precedence over gems. It is still counted at this point, so one is
            // subtracted: 3 held gives 2, and 0 held stays 0. Gems get no such correction, as they
            // are paid already.
            return id != 0 ? report.addTransaction(Boost, NameOfItem(id), -1, Math.Max(Held(id) - 1, 0))
                : report.addTransaction(PremiumCurrency, "Gems", -gems, Wallet(ResourceType.Gems));
        });
    }

    /// <summary>
    /// The target is the structure's name alone; its level is not part of the event.
    /// </summary>
    public void RecordBuildingTimerStart(TQFullBuildingProto proto, long timeLeft, long timeToStart) => Record(() => Start(Building, proto.structInfo.Name, timeLeft, timeToStart));
    public void RecordBuildingTimerEnd(TQFullBuildingProto proto) => Record(() => Timer(Building, "complete", proto.structInfo.Name));

    public void RecordBuildingTimerSpeedup(TQFullBuildingProto proto, long time_reduced, long time_left, ItemProto? item, int gemUsed) =>
        SpeedUp(Building, proto.structInfo.Name, time_reduced, time_left, item, gemUsed);

    public void RecordEventStart(string eventName, int timeLeft) => Record(() => Start(MiniEvent, eventName, timeLeft));
    public void RecordEventEnd(string eventName) => Record(() => Timer(MiniEvent, "complete", eventName));

    /// <summary>Squad mates have shortened something.</summary>
    public void RecordHelpReceived(string timerType, string target, int time_left, int time_reduced, int helps) => Record(() => solvane.newEvent("Timer", timerType)
        .addParameter("action", "speed_up").addParameter("squad_help", helps).addParameter("target", target)
        .addParameter("time_left", time_left).addParameter("time_reduced", time_reduced));

    /// <summary>
    /// Returns the event unrecorded, so that callers can add to it before Record sends it.
    /// </summary>
    static Event Timer(string timer, string action, string target) => solvane.newEvent("Timer", timer).addParameter("action", action).addParameter("target", target);

    static Event Start(string timer, string target, long timeLeft, long timeToStart = 0)
    {
        var report = Timer(timer, "Start", target).addParameter("time_left", Low(timeLeft));
        // A timer that begins at once has 0 here and gets no time_to_start.
        return timeToStart > 0 ? report.addParameter("time_to_start", Low(timeToStart)) : report;
    }

    /// <summary>
    /// Time saved comes before time left, and as both are long, a swap would still compile. With
    /// 100 gems in the wallet and 20 spent, the balance reported is 80 without an item, but 100
    /// with one. The kind of timer is passed as the label, which would otherwise be "SpeedUp" for
    /// them all.
    /// </summary>
    static void SpeedUp(string timer, string target, long saved, long left, ItemProto? item, int gems) => Record(() =>
    {
        var report = Timer(timer, "speed_up", target).addParameter("time_left", Low(left)).addParameter("time_reduced", Low(saved));
        // The item is taken from the inventory before the call, so its count is reported without a
        // correction.
        if (item is not null) report.addTransaction("Item", item.Name, -1, Held(item.ItemId));
        // An item that had to be bought is paid for by now.
        if (gems > 0) report.addTransaction("Currency", "Gems", -gems, Wallet(ResourceType.Gems) - (item is null ? gems : 0));
        return report;
    }, timer);
}
