using Engine;

namespace Brindlecove;

[Pending("the game's own statistics")]
public sealed class TQAnalyticsManager : Component
{
    public static TQAnalyticsManager? instance;

    /// <summary>Where the player was led into the store: "shop" or "popup".</summary>
    public string inAppLocation = "";

    public void LogUserCreated() { }
    public void LogNewUserCreate() { }
    public void LogDownload(bool isStart) { }
    public void LogGachaPurchased(int gems, int tokens, bool isBasic, bool isHighRoller, IReadOnlyList<Com.Sorvik.Proto.RewardProto> rewards, bool isFree, bool isDaily) { }
    public void LogStartupPackShown() { }
    public void LogGemToTokensTransaction(int gems, int credits) { }
    public void LogPlaceBuilding(string name, int level, int cash, int oil, int gems) { }
    public void LogUpgradeBuilding(string name, int level, int cash, int oil, int gems, int seconds) { }
    public void LogBusyBuilderAlertShown() { }
    public void LogRemoveObstacle() { }
    public void LogMiniJobStart(int miniJobId, int seconds, IEnumerable<PZMonster> team) { }
    public void LogMiniJobCollect(Com.Sorvik.Proto.MiniJobProto job, int gems) { }
    public void LogResearchTransaction(string name, int cash, int oil, int gems) { }
    public void LogQueueItemTransaction(string name, int cash, int oil, int gems) { }
    public void LogSecretGiftCollect(string name) { }
    public void LogItemConsumed(string name, int gems, bool isPotion) { }
    public void LogResidenceCompletion(int structId) { }
    public void logSpeedUpTransaction(string itemName, int gems) { }
    public void LogAddZindleToTeam(string name, int level, int evolutionLevel, Com.Sorvik.Proto.Quality quality) { }
    public void LogZindleSell(string name, int level, int evolutionLevel, Com.Sorvik.Proto.Quality quality, int cash) { }
    public void LogZindleFuseStart(string name, int level, int evolutionLevel, Com.Sorvik.Proto.Quality quality, int seconds, IReadOnlyList<PZMonster> feeders, int gems, int oil) { }
    public void LogZindleFuseEnd(string name, int level, int evolutionLevel, Com.Sorvik.Proto.Quality quality, IReadOnlyList<PZMonster> feeders) { }
    public void LogZindleEvoStart(string name, int level, int evolutionLevel, Com.Sorvik.Proto.Quality quality, int gems, int oil) { }
    public void LogZindleEvoEnd(string name, int level, int evolutionLevel, Com.Sorvik.Proto.Quality quality) { }
    public void LogZindleHealStart(string name, int level, int evolutionLevel, Com.Sorvik.Proto.Quality quality, float seconds) { }
    public void LogZindleHealCancel(string name, int level, int evolutionLevel, Com.Sorvik.Proto.Quality quality, float seconds) { }
    public void LogCollectResource(string buildingName, int cash, int oil, int gems) { }

    public void LogRequestHelpBuild(int staticDataId) { }
    public void LogViralSend() { }
    public void LogViralResponse() { }
    public void LogSquadCreated(string name) { }
    public void LogSquadJoined(string name) { }
    public void LogRequestZindle() { }

    public void LogTutorialStep(int step, bool skipped) { }
    public void LogTutorialSubStep(int step, int subStep, bool skipped, string name) { }
    public void LogTutorialSkipClicked() { }
    public void LogAdditionalTutorialComplete(string name) { }

    public void LogFindMatch(string status) { }
    public void LogPvpStart(IReadOnlyList<PZMonster> enemies) { }
    public void LogPvpResult(int beaten, string outcome, IReadOnlyList<PZMonster> enemies) { }
    public void LogPveStart(int mapElement, IReadOnlyList<PZMonster> enemies, int kindOfTask) { }
    public void LogPveResume(int mapElement, int enemiesLeft, int kindOfTask) { }
    public void LogPveResult(int mapElement, int beaten, int kindOfTask, int defeats, string outcome, IReadOnlyDictionary<PZMonster, int> drops) { }
    public void LogRetryTransaction(bool isRevive, int gems) { }

    public void LogChatSend(string chat) { }
    public void LogOpenChat() { }
    public void LogSquadSocialPurchase(Com.Sorvik.Proto.RewardProto gift) { }

    public void LogAchiementCompleted(string name, int gems) { }
    public void LogDailyRewardCollect(int day) { }

    /// <summary>It was reported that events have begun for the player.</summary>
    public bool isEventUnlocked;

    public void LogUnlockedMiniEvent() { }
    public void LogDailyEventRewardCollect(int miniEventId, string name, int tier, IReadOnlyList<Com.Sorvik.Proto.RewardProto> prizes) { }

    protected override void OnCreate() => instance = this;
}
