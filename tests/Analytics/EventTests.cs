/*
 * Checks the names, order and values of what the game's two reporting managers send out, with a
 * listening fake in place of both the analytics service and the publisher. Begin shows a sample
 * player, adds the managers to the game and empties the list of events, so it comes before any
 * report in a test. Reports made through TQAnalyticsManager or the message broker end up in
 * heard.Events, those made through TQSolvaneManager in heard.Published. The last test reads the
 * latter through Last and Told, which look at the newest entry only and so must be read straight
 * after the call they check.
 */
using BKWAnalytics;
using Brindlecove.App;
using Com.Sorvik.Proto;
using Engine;
using Talcor;
using Talcor.Analytics;
using RewardType = Com.Sorvik.Proto.RewardProto.Types.RewardType;

namespace Brindlecove.Tests.Analytics;

/// <summary>What each report tells, of a player who has a bit of everything.</summary>
public sealed class EventTests : GameTest
{
    readonly Statistics heard = new();

    /// <summary>
    /// xUnit makes a new instance for each test, so each starts with a fresh listener. It has to be
    /// in place before Begin adds the managers that report to it.
    /// </summary>
    public EventTests() => (Platform.Analytics, Platform.Publisher) = (heard, heard);

    public override void Dispose()
    {
        // The settings belong to one shared instance, so those read from the file that one test
        // writes would otherwise stay for the next.
        AnalyticsSettingsManager.Instance.Clear();
        base.Dispose();
    }

    TQAnalyticsManager Begin()
    {
        Show(SamplePlayer.Make());
        var reporter = Game.Root.GetOrAdd<TQAnalyticsManager>();
        Game.Root.GetOrAdd<TQSolvaneManager>();
        // The new managers get two frames to start up. What they report meanwhile is dropped
        // below, but only from Events: Published keeps it, which is why the publisher's test
        // compares counts instead of expecting a fixed one.
        Robot.Frames(2);
        heard.Events.Clear();
        return reporter;
    }

    [Fact]
    public void Every_report_comes_as_its_own_event()
    {
        var report = Begin();
        var zindle = TQMonsterManager.instance!.userTeam[0]!;
        var (kind, item) = (zindle.monster, TQDataManager.instance.GetList<ItemProto>()[0]);
        // A reward of one whole monster. The reports that are given it are expected to add
        // zindleEarn to their own event.
        var whole = new RewardProto { Typ = RewardType.Monster, StaticDataId = kind.MonsterId, Amt = 1 };
        (Action Tell, string Events)[] all =
        [
            (() => report.LogTutorialStep(9, false), "tutorialStepBattleEnemyTaunt09"),
            (() => report.LogTutorialStep(15, true), "tutorialStepSecondBattleEnemyBossTaunt15"),
            (() => report.LogTutorialSubStep(20, 2, false, "step"), "tutorialStepSecondBattleKillEnemy20_2"),
            (() => report.LogTutorialSubStep(32, 21, false, "ok"), "tutorialStepFBConnectOK32_211"),
            (report.LogTutorialSkipClicked, "skipButtonTapped"),
            (() => report.LogAdditionalTutorialComplete("gacha_onboarding"), "additionalTutorialComplete"),
            (report.LogUserCreated, "userCreated"), (report.LogNewUserCreate, "user_create"), (report.LogAttribution, "attribution"),
            (report.LogLevelUp, "playerLevelUp"), (() => report.LogChatSend("General"), "chatSend"), (report.LogOpenChat, "openChat"),
            (() => report.LogSquadCreated("Socks"), "squadCreated"), (() => report.LogSquadJoined("Socks"), "squadJoin"),
            (() => report.LogRequestHelpBuild(1), "requestHelpBuild"), (report.LogRequestZindle, "requestZindle"), (report.LogViralSend, "viralSend"), (report.LogViralResponse, "viralResponse"),
            (() => report.LogPveStart(1, [zindle], 0), "pveStart"), (() => report.LogPveResume(1, 2, 0), "pveResume"),
            (() => report.LogPveResult(1, 2, 0, 0, "Win", new Dictionary<PZMonster, int> { [zindle] = kind.NumPuzzlePieces }), "pveResult zindleEarn"),
            (() => report.LogPveResult(1, 2, 0, 0, "Win", new Dictionary<PZMonster, int> { [zindle] = kind.NumPuzzlePieces + 1 }), "pveResult zindleCollectPiece"),
            (() => report.LogPvpStart([zindle]), "pvpStart"), (() => report.LogPvpResult(1, "Lose", [zindle]), "pvpResult"), (() => report.LogFindMatch("skip"), "find_match"),
            (() => report.LogPlaceBuilding("Drill", 1, 5, 0, 0), "placeBuilding"), (() => report.LogUpgradeBuilding("Drill", 1, 5, 0, 0, 60), "upgradeBuilding buildingUpdate"),
            (report.LogRemoveObstacle, "remove_obstacle"), (report.LogBusyBuilderAlertShown, "busyBuilderShown"), (() => report.LogResidenceCompletion(1), "residenceCompletion"),
            (() => report.LogZindleHealStart("Plip", 1, 1, Quality.Rare, 60), "zindleHeal zindleHealStart"), (() => report.LogZindleHealCancel("Plip", 1, 1, Quality.Rare, 60), "cancel_heal_monster"),
            (() => report.LogZindleFuseStart("Plip", 1, 1, Quality.Rare, 60, [zindle], 0, 5), "zindleFuseStart"), (() => report.LogZindleFuseEnd("Plip", 1, 1, Quality.Rare, [zindle]), "zindleFuseEnd"),
            (() => report.LogZindleEvoStart("Plip", 1, 1, Quality.Rare, zindle, zindle, kind, 0, 5), "zindleEvoStart"), (() => report.LogZindleEvoEnd("Plip", 1, 1, Quality.Rare), "zindleEvoEnd"),
            (() => report.LogAddZindleToTeam("Plip", 1, 1, Quality.Rare), "zindleAddToTeam"), (() => report.LogZindleSell("Plip", 1, 1, Quality.Rare, 9), "zindleSell"),
            (() => report.LogMiniJobStart(1, 60, [zindle]), "miniJobStart"), (() => report.LogMiniJobCollect(new() { MiniJobId = 1, CashReward = 5, RewardOne = whole }, 0), "miniJobCollect zindleEarn"),
            (() => report.LogGachaPurchased(0, 5, true, false, [whole], false, false), "zindleEarn gachaSpin"), (() => report.LogSecretGiftCollect(item), "secretGift_collect"),
            (() => report.LogDailyRewardCollect(2), "dailyLogin_collect"), (() => report.LogDailyEventRewardCollect(1, "Sock Day", 2, [whole]), "dailyEventRewardCollect zindleEarn"),
            (() => report.LogAchiementCompleted("Sleeper", 5), "achievementCompleted"), (() => report.LogSquadSocialPurchase(whole), "squadSocialPurchase"),
            (report.LogUnlockedMiniEvent, "unlockedMiniEvent"), (report.LogStartupPackShown, "startupPackShown"), (report.LogPushPopupShown, "pushPopupShown"),
            (() => report.LogNotificationServices("token"), "notificationServices"), (() => report.LogNotificationOpened(null, true), "notificationOpened"),
            (report.LogTermsOfServiceAccepted, "termsOfServiceAccepted"), (report.LogPrivacy, "privacyTapped"),
            (report.LogEULACompliance, "eulaCompliance"), (report.LogTermsOfService, "termsOfService"), (report.LogDailyLoginCollect, "dailyLogin_collect"),
            (() => report.LogInGameMessageShown(1, "Socks"), "inGameMsgShown"), (() => report.LogGachaSpin(kind, null, 5, true), "gachaSpin"),
            (() => report.LogZindleHeal("Plip", 1, 1, Quality.Rare, 0, 5, 0), "zindleHeal"),
            (() => report.LogZindleHealItem("Plip", 1, 1, Quality.Rare, 2, false, 7, "id"), "zindleHeal zindleHealItem"),
        ];
        // Each row holds a call and the names it must cause, in order and parted by spaces. One
        // call may cause two events: a won monster with exactly NumPuzzlePieces pieces gives
        // "pveResult zindleEarn", with one piece more "pveResult zindleCollectPiece".
        foreach (var (tell, events) in all)
        {
            // Without this the names of earlier rows would be counted with this one's.
            heard.Events.Clear();
            tell();
            Assert.Equal(events, string.Join(" ", heard.Names));
            // The 38 facts about the player travel beside the event's own properties, and their
            // number must be the same whatever is reported.
            Assert.All(heard.Events, static told => Assert.Equal(38, told.User.Count));
        }
    }

    [Fact]
    public void The_table_is_whole_and_what_a_report_says_itself_stays()
    {
        Begin();
        // Positions count from 0, so the last of 111 events is at 110. The order is checked along
        // with the number.
        Assert.Equal((111, "sessionStart", "dailyLogin_collect"), (AnalyticsManager.EVENTS.Count, AnalyticsManager.EVENTS.GetAt(0).Key, AnalyticsManager.EVENTS.GetAt(110).Key));
        // The end of a range is left out: 31..34 takes the three names at 31, 32 and 33.
        Assert.Equal("countOfBuildings userLang attrAdGroup", string.Join(" ", AnalyticsManager.EVENTS["pveStart"].Parameters[31..34]));
        Assert.Equal("gemBalance userLang oilBalance", string.Join(" ", AnalyticsManager.EVENTS["gachaSpin"].Parameters[10..13]));
        // One entry for each case: a fact about the player that the report sets itself, a property
        // of its own, a fact left null, and an empty name.
        var mine = new Dictionary<string, object?> { ["userLevel"] = 99, ["wave"] = 3, ["gemBalance"] = null, [""] = 1 };
        MessageBroker.Publish("//pve/start", mine);
        var told = heard.Events.Single();
        // The report's own level 99 wins over the player's, the null is filled with the player's
        // gems, and the empty name is dropped, which leaves wave as the only property. The
        // caller's dictionary still has its 4 entries, so it was not changed on the way.
        Assert.Equal((99, TQWhiteboard.localUser!.Gems, 3, 1, 4), (told.User["userLevel"], told.User["gemBalance"], told.Properties["wave"], told.Properties.Count, mine.Count));
    }

    [Fact]
    public void Only_what_the_settings_hold_back_stays_silent()
    {
        Directory.CreateDirectory(Folders.Persistent);
        // The provider is listed twice, in different case, and only the first entry excludes
        // pveStart. The event must stay silent all the same, so the second entry does not lift
        // what the first holds back.
        File.WriteAllText(Path.Combine(Folders.Persistent, "analytics"), """{ "analytics": [{ "prov": "Amplitude", "isact": true, "excl": ["pveStart"] }, { "prov": "amplitude", "isact": true }] }""");
        // Forgets settings read earlier, so that the file just written counts. This has to happen
        // before Begin starts the reports.
        AnalyticsSettingsManager.Instance.Clear();
        var report = Begin();
        report.LogPveStart(1, null, 0);
        report.LogPveResume(1, 1, 0);
        Assert.Equal(["pveResume"], heard.Names);
    }

    [Fact]
    public void The_publisher_hears_what_was_spent_and_what_is_left()
    {
        Begin();
        var (tell, zindle, wallet) = (TQSolvaneManager.instance!, TQMonsterManager.instance!.userTeam[0]!, TQResourceManager.resources);
        tell.RecordIAPPurchase(new() { PackageName = "cup", PackagePrice = 19.99, DiamondsGained = 550 });
        // The price is told in hundredths and cut, not rounded: 19.99 times 100 is a hair below
        // 1999 as a double, which gives 1998.
        Assert.Equal(("purchaseIap", 1998), (Last.Kind, Last.About[1]));
        // The balance is the wallet as it stands, without adding the 550: a purchase is reported
        // when the gems are already there.
        Assert.Equal(new Event.Transaction("PremiumCurrency", "Gems", 550, wallet[ResourceType.Gems]), Last.Transactions.Single());

        (wallet[ResourceType.Cash], TQResourceManager.maxes[ResourceType.Cash]) = (9_800, 10_000);
        tell.RecordPvEResult("Socks", true, 500, 0, null); // before it is in the purse
        // Here the gain is added first: 9,800 and 500 would be 10,300, but the balance stops at
        // the maximum of 10,000 set above.
        Assert.Equal(new Event.Transaction("Currency", "Cash", 500, 10_000), Last.Transactions.Single());

        tell.RecordHealZindleSpeedUp(zindle, 90.9f, 0, null, 7);
        // The seconds lose their fraction, so 90.9 becomes 90.
        Assert.Equal($"action speed_up target {zindle.monster.DisplayName} time_left 0 time_reduced 90", Told);
        // The price is not yet taken from the wallet when this is reported, so the balance told is
        // 7 less than what it holds.
        Assert.Equal(new Event.Transaction("Currency", "Gems", -7, wallet[ResourceType.Gems] - 7), Last.Transactions.Single());

        var drink = TQDataManager.instance.GetList<ItemProto>().First(static item => item.ItemType == ItemType.ItemOil);
        tell.RecordOilBoost(drink);
        Assert.Equal(("purchase", "OilBoost"), (Last.Kind, Last.About[0]));
        // The oil gained is the second transaction, and its balance already includes the drink's
        // amount although the wallet does not.
        Assert.Equal(new Event.Transaction("Currency", "Oil", drink.Amount, wallet[ResourceType.Oil] + drink.Amount), Last.Transactions[1]);
        tell.RecordHelpReceived("research", "Socks", 60, 30, 2);
        Assert.Equal("action speed_up squad_help 2 target Socks time_left 60 time_reduced 30", Told);
        tell.RecordDeleteSquad("Socks", 3);
        Assert.Equal("name Socks number_of_members 3", Told);

        tell.RecordBuildingTimerStart(TQDataManager.instance.GetList<TQFullBuildingProto>()[0], 60, -1);
        // A time of -1 leaves the parameter out altogether.
        Assert.DoesNotContain("time_to_start", Told);
        tell.RecordLeaderboardView(3, 3_000_000_000);
        // The strength is told in 32 bits and wraps round: 3,000,000,000 less 4,294,967,296 is
        // -1,294,967,296.
        Assert.Equal("rank 3 strength -1294967296", Told);

        var before = heard.Published.Count;
        tell.RecordMiniJobRefresh(0, 0);
        // A refresh with nothing but zeros publishes no event.
        Assert.Equal(before, heard.Published.Count);
        tell.RecordEnhanceFinish(zindle, 2);
        // Finishing an enhancement publishes two events, of which the progression comes last.
        Assert.Equal((before + 2, "progression"), (heard.Published.Count, Last.Kind));
    }

    Event Last => heard.Published[^1];

    /// <summary>
    /// Keys and values are joined in the order they were added, so a test that compares this text
    /// checks the order too.
    /// </summary>
    string Told => string.Join(" ", Last.Parameters.Select(static told => $"{told.Key} {told.Value}"));
}
