/*
 * Turns what happens in the game into messages on the broker, each a path and, where there is more
 * to tell, a dictionary of fields. AnalyticsManager subscribes to the paths in EVENTS, copies the
 * fields, adds what is known of the player and passes the event on. Methods with fields give
 * Publish a function, so that the report is built inside Report.Safely and an error while reading
 * game objects ends in the log. Request, Lesson, Zindle, Patient and Team make the common groups
 * of fields, and With merges them into one report.
 */
using System.Globalization;
using Com.Sorvik.Proto;
using Talcor;
using Messages = Talcor.Analytics.AnalyticsManager.EventSubscribeMessages;
using Parameters = System.Collections.Generic.Dictionary<string, object?>;

namespace Brindlecove;

// Reports of what happened, without a price.
public sealed partial class TQAnalyticsManager
{
    bool isDownloadStarted, isDownloadEnded;

    static string NewId => Guid.NewGuid().ToString();

    /// <summary>
    /// Counts as level 1 while there is no town hall.
    /// </summary>
    static int CommandCenterLevel => TQBuildingManager.currTownHall?.StructInfo.Level ?? 1;

    public void LogInstall() => Publish(Messages.install);
    public void LogNewUserCreate() => Publish(Messages.user_create);
    public void LogUserCreateNew() { }
    public void LogUserCreated() => Publish(Messages.userCreated);
    public void LogAttribution() => Publish(Messages.attribution);
    public void LogEULACompliance() => Publish(Messages.eulaCompliance);
    public void LogTermsOfService() => Publish(Messages.termsOfService);
    public void LogTermsOfServiceAccepted() => Publish(Messages.termsOfServiceAccepted);
    public void LogPrivacy() => Publish(Messages.privacyTapped);
    public void LogPushPopupShown() => Publish(Messages.pushPopupShown);
    public void LogStartupPackShown() => Publish(Messages.startupPackShown);
    public void LogBusyBuilderAlertShown() => Publish(Messages.busyBuilderShown);
    public void LogRemoveObstacle() => Publish(Messages.remove_obstacle);
    public void LogOpenChat() => Publish(Messages.openChat);
    public void LogUnlockedMiniEvent() => Publish(Messages.unlockedMiniEvent);
    public void LogTutorialSkipClicked() => Publish(Messages.skipButtonTapped);
    public void LogDailyLoginCollect() => Publish(Messages.dailyLogin_collect);

    /// <summary>Its start and its end are told once a run.</summary>
    public void LogDownload(bool isStart)
    {
        if (isStart && !isDownloadStarted)
        {
            isDownloadStarted = true;
            Publish(Messages.startDLC);
        }
        else if (!isDownloadEnded)
        {
            isDownloadEnded = true;
            Publish(Messages.endDLC);
        }
    }

    public void LogLevelUp() => Publish(Messages.playerLevelUp, static () => new() { ["commandCenterLevel"] = CommandCenterLevel });

    public void LogChatSend(string chatChannel) => Publish(Messages.chatSend, () => new() { ["chatChannel"] = chatChannel });

    /// <summary>
    /// The name given here wins over the squadName that AnalyticsManager would add, because only
    /// missing fields are filled in. The player's own record need not hold the new squad yet.
    /// </summary>
    public void LogSquadCreated(string squadName) =>
        Publish(Messages.squadCreated, () => new() { ["commandCenterLevel"] = CommandCenterLevel, ["squadName"] = squadName });

    public void LogSquadJoined(string squadName) =>
        Publish(Messages.squadJoin, () => new() { ["commandCenterLevel"] = CommandCenterLevel, ["squadName"] = squadName });

    public void LogRequestHelpBuild(int buildingId) => Publish(Messages.requestHelpBuild, () => With(Request(), ("buildingId", buildingId)));

    public void LogRequestZindle() => Publish(Messages.requestZindle, Request);
    public void LogViralSend() => Publish(Messages.viralSend, Request);
    public void LogViralResponse() => Publish(Messages.viralResponse, Request);

    public void LogResidenceCompletion(int buildingId) => Publish(Messages.residenceCompletion, () => With(Request(), ("buildingId", buildingId)));

    public void LogSecretGiftCollect(ItemProto item) => Publish(Messages.secretGift_collect, () => new() { ["requestID"] = NewId, ["item"] = item.StaticDataId });

    /// <summary>
    /// LogDailyLoginCollect publishes the same path without fields, so calling both for one reward
    /// tells of it twice.
    /// </summary>
    public void LogDailyRewardCollect(int day) => Publish(Messages.dailyLogin_collect, () => new() { ["requestID"] = NewId, ["day"] = day });

    public void LogInGameMessageShown(int engageId, string engageName) =>
        Publish(Messages.inGameMsgShown, () => new() { ["campaignId"] = engageId, ["campaignName"] = engageName });

    /// <summary>One grab by itself; those that cost something are told with their price.</summary>
    public void LogGachaSpin(MonsterProto? monster, ItemProto? item, int gachaCost, bool ultimate) => Publish(Messages.gachaSpin, () => new()
    {
        ["requestID"] = NewId,
        ["gachaType"] = ultimate ? "ultimate" : "basic",
        ["rewardType"] = monster is null ? "item" : "monster",
        ["rewardId"] = monster?.MonsterId ?? item?.ItemId ?? 0,
        ["gachaCost"] = gachaCost,
    });

    public void LogNotificationServices(string pushToken) =>
        Publish(Messages.notificationServices, () => new() { ["notificationType"] = "remote", ["androidRegistrationID"] = pushToken });

    public void LogNotificationOpened(Parameters? payload, bool isRemote) => Publish(Messages.notificationOpened, () =>
    {
        var report = new Parameters();
        // With no payload the conditional call gives null, which is not true, so the field is left
        // out instead of being sent as 0.
        if (payload?.TryGetValue("_ddCampaign", out var campaign) is true) report["campaignId"] = Number(campaign);
        if (payload?.TryGetValue("_ddCohort", out var cohort) is true) report["cohortId"] = Number(cohort);
        // With changes the report in place, so its result can be dropped here.
        if (isRemote) With(report, ("communicationSender", "GOOGLE_NOTIFICATION"), ("communicationState", "OPEN"));
        return With(report, ("notificationType", isRemote ? "remote" : "local"));

        // Only text is parsed: "12" gives 12, while null, a value of another type or text that is
        // no whole number gives 0.
        static int Number(object? text) => int.TryParse(text as string, CultureInfo.InvariantCulture, out var number) ? number : 0;
    });

    // Battles

    public void LogPveStart(int level, IReadOnlyList<PZMonster>? enemyTeam, int pveType) => Publish(Messages.pveStart, () =>
    {
        var report = With(new()
        {
            ["commandCenterLevel"] = CommandCenterLevel, ["pveLevel"] = level, ["pveType"] = pveType, ["requestID"] = NewId,
        }, PlayerTeam());
        // Only the first enemy is named. The pattern fails for a null list as well as for an empty
        // one, and the report then goes out without an opponent.
        return enemyTeam is [var first, ..] ? With(report, ("opponentZindleName", first.monster.DisplayName)) : report;
    });

    /// <summary>
    /// The wave that is told is the number of enemies defeated, so a battle resumed after 2 of them
    /// has pveWave 2.
    /// </summary>
    public void LogPveResume(int level, int numEnemiesDefeated, int pveType) => Publish(Messages.pveResume, () => With(new()
    {
        ["pveLevel"] = level, ["pveWave"] = numEnemiesDefeated, ["pveType"] = pveType, ["requestID"] = NewId,
    }, PlayerTeam()));

    public void LogPveResult(int level, int numEnemiesDefeated, int pveType, int numContinues, string outcome, IReadOnlyDictionary<PZMonster, int>? zindlesEarned)
    {
        Publish(Messages.pveResult, () => With(new()
        {
            ["pveLevel"] = level, ["pveWave"] = numEnemiesDefeated, ["pveType"] = pveType, ["requestID"] = NewId, ["continue"] = numContinues, ["outcome"] = outcome,
        }, PlayerTeam()));
        // Each kind won gets an event of its own after the result, and LogWon chooses which. Null
        // means that nothing was won.
        foreach (var (zindle, count) in zindlesEarned ?? new Dictionary<PZMonster, int>()) LogWon(zindle.monster, zindle.level, count);
    }

    /// <summary>
    /// Both prefixes are the same for the enemy, so a lent monster there gives
    /// opponentZindleSelectedSquadLevel, whereas the player's own team uses a shorter prefix for
    /// that one field.
    /// </summary>
    public void LogPvpStart(IReadOnlyList<PZMonster>? enemyTeam) =>
        Publish(Messages.pvpStart, () => With(Request(), [.. PlayerTeam(), .. Team(enemyTeam, "opponentZindleSelected", "opponentZindleSelected")]));

    public void LogPvpResult(int pvpWave, string outcome, IReadOnlyList<PZMonster>? enemyTeam) => Publish(Messages.pvpResult, () =>
        With(Request(), [("pvpWave", pvpWave), ("outcome", outcome), .. PlayerTeam(), .. Team(enemyTeam, "opponentZindleSelected", "opponentZindleSelected")]));

    public void LogFindMatch(string status) => Publish(Messages.find_match, () => new() { ["typ"] = status, ["requestID"] = NewId });

    // Tutorials

    public void LogTutorialStep(int step, bool didSkip) => Publish(step < 10 ? $"//tutorial/step{step}" : $"//tutorial/step_{step}", () => Lesson(step, didSkip));

    /// <summary>
    /// Step 3 with sub-step 2 gives "//tutorial/step_3/sub_2", but step 32 with sub-step 21 and
    /// "ok" gives "//tutorial/st32/21ok". The text has to equal the SubscribedMessage of a row in
    /// EVENTS, since those are the paths that AnalyticsManager listens to.
    /// </summary>
    public void LogTutorialSubStep(int step, int subStep, bool didSkip, string altStep = "") =>
        Publish(altStep.Length == 0 ? $"//tutorial/step_{step}/sub_{subStep}" : $"//tutorial/st{step}/{subStep}{altStep}", () =>
        {
            var report = Lesson(step, didSkip);
            // Only sub-step 21 of step 32, ending in "ok" or "fail", carries the three UI fields;
            // any other combination sends the plain lesson.
            return (step, subStep, altStep) is (32, 21, "ok" or "fail") ? With(report, ("UIAction", "fbconnect"), ("UIName", "fbconnect"), ("UIType", "fb")) : report;
        });

    public void LogAdditionalTutorialComplete(string tutorialName) =>
        Publish(Messages.additionalTutorialComplete, () => new() { ["tutorialName"] = tutorialName, ["requestID"] = NewId });

    // Zindles

    public void LogZindleEarn(string name, int level, int evo, Quality rarity) => Publish(Messages.zindleEarn, () => With(Request(), Zindle(name, level, evo, rarity)));

    public void LogZindleCollectPiece(string name, int level, int evo, int numPieces) => Publish(Messages.zindleCollectPiece, () => With(Request(),
        ("zindlePiecesName", name), ("zindlePiecesQuantity", numPieces), ("zindleLevel", level), ("zindleEvoLevel", evo)));

    /// <summary>
    /// The count is in pieces. For a kind of 5 pieces, a count of 5 is told as a whole zindle
    /// earned, and a count of 4 as pieces collected, with a quantity of 4.
    /// </summary>
    void LogWon(MonsterProto kind, int level, int pieces)
    {
        if (pieces == kind.NumPuzzlePieces) LogZindleEarn(kind.DisplayName, level, kind.EvolutionLevel, kind.Quality);
        else LogZindleCollectPiece(kind.DisplayName, level, kind.EvolutionLevel, pieces);
    }

    public void LogAddZindleToTeam(string name, int level, int evo, Quality rarity) =>
        Publish(Messages.zindleAddToTeam, () => With(Request(), Zindle(name, level, evo, rarity)));

    public void LogZindleHealStart(string name, int level, int evo, Quality rarity, float timeRem) =>
        Publish(Messages.zindleHealStart, () => With(Request(), Patient(name, level, evo, rarity, timeRem)));

    public void LogZindleHealCancel(string name, int level, int evo, Quality rarity, float timeRem) =>
        Publish(Messages.cancel_heal_monster, () => With(Request(), Patient(name, level, evo, rarity, timeRem)));

    /// <summary>Healed in battle, by an item.</summary>
    public void LogZindleHealItem(string name, int level, int evo, Quality rarity, int wave, bool isPvp, int pveLevel, string requestId) => Publish(Messages.zindleHealItem, () =>
    {
        // The caller's requestId replaces the new one that Request has just made, because With
        // overwrites a key that is already there.
        var report = With(Request(), [("requestID", requestId), .. Zindle(name, level, evo, rarity), ("transactionType", "ITEMCONSUMED")]);
        return isPvp ? With(report, ("pvpWave", wave)) : With(report, ("pveWave", wave), ("pveLevel", pveLevel));
    });

    /// <summary>
    /// Only the first feeder is told, however many were used up; with a null or empty list the two
    /// consume fields are absent.
    /// </summary>
    public void LogZindleFuseEnd(string name, int level, int evo, Quality rarity, IReadOnlyList<PZMonster>? feeders) =>
        Publish(Messages.zindleFuseEnd, () => With(Request(), [.. Zindle(name, level, evo, rarity), .. Consumed(feeders?.FirstOrDefault())]));

    public void LogZindleEvoEnd(string name, int level, int evo, Quality rarity) => Publish(Messages.zindleEvoEnd, () => With(Request(), Zindle(name, level, evo, rarity)));

    public void LogMiniJobStart(int miniJobId, int timeRem, IEnumerable<PZMonster> zindles) => Publish(Messages.miniJobStart, () =>
    {
        var report = With(Request(), ("remainingTimegate", timeRem), ("miniJobId", miniJobId));
        // Index counts from 0 and the field names from 1, so the first zindle sent gives
        // zindle1Level, zindle1EvoLevel and zindle1Name.
        foreach (var (i, zindle) in zindles.Index())
            With(report, ($"zindle{i + 1}Level", zindle.level), ($"zindle{i + 1}EvoLevel", zindle.monster.EvolutionLevel), ($"zindle{i + 1}Name", zindle.monster.DisplayName));
        return report;
    });

    static void Publish(string path) => MessageBroker.Publish(path);

    /// <summary>
    /// The function runs inside the guarded action, so a failure in building the report is caught
    /// just like one in publishing it. The path is passed as the name, so the log shows which
    /// report failed and not merely "Publish".
    /// </summary>
    static void Publish(string path, Func<Parameters> report) => Report.Safely(() => MessageBroker.Publish(path, report()), path);

    /// <summary>
    /// Makes a new dictionary and a new id at each call. The dictionary must not be shared, since
    /// With writes into it.
    /// </summary>
    static Parameters Request() => new() { ["commandCenterLevel"] = CommandCenterLevel, ["requestID"] = NewId };

    /// <summary>
    /// The wave follows from the step alone: step 14 gives 1, step 15 gives 2. There is no
    /// requestID or commandCenterLevel here, unlike in reports that start from Request.
    /// </summary>
    static Parameters Lesson(int step, bool didSkip) =>
        With(new() { ["skipTutorial"] = didSkip ? "YES" : "NO", ["pveLevel"] = 0, ["pveWave"] = step < 15 ? 1 : 2 }, PlayerTeam());

    /// <summary>
    /// Writes into the report it is given and returns that same one, so calls can be nested.
    /// Assigning by key lets a later value replace an earlier one, where Add would throw on a
    /// duplicate.
    /// </summary>
    static Parameters With(Parameters report, params ReadOnlySpan<(string Key, object Value)> more)
    {
        foreach (var (key, value) in more) report[key] = value;
        return report;
    }

    static (string, object)[] Zindle(string name, int level, int evo, Quality rarity) =>
        [("zindleName", name), ("zindleRarity", $"{rarity}"), ("zindleLevel", level), ("zindleEvoLevel", evo)];

    /// <summary>
    /// The fields of Zindle and the time left, whose fraction is cut off: 59.9 is told as 59.
    /// </summary>
    static (string, object)[] Patient(string name, int level, int evo, Quality rarity, float timeRem) =>
        [("zindleName", name), ("zindleRarity", $"{rarity}"), ("remainingTimegate", (int)timeRem), ("zindleLevel", level), ("zindleEvoLevel", evo)];

    static (string, object)[] Consumed(PZMonster? feeder) =>
        feeder is null ? [] : [("zindleConsumeName", feeder.monster.DisplayName), ("zindleConsumeLevel", feeder.level)];

    /// <summary>
    /// A lent zindle's level goes under zindleSelectSquadLevel, but its other fields under
    /// zindleSelectedSquadEvo and zindleSelectedSquad. Without a monster manager there are no team
    /// fields.
    /// </summary>
    static (string, object)[] PlayerTeam() => Team(TQMonsterManager.instance?.userTeam, "zindleSelected", "zindleSelect");

    // The player's own are numbered without gaps; a lent one has names of its own.
    static (string, object)[] Team(IEnumerable<PZMonster?>? team, string key, string keyOfLentLevel)
    {
        var (fields, number) = (new List<(string, object)>(), 0);
        foreach (var zindle in team ?? [])
        {
            // An empty slot is passed over before the number is raised, so it leaves no gap.
            if (zindle is null) continue;
            // The number rises only for a zindle that is not lent. A team of one of the player's
            // own, an empty slot, a lent one and another of the player's own gives 1, Squad and 2.
            // Two lent ones would share their keys, and With would keep the later.
            var who = zindle.isDonatedMonster ? "Squad" : $"{++number}";
            fields.Add(($"{(zindle.isDonatedMonster ? keyOfLentLevel : key)}{who}Level", zindle.level));
            fields.Add(($"{key}{who}Evo", zindle.monster.EvolutionLevel));
            fields.Add(($"{key}{who}", zindle.monster.DisplayName));
        }
        return [.. fields];
    }
}
