/*
 * Turns purchases, grabs, gifts, collected resources and building work into analytics events, most
 * with what was gained or spent and the balance afterwards. Each public method hands Record a
 * delegate that builds one event; RecordBuyBuilding does so twice. WithPrize, WithZindles and
 * AddBought change the event they are given, and some callers ignore what they return, so the
 * change must stay in place. Balances are read when the event is built, so it matters whether the
 * game has booked the gain or cost before the call.
 */
using System.Globalization;
using BKWAnalytics;
using Com.Sorvik.Proto;
using RewardType = Com.Sorvik.Proto.RewardProto.Types.RewardType;

namespace Brindlecove;

// What the player buys, wins and collects.
public sealed partial class TQSolvaneManager
{
    /// <summary>
    /// AddBought compares item ids with this one and reports a match as a Builder, not as a boost.
    /// </summary>
    const int BuilderItem = 10000;

    public void RecordIAPPurchase(InAppPurchaseResponseProto response) => Record(() =>
    {
        var report = solvane.purchaseIap(response.PackageName, (int)(response.PackagePrice * 100));
        // Without a sales package the gems gained are all there is to add, and with none gained
        // the bare purchase goes out. With a package DiamondsGained is not read: gems come from
        // the package's own rewards.
        if (response.PurchasedSalesPackage is not { } package)
            return response.DiamondsGained > 0 ? report.addTransaction(PremiumCurrency, "Gems", response.DiamondsGained, Wallet(ResourceType.Gems)) : report;
        // Zindles are taken from the rewards of the response, because AddBought has no case for
        // them.
        WithZindles(report, response.Rewards);
        foreach (var shown in package.Sdip)
            if (shown.Reward is { } reward) AddBought(report, reward);
        return report;
    });

    public void RecordEventRewardCollected(UserRewardProto rewards, string eventName, int tier) =>
        Record(() => WithRewards(solvane.collectEarnings("event").addParameter("event", eventName).addParameter("tier", tier), rewards));

    /// <summary>
    /// The day goes out as text with its time at 00:00:00, and the invariant culture keeps that
    /// form whatever the language of the device.
    /// </summary>
    public void RecordDailyRewardCollected(UserRewardProto rewards) => Record(() =>
        WithRewards(solvane.collectEarnings("dailyLoginReward").addParameter("date", TQUtil.currentDateTime.Date.ToString("G", CultureInfo.InvariantCulture)), rewards));

    public void RecordAchievementRewardCollected(int gemReward, string achvName, int rank) => Record(() => solvane.collectEarnings("achievement")
        .addParameter("Achievement", achvName).addParameter("rank", rank).addTransaction(PremiumCurrency, "Gems", gemReward, Wallet(ResourceType.Gems)));

    /// <summary>
    /// The amount is not added to Wallet, so the cash must be in the purse before the call.
    /// </summary>
    public void RecordCashCollected(int amount) => Record(() => solvane.collectEarnings("CashPrinter").addTransaction("Currency", "Cash", amount, Wallet(ResourceType.Cash)));
    public void RecordOilCollected(int amount) => Record(() => solvane.collectEarnings("OilDrill").addTransaction("Currency", "Oil", amount, Wallet(ResourceType.Oil)));

    public void RecordOilBoost(ItemProto item) => Record(() => WithBoost("OilBoost", item, "Oil", ResourceType.Oil));
    public void RecordCashBoost(ItemProto item) => Record(() => WithBoost("CurrencyBoost", item, "Cash", ResourceType.Cash));

    /// <param name="isIn">The Zindle lives with the player already, and is counted there.</param>
    public void RecordDailyFreeSpin(MonsterProto? monster, ItemProto? item, bool isIn = false) =>
        Record(() => WithPrize(solvane.purchase("basicGrab").addParameter("type", "DailyFreeSpin"), monster, item, newZindles: isIn ? 0 : 1));

    /// <param name="gachaCost">0 for one that a ticket paid.</param>
    /// <param name="isIn">The player has the prize already, and it is counted there.</param>
    public void RecordBasicGrab(MonsterProto? monster, ItemProto? item, int gachaCost, bool isIn = false) => Record(() =>
    {
        // The same correction serves Zindle and item: with 2 owned, a prize not yet in gives a
        // total of 3, one already in gives 2.
        var (report, more) = (solvane.purchase("basicGrab"), isIn ? 0 : 1);
        return WithPrize(gachaCost != 0 ? WithTokens(report, gachaCost) : report.addTransaction(Boost, "basicGrab", -1, 0), monster, item, more, more);
    });

    /// <param name="isIn">The Zindle lives with the player already, and is counted there.</param>
    public void RecordCollectTutorialBasicGrab(MonsterProto monster, bool isIn = false) =>
        Record(() => WithPrize(solvane.collectEarnings("basicGrab").addParameter("type", "FTUE reward"), monster, null, newZindles: isIn ? 0 : 1));

    public void RecordUltimateGrab(MonsterProto monster, int gachaCost) =>
        Record(() => WithPrize(WithTokens(solvane.purchase("ultimateGrab"), gachaCost), monster, null));

    public void RecordHighRoller(IReadOnlyList<MonsterProto> monsters, int gachaCost) => Record(() =>
    {
        // The tokens are charged once for the whole spin, while each Zindle gets its own
        // transaction below.
        var report = WithTokens(solvane.purchase("ultimateGrab").addParameter("type", "HighRoller"), gachaCost);
        foreach (var monster in monsters) WithPrize(report, monster, null);
        return report;
    });

    public void RecordSecretGiftCollection(ItemProto item) =>
        Record(() => solvane.collectEarnings("secretGift").addTransaction(Boost, item.Name, 1, Held(item.ItemId)));

    public void RecordSquadGiftCollection(UserGiftProto userGift) =>
        Record(() => solvane.collectEarnings("squadGift").addTransaction(Boost, NameOfItem(userGift.Reward?.StaticDataId ?? 0), 1, 1));

    public void RecordOfferWallClick(string placement) => Record(() => solvane.newEvent("Advertisement", "presented")
        .addParameter("ad_type", "offerwall").addParameter("ad_network", "Tapjoy").addParameter("_placement", placement));

    public void RecordAdvertisementReward(int gemReward, string placement) => Record(() => solvane.advertisementReward("offerwall", placement)
        .addParameter("ad_type", "offerwall").addParameter("ad_network", "Tapjoy").addTransaction(PremiumCurrency, "Gems", gemReward, Wallet(ResourceType.Gems)));

    public void RecordBuyBuilding(TQFullBuildingProto proto)
    {
        Record(() => WithCost(solvane.progression("buildingLevel", proto.structInfo.Name, 1, proto.maxLevel.structInfo.Level, 1).addTransaction("Building", proto.structInfo.Name, 1,
            TQBuildingManager.currTownHall is { } hall ? TQWhiteboard.calculateMaxQuantityOfStructId(proto.structId, hall) : 0), proto.structInfo));
        // Counts the buildings that the manager holds at this moment, or 0 while there is no
        // manager.
        Record(() => solvane.campaignProgression("villageCampaign", TQBuildingManager.instance?.buildings.Count ?? 0));
    }

    /// <summary>
    /// Level and price are both read from proto.structInfo, so the proto handed in decides which
    /// level is reported as reached and paid.
    /// </summary>
    public void RecordUpgradeBuilding(TQFullBuildingProto proto) => Record(() =>
        WithCost(solvane.progression("buildingLevel", proto.structInfo.Name, proto.structInfo.Level, proto.maxLevel.structInfo.Level, 1), proto.structInfo));

    /// <summary>
    /// The item must be used up already, but its money not yet paid in: with 500 in the purse and
    /// an item worth 200, the event says 200 gained and 700 held.
    /// </summary>
    static Event WithBoost(string name, ItemProto item, string money, ResourceType resource) => solvane.purchase(name)
        .addTransaction(Boost, item.Name, -1, Held(item.ItemId)).addTransaction("Currency", money, item.Amount, Wallet(resource) + item.Amount);

    /// <summary>
    /// Only cash and oil are booked; for another resource the event comes back unchanged. The
    /// enum's name serves as the currency's name, so it has to match the "Cash" and "Oil" written
    /// elsewhere.
    /// </summary>
    static Event WithCost(Event report, StructureInfoProto level) => level.BuildResourceType is ResourceType.Cash or ResourceType.Oil
        ? report.addTransaction("Currency", $"{level.BuildResourceType}", -level.BuildCost, Wallet(level.BuildResourceType)) : report;

    /// <summary>
    /// Takes the cost as a positive number and negates it. Wallet is read as it stands, so the
    /// tokens must have been deducted before.
    /// </summary>
    static Event WithTokens(Event report, int spent) => report.addTransaction(PremiumCurrency, GrabToken, -spent, Wallet(ResourceType.GachaCredits));

    /// <summary>
    /// A null Zindle or item is skipped, so callers pass only what was won. The last two arguments
    /// make up for prizes that the managers do not count yet.
    /// </summary>
    static Event WithPrize(Event report, MonsterProto? monster, ItemProto? item, int newZindles = 0, int newItems = 0)
    {
        if (monster is not null) report.addTransaction("Zindle", monster.DisplayName, 1, Owned(monster.MonsterId) + newZindles);
        if (item is not null) report.addTransaction(Boost, item.Name, 1, Held(item.ItemId) + newItems);
        return report;
    }

    static void AddBought(Event report, RewardProto reward)
    {
        switch (reward.Typ)
        {
            // Must stand before the general item case, which would otherwise take the builder too.
            case RewardType.Item when reward.StaticDataId == BuilderItem:
                report.addTransaction("SupportZindle", "Builder", 1, 2);
                break;
            case RewardType.Item:
                // Bought items are not in the inventory yet, so the amount is added: 3 held and 5
                // bought gives 8.
                report.addTransaction(Boost, NameOfItem(reward.StaticDataId), reward.Amt, Held(reward.StaticDataId) + reward.Amt);
                break;
            case RewardType.Gems:
                // Unlike items, gems are in the wallet by now, and adding the amount would count
                // them twice.
                report.addTransaction(PremiumCurrency, "Gems", reward.Amt, Wallet(ResourceType.Gems));
                break;
            case RewardType.GachaCredits:
                report.addTransaction(PremiumCurrency, GrabToken, reward.Amt, Wallet(ResourceType.GachaCredits));
                break;
        }
    }
}
