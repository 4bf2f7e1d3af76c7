/*
 * Builds the events for battles, campaign progress and tutorials. Each method hands Record a
 * function that starts an event on solvane, adds parameters and transactions to it and returns it.
 * WithTeam, WithHealth and WithEarnings wrap an event to add the details that several of them
 * share. Transactions carry a change and the balance after it, so it matters whether a method is
 * called before or after the purse changes; isIn tells that for loot.
 */
using Com.Sorvik.Proto;

namespace Brindlecove;

// Battles, and how far the player has come.
public sealed partial class TQSolvaneManager
{
    /// <summary>
    /// The rank reported for a player whose league is not known.
    /// </summary>
    const int FirstRank = 100;

    public void RecordPvEStartEvent(string missionName) => Record(() => WithTeam(solvane.missionStart(missionName).addParameter("type", "Singleplayer")));

    /// <param name="isIn">The player has all of it already, and it is counted there.</param>
    public void RecordPvEResult(string missionName, bool didWin, int cash, int oil, IReadOnlyList<MonsterProto>? monsters, bool isIn = false) => Record(() =>
    {
        // WithHealth wraps the event first, then WithEarnings adds the loot; isIn is passed on for
        // the balance.
        var report = WithEarnings(WithHealth(solvane.missionEnd(missionName).addParameter("results", Result(didWin))), cash, oil, isIn);
        // Zindles of the same name become one transaction with their count. If 3 are owned and 2
        // are won, the balance is 3 + 2 = 5; with isIn the 2 are in Owned already and must not be
        // added again.
        foreach (var kind in (monsters ?? []).GroupBy(static zindle => zindle.DisplayName))
            report.addTransaction("Zindle", kind.Key, kind.Count(), Owned(kind.First().MonsterId) + (isIn ? 0 : kind.Count()));
        return report;
    });

    /// <summary>
    /// A revive follows a lost fight, hence the fixed failure. The balance is the purse as it
    /// stands, with the cost not taken off here, so it is right only once the gems are paid.
    /// </summary>
    public void RecordPvERevive(string missionName, int survivingEnemies, int retryCount, int retryCost) => Record(() => solvane.newEvent("missionUpdate", missionName)
        .addParameter("results", Result(false)).addParameter("surviving_enemies", survivingEnemies).addParameter("retry", retryCount)
        .addTransaction(PremiumCurrency, "Gems", -retryCost, Wallet(ResourceType.Gems)));

    public void RecordCampaignProgression(int mission) => Record(() => solvane.campaignProgression("singlePlayerCampaign", mission));

    public void RecordPvPStart(string match, PvpProto loadedPvP) => Record(() =>
    {
        var (leagues, mine) = (TQDataManager.instance.GetAll<PvpLeagueProto>(), TQWhiteboard.localUser?.PvpLeagueInfo);
        // A player without league data is looked up under 0. That has to find nothing, because the
        // rank below reads mine whenever a league was found.
        var known = leagues.GetValueOrDefault(mine?.LeagueId ?? 0);
        // Without a known league the first one in the list is reported, together with FirstRank.
        var report = WithTeam(solvane.missionStart(match).addParameter("type", "Multiplayer")
            .addParameter("league", (known ?? leagues.Values.FirstOrDefault())?.LeagueName ?? "")
            .addParameter("rank", known is null ? FirstRank : mine!.Rank)
            .addParameter("opponent_user_id", loadedPvP.Defender.UserUuid)
            .addParameter("opponent_user_strength", Low(loadedPvP.Defender.TotalStrength))
            .addParameter("opponent_rank", loadedPvP.PvpLeagueStats?.Rank ?? 0));
        // Slots count from 1 and keep their place: if the second defender has no Zindle, slots 1
        // and 3 are sent. An unknown kind is sent with an empty name.
        foreach (var (i, defender) in loadedPvP.DefenderMonsters.Take(3).Index())
            if (defender.DefenderMonster is { } zindle)
                report.addParameter($"opponent_slot_{i + 1}", TQDataManager.instance.Get<MonsterProto>(zindle.MonsterId)?.DisplayName ?? "")
                    .addParameter($"opponent_slot_{i + 1}_level", zindle.MonsterLvl);
        return report;
    });

    /// <param name="isIn">The loot is in the purse already.</param>
    public void SendPvPEnd(string match, bool didWin, EndPvpBattleResponseProto endResult, int cashReward, int oilReward, bool isIn = false) => Record(() =>
        WithEarnings(WithHealth(solvane.missionEnd(match).addParameter("results", Result(didWin)))
            .addParameter("league", TQDataManager.instance.Get<PvpLeagueProto>(endResult.StatsAfter?.LeagueId ?? 0)?.LeagueName ?? "")
            .addParameter("rank", endResult.StatsAfter?.Rank ?? 0), cashReward, oilReward, isIn));

    public void RecordBattleItemUsage(UserBattleItem userBattleItem, bool usedGems) => Record(() =>
    {
        // The item must have its static data; both the name and the price come from there.
        var item = userBattleItem.staticBattleItem!;
        var report = solvane.newEvent("BattleItemUsed", item.Name);
        // Here the cost is taken off the balance, so call it before the purse is charged: 50 gems
        // and a price of 10 give -10 and 40. An item from the stock has no transaction.
        return usedGems ? report.addTransaction(PremiumCurrency, "Gems", -item.InBattleGemCost, Wallet(ResourceType.Gems) - item.InBattleGemCost) : report;
    });

    public void RecordFTUEStepCompleteEvent(string step) => Record(() => solvane.ftueStep(step));
    public void RecordTutorialComplete(string tutorialName) => Record(() => solvane.tutorialComplete(tutorialName));

    static string Result(bool didWin) => didWin ? "Success" : "Failure";
}
