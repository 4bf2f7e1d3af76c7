using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

[Pending("the publisher's statistics")]
public sealed class TQSolvaneManager : Component
{
    public static TQSolvaneManager? instance;

    public void RecordUserLoggedIn(string userUuid, string facebookId) { }
    public void SendGameCloseSuspendEvent() { }
    public void SendGameStartResumeEvent() { }
    public void RecordVillageViewShown() { }
    public void RecordHelpView() { }
    public void RecordBuyBuilding(TQFullBuildingProto level) { }
    public void RecordUpgradeBuilding(TQFullBuildingProto level) { }
    public void RecordBuildingTimerStart(TQFullBuildingProto level, long timeLeft, long timeToStart) { }
    public void RecordBuildingTimerEnd(TQFullBuildingProto level) { }
    public void RecordResearchStart(string name, int seconds) { }
    public void RecordResearchEnd(string name) { }
    public void RecordBattleItemStart(string name, int seconds, int secondsUntilStart) { }
    public void RecordBattleItemUsage(string name, bool usedGems) { }
    public void RecordSecretGiftCollection(string name, int held) { }
    public void RecordBattleItemEnd(string name) { }
    public void RecordMiniJobStart(string name, int seconds) { }
    public void RecordMiniJobFinish(string name) { }
    public void RecordMiniJobCollected(string name) { }
    public void RecordMiniJobRefresh(int itemId, int gems) { }
    public void RecordEnhanceStart(PZMonster zindle, IReadOnlyList<PZMonster> feeders, int seconds) { }
    public void RecordEnhanceFinish(PZMonster zindle, int levels) { }
    public void RecordEnhanceCollect(PZMonster zindle) { }
    public void RecordHealZindleStart(PZMonster zindle, float seconds, long timeToStart) { }
    public void RecordBuildingTimerSpeedup(TQFullBuildingProto level, long secondsSaved, long secondsLeft, ItemProto? item, int gems) { }
    public void RecordHealZindleSpeedUp(PZMonster zindle, float secondsSaved, float secondsLeft, ItemProto? item, int gems) { }
    public void RecordMiniJobSpeedup(string name, long secondsSaved, long secondsLeft, ItemProto? item, int gems) { }
    public void RecordEnhanceSpeedup(PZMonster zindle, long secondsSaved, long secondsLeft, ItemProto? item, int gems) { }
    public void RecordResearchSpeedup(string name, long secondsSaved, long secondsLeft, ItemProto? item, int gems) { }
    public void RecordBattleItemSpeedup(string name, long secondsSaved, long secondsLeft, ItemProto? item, int gems) { }
    public void RecordIAPPurchase(InAppPurchaseResponseProto reply) { }
    public void RecordBasicGrabView() { }
    public void RecordUltimateGrabView() { }
    public void RecordCollectTutorialBasicGrab(MonsterProto zindle) { }
    public void RecordDailyFreeSpin(MonsterProto? zindle, ItemProto? item) { }
    public void RecordBasicGrab(MonsterProto? zindle, ItemProto? item, int tokens) { }
    public void RecordUltimateGrab(MonsterProto zindle, int tokens) { }
    public void RecordHighRoller(IReadOnlyList<MonsterProto> zindles, int tokens) { }
    public void RecordLeaderboardView(int rank, long strength) { }
    public void RecordPvEStartEvent(string name) { }
    public void RecordCashCollected(int amount) { }
    public void RecordOilCollected(int amount) { }
    public void RecordRequestZindle(string clanName) { }

    public void RecordZindleDonated(string userUuid, string clanName, string zindle, int level) { }
    public void RecordHelpRequest(string clanName, string timerType, string target, int helpNeeded) { }
    public void RecordCreateClan(int cost, string name, string tag, string badge, string description, int isPublic) { }
    public void RecordSquadJoin(string name) { }
    public void RecordSquadJoin(string name, int members) { }
    public void RecordSquadLeave(string name) { }
    public void RecordSquadRequestAccept(string clanName, string userUuid) { }
    public void RecordSquadRequestReject(string clanName, string userUuid) { }
    public void RecordPromoteJunior(string clanName, string userUuid) { }
    public void RecordPromoteCaptain(string clanName, string userUuid) { }
    public void RecordDemoteToMember(string clanName, string userUuid) { }
    public void RecordDemoteToCaptain(string clanName, string userUuid) { }

    public void RecordFTUEStepCompleteEvent(string step) { }
    public void RecordTutorialComplete(string name) { }
    public void RecordSkipClick() { }
    public void RecordSkipConfirm() { }

    public void RecordPvPStart(string match, PvpProto defender) { }
    public void SendPvPEnd(string match, bool won, EndPvpBattleResponseProto reply, int cash, int oil) { }
    public void RecordPvEResult(string mission, bool won, int cash, int oil, IReadOnlyList<MonsterProto>? pieces) { }
    public void RecordCampaignProgression(int mapElement) { }
    public void RecordPvERevive(string mission, int enemiesLeft, int defeats, int gems) { }

    public void RecordGlobalChatView() { }
    public void RecordClanMessagesView() { }
    public void RecordPrivateChatOpened() { }
    public void RecordPrivateChatMessageOpened(string userUuid) { }
    public void RecordPrivateChatMessageSend(string userUuid) { }
    public void RecordGlobalChatMessageSend() { }
    public void RecordDefensiveLogView() { }
    public void RecordOffensiveLogView() { }

    public void RecordAchievementsView() { }
    public void RecordAchievementRewardCollected(int gems, string name, int rank) { }
    public void RecordDailyRewardCollected(UserRewardProto rewards) { }

    public void RecordEventStart(string name, int timeLeft) { }
    public void RecordEventEnd(string name) { }
    public void RecordEventRewardCollected(UserRewardProto rewards, string name, int tier) { }
    public void RecordSquadWarView(string title) { }
    public void RecordSquadWarLeaderboardViewScreenView(string title, int rank, long score, long timeLeft) { }

    protected override void OnCreate() => instance = this;
}
