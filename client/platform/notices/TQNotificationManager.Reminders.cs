/*
 * Turns the state of the game's managers into timed texts and hands them to
 * LocalNotificationManager. RegisterLocalNotifications, started by OnPause and OnQuit, chooses
 * between come-back texts for somebody who is not yet playing and the full list for a player.
 * Reminders builds that list: its local functions add a text and a delay in seconds to one shared
 * list, and the come-back texts with the player's name follow.
 */
using Engine;

namespace Brindlecove;

// What the player is reminded of while the game does not run.
public sealed partial class TQNotificationManager
{
    const int MIN_TIME = 300, Hour = 3600, DAY_IN_SECS = 24 * Hour;
    const string Heroes = $"{TQValues.monsterName}es";

    /// <summary>
    /// A missing TQTutorialManager counts as no tutorial, because the pattern turns down only an
    /// instance whose inTutorial is true.
    /// </summary>
    static bool IsPlaying => TQWhiteboard.localUser is { UserUuid.Length: > 0 } && TQWhiteboard.localMup is not null && TQTutorialManager.instance is not { inTutorial: true };

    /// <summary>In seconds. What is nearly done is not worth a call at once.</summary>
    public static long GetMinimumNotificatonDelta(long actualTime) => Math.Max(actualTime, MIN_TIME);

    /// <summary>Makes the reminders for an absence that begins now.</summary>
    public static void RegisterLocalNotifications()
    {
        if (TQWhiteboard.localUser?.Name == "UNREGISTERED") LocalNotificationManager.ScheduleNotification($"Hey, come back! Your {Heroes} REALLY need a leader!", 6 * Hour);
        else if (!IsPlaying)
        {
            LocalNotificationManager.ScheduleNotification($"Hey, come back! Your {Heroes} need a leader!", DAY_IN_SECS);
            LocalNotificationManager.ScheduleNotification($"Hey, come back! Your {Heroes} really need a leader!", 3 * DAY_IN_SECS);
        }
        // IsPlaying also guards Reminders, which reads localUser without a null check.
        if (!IsPlaying || !IsNotificationEnabled()) return;
        // The old set goes first, so that a second pause replaces it. Cancelling after the loop
        // would take the new ones too.
        LocalNotificationManager.CancelAllNotification();
        foreach (var (text, seconds) in Reminders()) LocalNotificationManager.ScheduleNotification(text, (int)seconds);
    }

    static List<(string Text, double Seconds)> Reminders()
    {
        // The local functions capture this list. What a kind has added before it fails stays in
        // it.
        var reminders = new List<(string, double)>();
        // One that fails keeps none of the others back.
        foreach (var kind in (Action[])[Buildings, Hospitals, Evolution, Enhancement, Research, Factory, MiniJob, Gift, SquadWar, DailyReward])
            Report.Safely(kind, kind.Method.Name);

        var name = TQWhiteboard.localUser!.Name;
        foreach (var (days, need) in (ReadOnlySpan<(int, string)>)[(1, "need"), (3, "really need"), (7, "really, really need"), (30, "really, really, REALLY need")])
            reminders.Add(($"Hey {name}, come back! Your {Heroes} {need} a leader!", days * DAY_IN_SECS));
        return reminders;

        // Whole-number division drops the rest before the minimum applies: 400,999 ms gives 400 s,
        // while 20,000 ms gives 20 s and is raised to 300.
        void Add(string text, long millis) => reminders.Add((text, GetMinimumNotificatonDelta(millis / 1000)));

        // The text comes as a function because building it reads objects that may exist only while
        // something runs. A missing manager gives null, and null >= 1 is false, so the function is
        // then not called.
        void AddIfRunning(long? millis, Func<string> text)
        {
            if (millis >= 1) Add(text(), millis.Value);
        }

        void Buildings()
        {
            // A missing manager counts as an empty list. An obstacle is looked for first; a
            // building without structInfo or userStructProto is passed over.
            foreach (var building in TQBuildingManager.instance?.underConstruction ?? [])
                if (building.obstacle is { } obstacle) Add($"Your obstacle {obstacle.obstacle.Name} has been removed.", obstacle.millisLeft);
                else if (building is { combinedProto.structInfo: { } level, userStructProto: not null }) Add($"Your Level {level.Level} {level.Name} has finished building.", building.upgrade.timeRemaining);
        }

        void Hospitals()
        {
            foreach (var queue in TQNewHospitalManager.instance?.hospitalQueues ?? []) AddIfRunning(queue.timeLeft, static () => $"Your {Heroes} have finished healing.");
        }

        void Evolution() => AddIfRunning(TQEvolutionManager.instance?.timeLeftMillis, static () => $"{TQEvolutionManager.instance!.resultMonster!.DisplayName} has finished evolving.");
        void Enhancement() => AddIfRunning(TQEnhancementManager.instance?.timeLeft, static () => $"{TQEnhancementManager.instance!.enhancementMonster!.monster.DisplayName} has finished enhancing.");
        void Research() => AddIfRunning(TQResearchManager.Instance?.timeLeft, static () => $"{TQResearchManager.Instance!.GetCurrentResearch()!.Name} has finished researching.");
        void Factory() => AddIfRunning(BattleItemsManager.instance?.battleItemTimer?.timeLeft, static () => "Your Items have finished creating.");
        void MiniJob() => AddIfRunning(TQMiniJobManager.instance?.timeLeft, static () => $"Your {Heroes} have come back from their mini job {TQMiniJobManager.instance!.currActiveJob!.MiniJob.Name}.");
        void Gift() => AddIfRunning(TQItemManager.instance?.SecretGiftTimeLeft, static () => "Your Secret Gift just became available. Collect it now!");

        void SquadWar()
        {
            // A war that has ended is worth a reminder only while rewards are pending, and then
            // after a full day.
            if (TQClanEventManager.Instance?.currentTournament is not { } war) return;
            if (!war.hasTournamentEnded) reminders.Add(($"{war.tournament.Title} has ended. Check if your squad won!", war.secondsTillTournamentEndTime / 1000.0));
            else if (war.pendingRewards is not null) reminders.Add(($"Your squad won a reward in {war.tournament.Title}! Collect it now!", DAY_IN_SECS));
        }

        void DailyReward()
        {
            if (TQDailyLoginManager.Instance is not { } days) return;
            // Before day 1 is collected, or without a next time, this is four hours, 14,400 s. It
            // does not go through Add, so the minimum of 300 does not apply: a time 90,000 ms
            // ahead gives 90 s. A time already past gives zero or less and is left out below.
            var left = days is { hasCollectedDay1: true, nextNotificationTime: not 0 } ? (days.nextNotificationTime - TQUtil.timeNowMillis) / 1000.0 : 4 * Hour;
            if (left > 0) reminders.Add(("🎁 Don't forget to collect your daily reward", left));
        }
    }
}
