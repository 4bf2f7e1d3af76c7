/*
 * Turns purchases, spending and rewards into analytics. A typical method builds a parameter
 * dictionary, publishes it through MessageBroker, then hands it to Transact, which sends one
 * transaction with a list of what was spent and a list of what was received. Reports with nothing
 * to publish go straight to Transact. Transact reads the requestID back out of the dictionary, so
 * an event and its transaction can be matched. Paid, Thing, Gems, Entries and Received build the
 * two lists, and the bodies run inside Report.Safely.
 */
using System.Globalization;
using Com.Sorvik.Proto;
using Talcor;
using Talcor.Analytics;
using Talcor.Analytics.Providers;
using Messages = Talcor.Analytics.AnalyticsManager.EventSubscribeMessages;
using Parameters = System.Collections.Generic.Dictionary<string, object?>;
using RewardType = Com.Sorvik.Proto.RewardProto.Types.RewardType;

namespace Brindlecove;

// Reports of what the player has spent, and what for.
public sealed partial class TQAnalyticsManager
{
    /// <summary>
    /// These names do double duty: Money sends one as the currency's name and, in capitals, as its
    /// code, while Thing sends one in capitals as the type of an item.
    /// </summary>
    const string GemsCurrency = "gems", OilCurrency = "oil", CashCurrency = "cash", TokenCurrency = "tokens", BuildingCurrency = "buildings",
        ZindleCurrency = "zindles", SpeedUpCurrency = "speedups", ItemCurrency = "items";

    // The store

    void OnInAppVerificationSuccess(InAppPurchaseResponseProto reply)
    {
        // A product that the store list does not know is not reported at all. The empty error text
        // marks success, which lets LogInappPurchase go on to the transaction; a negative gem
        // count is raised to 0.
        if (TQIAPManager.GetProductById(reply.PackageName) is { product: var bought })
            LogInappPurchase(reply.PackagePrice, bought.price, bought.currencyCode, bought.productId, bought.productId, "", NewId, reply.PurchasedSalesPackage, Math.Max(reply.DiamondsGained, 0));
    }

    /// <summary>
    /// The status as text is never empty here in effect: it fills the error, so LogInappPurchase
    /// publishes the report and stops before the transaction. That is why no package and 0 gems can
    /// be passed.
    /// </summary>
    void OnInAppVerificationFail(InAppPurchaseResponseProto reply, IAPComboObject wanted) => LogInappPurchase(reply.PackagePrice, wanted.product.price,
        wanted.product.currencyCode, wanted.product.productId, wanted.product.productId, $"{reply.Status}", NewId, null, 0);

    /// <param name="currencyCost">What the store says that it costs.</param>
    /// <param name="error">Why it failed; then nothing was spent. Empty when it did not.</param>
    public void LogInappPurchase(double usdCost, string currencyCost, string currencyCode, string iapName, string productId, string error, string transactionId,
        SalesPackageProto? salesPackPurchased, int gemsGained) => Report.Safely(() =>
    {
        // The requestID is drawn here and is not the transactionId of the caller. Transact sends
        // both: the one from this report as the request, the other as the transaction's own id.
        var report = new Parameters
        {
            ["usdCost"] = Cents(usdCost),
            ["currencyCost"] = currencyCost,
            ["currency"] = currencyCode,
            ["iapSKU"] = productId,
            ["iapName"] = iapName,
            ["inAppError"] = error,
            ["requestID"] = NewId,
            ["transactionType"] = "PURCHASE",
            ["commandCenterLevel"] = CommandCenterLevel,
            ["inAppLocation"] = inAppLocation,
        };
        // Published before the error is looked at, so that failed purchases reach the subscribers
        // as well.
        MessageBroker.Publish(Messages.inAppPurchase, report);
        // A failed purchase moved no money and no goods, so it must not become a transaction.
        if (error.Length > 0) return;
        // The last argument, true, sets the store's currency apart from the game's own, for which
        // Money passes false. A package replaces the gems on the receiving side: when there is
        // one, gemsGained is not read.
        Transact("PURCHASE", report, [TransactionItem.GetTransactionCurrency(currencyCode, currencyCode, (int)(usdCost * 100), true)],
            salesPackPurchased is null ? [Gems(gemsGained)] : getItemForSalesPackage(salesPackPurchased), transactionId);
    });

    /// <summary>The same with a price in numbers.</summary>
    public void LogInappPurchase(double usdCost, double currencyCost, string currencyCode, string iapName, string productId, string error, string transactionId,
        SalesPackageProto? salesPackPurchased, int gemsGained) =>
        LogInappPurchase(usdCost, Cents(currencyCost), currencyCode, iapName, productId, error, transactionId, salesPackPurchased, gemsGained);

    /// <summary>
    /// Prices travel as whole hundredths in text: 2.5 becomes "250". The cast cuts off any further
    /// fraction, and the invariant culture keeps the text independent of the player's language
    /// settings.
    /// </summary>
    static string Cents(double price) => ((int)(price * 100)).ToString(CultureInfo.InvariantCulture);

    // The town

    public void LogPlaceBuilding(string name, int level, int cashSpent, int oilSpent, int gemSpent) => Report.Safely(() =>
    {
        // Kept in a variable because the event and the transaction must carry the same requestID.
        var report = With(Request(), ("transactionType", "PLACEBUILDING"), ("buildingName", name), ("buildingMaxLevel", level));
        MessageBroker.Publish(Messages.placeBuilding, report);
        Transact("PLACEBUILDING", report, Paid(gemSpent, cashSpent, oilSpent), [Thing(name, BuildingCurrency)]);
    });

    public void LogUpgradeBuilding(string name, int level, int cashSpent, int oilSpent, int gemSpent, int timeRem) => Report.Safely(() =>
    {
        var report = With(Request(), ("transactionType", "UPGRADEBUILDING"), ("buildingName", name), ("remainingTimegate", timeRem), ("buildingMaxLevel", level));
        MessageBroker.Publish(Messages.upgradeBuilding, report);
        // The second event gets a copy with its own requestID. Writing the new id into report
        // itself would also change the id that Transact reads below.
        MessageBroker.Publish(Messages.buildingUpdate, new(report) { ["requestID"] = NewId });
        Transact("UPGRADEBUILDING", report, Paid(gemSpent, cashSpent, oilSpent), [Thing(name, BuildingCurrency)]);
    });

    /// <summary>
    /// Paid serves the receiving side here. Without a report, Transact draws a request id of its
    /// own.
    /// </summary>
    public void LogCollectResource(string name, int cash, int oil, int gem) => Report.Safely(() => Transact("BUILDINGRESOURCECOLLECTED", null, null, Paid(gem, cash, oil)));

    public void LogResearchTransaction(string name, int cashSpent, int oilSpent, int gemSpent) =>
        Report.Safely(() => Transact("RESEARCH", null, Paid(gemSpent, cashSpent, oilSpent), null));

    /// <summary>
    /// Both sides come from Paid, so 10 gems for 3 tokens gives one entry spent and one received,
    /// and an amount of 0 leaves its side empty.
    /// </summary>
    public void LogGemToTokensTransaction(int gemSpent, int tokens) => Report.Safely(() => Transact("GEMTOTOKENS", null, Paid(gemSpent), Paid(tokens: tokens)));

    // Zindles

    public void LogZindleSell(string name, int level, int evo, Quality rarity, int sellAmt) => Report.Safely(() =>
    {
        var report = With(Request(), [.. Zindle(name, level, evo, rarity), ("transactionType", "ZINDLESELL")]);
        MessageBroker.Publish(Messages.zindleSell, report);
        Transact("ZINDLESELL", report, [TransactionItem.GetTransactionItem(name, ZindleCurrency, 1)], Paid(cash: sellAmt));
    });

    public void LogZindleHeal(string name, int level, int evo, Quality rarity, float timeRem, int gemSpent, int cashSpent) => Report.Safely(() =>
    {
        var report = With(Request(), Patient(name, level, evo, rarity, timeRem));
        MessageBroker.Publish(Messages.zindleHeal, report);
        // Hands the id on, so that the price can be matched with the report of who was healed. The
        // cast relies on Request having put a requestID in.
        LogZindleHealTransaction((string)report["requestID"]!, gemSpent, cashSpent);
    });

    /// <param name="requestId">Of the report that tells who was healed.</param>
    public void LogZindleHealTransaction(string requestId, int gemSpent, int cashSpent) =>
        Report.Safely(() => Transact("ZINDLEHEAL", new() { ["requestID"] = requestId }, Paid(gemSpent, cashSpent), null));

    public void LogZindleFuseStart(string name, int level, int evo, Quality rarity, int timeRem, IReadOnlyList<PZMonster>? feeders, int gemSpent, int oilSpent) => Report.Safely(() =>
    {
        // The event describes the first feeder only; the transaction below lists each of them. No
        // feeders, or null, passes null to Consumed.
        var report = With(Request(), [.. Zindle(name, level, evo, rarity), ("transactionType", "ZINDLEFUSESTART"), .. Consumed(feeders?.FirstOrDefault())]);
        MessageBroker.Publish(Messages.zindleFuseStart, report);
        // Two feeders and 50 oil without gems make three entries: the oil and one for each Zindle.
        Transact("ZINDLEFUSESTART", report, [.. Paid(gemSpent, oil: oilSpent), .. (feeders ?? []).Select(static fed => Thing(fed.monster.DisplayName, ZindleCurrency))], null);
    });

    public void LogZindleEvoStart(string name, int level, int evo, Quality rarity, PZMonster? feeder, PZMonster? catalyst, MonsterProto? resultMonster, int gemSpent, int oilSpent) => Report.Safely(() =>
    {
        var report = With(Request(), [.. Zindle(name, level, evo, rarity), ("transactionType", "ZINDLEEVOSTART"), .. Consumed(feeder)]);
        MessageBroker.Publish(Messages.zindleEvoStart, report);
        var spent = Paid(gemSpent, oil: oilSpent);
        // Paid returns a fresh list, so adding the catalyst to it touches nobody else's data.
        if (catalyst is not null) spent.Add(Thing(catalyst.monster.DisplayName, ZindleCurrency));
        // Without a known result the receiving side is empty, but what was spent is still told.
        Transact("ZINDLEEVOSTART", report, spent, resultMonster is null ? [] : [Thing(resultMonster.DisplayName, ZindleCurrency)]);
    });

    // Items

    public void logSpeedUpTransaction(string speedupType, int gemSpent) => Report.Safely(() =>
        Transact("SPEEDUPS", null, [.. speedupType.Length > 0 ? [Thing(speedupType, SpeedUpCurrency)] : Array.Empty<TransactionItem>(), .. Paid(gemSpent)], null));

    public void LogQueueItemTransaction(string name, int cashSpent, int oilSpent, int gemSpent) =>
        Report.Safely(() => Transact("ITEMQUEUED", null, Paid(gemSpent, cashSpent, oilSpent), [Thing(name, ItemCurrency)]));

    /// <summary>
    /// The mirror image of LogQueueItemTransaction: the item is given back, so it stands as spent,
    /// and the returned resources as received.
    /// </summary>
    public void LogRefundItemTransaction(string name, int cash, int oil, int gem) =>
        Report.Safely(() => Transact("ITEMREFUNDED", null, [Thing(name, ItemCurrency)], Paid(gem, cash, oil)));

    public void LogItemEarned(string name) => Report.Safely(() => Transact("ITEMEARNED", null, null, [Thing(name, ItemCurrency)]));

    public void LogItemConsumed(string name, int gemSpent, bool isHeal) => Report.Safely(() =>
    {
        // Drawn once, up front, because the heal report and the transaction share it.
        var requestId = NewId;
        // The heal is described only when a battle is running with an active Zindle; otherwise
        // just the transaction goes out.
        if (isHeal && PZCombatManager.instance is { activePlayer.monster: { monster: var kind } healed } battle)
        {
            // The task may be unknown or have no place on the map; then 0 is reported as its
            // element.
            var place = TQDataManager.instance.GetAll<TaskMapElementProto>().GetValueOrDefault(TQWhiteboard.currTaskId);
            LogZindleHealItem(kind.DisplayName, healed.level, kind.EvolutionLevel, kind.Quality, battle.defeatedEnemies.Count, battle.pvpMode, place?.MapElementId ?? 0, requestId);
        }
        // Either the item or the gems count as spent, never both: with gemSpent 0 an item from the
        // stock was used up, with 5 the entry is 5 gems and the item's name is left out.
        Transact("ITEMCONSUMED", new() { ["requestID"] = requestId }, [gemSpent < 1 ? Thing(name, ItemCurrency) : Gems(gemSpent)], null);
    });

    // Battles

    public void LogRetryTransaction(bool isPve, int gemSpent) => Report.Safely(() => Transact(isPve ? "RETRYPVE" : "RETRYPVP", null, Paid(gemSpent), null));

    // Rewards

    public void LogAchiementCompleted(string achievement, int gemsReward) => Report.Safely(() =>
    {
        var report = new Parameters
        {
            ["commandCenterLevel"] = CommandCenterLevel, ["achievementName"] = achievement, ["requestID"] = NewId, ["transactionType"] = "ACHIEVEMENTCOMPLETED",
        };
        MessageBroker.Publish(Messages.achievementCompleted, report);
        // Gems is called directly and not through Paid, so a reward of 0 still yields an entry.
        Transact("ACHIEVEMENTCOMPLETED", report, null, [Gems(gemsReward)]);
    });

    public void LogGachaPurchased(int gemSpent, int tokenSpent, bool isBasic, bool isHighRoller, IReadOnlyList<RewardProto> rewardRecvd, bool isFree, bool isDaily) => Report.Safely(() =>
    {
        // The flags add entries beside the price, to show what kind of spin it was. A free daily
        // basic spin has no money entries, just "Daily Spin" and "Basic Grab".
        var spent = Paid(gemSpent, tokens: tokenSpent);
        if (isHighRoller) spent.Add(Thing("High Roller", ItemCurrency));
        if (isDaily) spent.Add(Thing("Daily Spin", ItemCurrency));
        if (isFree) spent.Add(Thing(isBasic ? "Basic Grab" : "Ultimate Grab", ItemCurrency));
        // Received does more than list the rewards: it also reports each Zindle won, so it should
        // run once per spin.
        Transact(isBasic ? "BASICGRAB" : "ULTIMATEGRAB", null, spent, Received(rewardRecvd));
        // The spin event has room for one reward and describes the first. An empty list is told as
        // "item" with id 0.
        var first = rewardRecvd.FirstOrDefault();
        MessageBroker.Publish(Messages.gachaSpin, new()
        {
            ["requestID"] = NewId,
            ["gachaType"] = isBasic ? "basic" : "ultimate",
            ["rewardType"] = first?.Typ == RewardType.Monster ? "monster" : "item",
            ["rewardId"] = first?.StaticDataId ?? 0,
            ["gachaCost"] = tokenSpent,
            ["gemSpent"] = gemSpent,
            ["highRoller"] = isHighRoller,
        });
    });

    public void LogMiniJobCollect(MiniJobProto job, int gemsSpent) => Report.Safely(() =>
    {
        var report = With(Request(), ("transactionType", "MINIJOBCOLLECT"), ("miniJobId", job.MiniJobId));
        MessageBroker.Publish(Messages.miniJobCollect, report);
        // Unset reward slots are dropped here, since Received reads the type of each reward
        // without a null check.
        RewardProto[] rewards = [.. new[] { job.RewardOne, job.RewardTwo, job.RewardThree }.OfType<RewardProto>()];
        Transact("MINIJOBCOLLECT", report, [.. Paid(gemsSpent), .. rewards.SelectMany(Entries)],
            [.. Paid(cash: job.CashReward, oil: job.OilReward), .. Paid(job.GemReward), .. Received(rewards)]);
    });

    public void LogDailyEventRewardCollect(int eventId, string eventName, int tierReached, IEnumerable<RewardProto> rewards) => Report.Safely(() =>
    {
        var report = With(Request(), ("dailyEventID", eventId), ("dailyEventName", eventName), ("transactionType", "DAILYEVENTRESULT"), ("dailyEventResult", tierReached));
        MessageBroker.Publish(Messages.dailyEventRewardCollect, report);
        Transact("DAILYEVENTRESULT", report, null, Received(rewards));
    });

    public void LogSquadSocialPurchase(RewardProto reward) => Report.Safely(() =>
    {
        var report = With(Request(), ("transactionType", "SQUADSOCIALPURCHASE"));
        MessageBroker.Publish(Messages.squadSocialPurchase, report);
        // The gift is what is given, its content what is received. Entries is used instead of
        // Received, so a Zindle inside is not reported separately.
        Transact("SQUADSOCIALPURCHASE", report, [Thing("squadgift", ItemCurrency)], Entries(reward));
    });

    public void LogFreeGiftCollectTransaction(RewardProto reward) => Report.Safely(() => Transact("FREEGIFTCOLLECT", null, null, Entries(reward)));

    /// <summary>
    /// An empty id is replaced by a new one. A null report is fine and gets a new request id, but a
    /// report that is passed must contain the key "requestID", because the indexer throws when it
    /// is missing. Null lists are handed on as they are.
    /// </summary>
    static void Transact(string type, Parameters? report, IReadOnlyList<TransactionItem>? spent, IReadOnlyList<TransactionItem>? received, string id = "") =>
        AnalyticsManager.LogTransaction(type, id.Length > 0 ? id : NewId, report?["requestID"] as string ?? NewId, spent, received, new() { ["commandCenterLevel"] = CommandCenterLevel });

    static TransactionItem Gems(int amount) => Money(GemsCurrency, amount);

    /// <summary>
    /// Money("gems", 5) gives the name "gems", the code "GEMS" and the amount 5.
    /// </summary>
    static TransactionItem Money(string name, int amount) => TransactionItem.GetTransactionCurrency(name, name.ToUpperInvariant(), amount, false);

    static TransactionItem Thing(string name, string type, int amount = 1) => TransactionItem.GetTransactionItem(name, type.ToUpperInvariant(), amount);

    /// <summary>
    /// Amounts of 0 or less are left out, so callers can pass every price without checking. Paid(5,
    /// oil: 200) gives gems, then oil.
    /// </summary>
    static List<TransactionItem> Paid(int gem = 0, int cash = 0, int oil = 0, int tokens = 0) =>
    [
        .. new[] { (GemsCurrency, gem), (CashCurrency, cash), (OilCurrency, oil), (TokenCurrency, tokens) }
            .Where(static paid => paid.Item2 > 0).Select(static paid => Money(paid.Item1, paid.Item2)),
    ];

    /// <summary>
    /// Turns "no entry" into an empty array, so that the result can be spread into a list.
    /// </summary>
    static TransactionItem[] Entries(RewardProto? reward) => getItemForReward(reward) is { } entry ? [entry] : [];

    // A Zindle, or the piece of one that 0 stands for, is reported by itself, too.
    List<TransactionItem> Received(IEnumerable<RewardProto> rewards)
    {
        var entries = new List<TransactionItem>();
        foreach (var reward in rewards)
        {
            // A wrapped reward is opened one level to see whether a Zindle is inside; the content
            // may be missing.
            var inner = reward.Typ == RewardType.Reward ? reward.ActualReward : reward;
            // With Amt 2 a whole Zindle is reported, by its full number of pieces; with Amt 0 a
            // single piece. A kind that the static data lacks is skipped here but still gets its
            // entry below.
            if (inner?.Typ == RewardType.Monster && TQDataManager.instance.Get<MonsterProto>(inner.StaticDataId) is { } kind)
                LogWon(kind, 1, inner.Amt > 0 ? kind.NumPuzzlePieces : 1);
            // The outer reward is passed, as getItemForReward opens wrappers itself.
            entries.AddRange(Entries(reward));
        }
        return entries;
    }

    /// <summary>
    /// Rewards of a kind that getItemForReward does not translate drop out, so the list can be
    /// shorter than the package.
    /// </summary>
    public static List<TransactionItem> getItemForSalesPackage(SalesPackageProto package) =>
        [.. package.Sip.Select(static item => getItemForReward(item.Reward)).OfType<TransactionItem>()];

    /// <summary>
    /// Null and kinds not named here give null. Wrapped rewards are opened by recursion, to any
    /// depth. When the static data lacks the id, the entry remains with an empty name. Zindles are
    /// filed under the item type, like goods.
    /// </summary>
    public static TransactionItem? getItemForReward(RewardProto? reward) => reward?.Typ switch
    {
        RewardType.Item => Thing(TQDataManager.instance.Get<ItemProto>(reward.StaticDataId)?.Name ?? "", ItemCurrency, reward.Amt),
        RewardType.Gems => Gems(reward.Amt),
        RewardType.Cash => Money(CashCurrency, reward.Amt),
        RewardType.Oil => Money(OilCurrency, reward.Amt),
        RewardType.GachaCredits => Money(TokenCurrency, reward.Amt),
        RewardType.Monster => Thing(TQDataManager.instance.Get<MonsterProto>(reward.StaticDataId)?.DisplayName ?? "", ItemCurrency, reward.Amt),
        RewardType.Gift => Thing("squadgift", ItemCurrency, reward.Amt),
        RewardType.Reward => getItemForReward(reward.ActualReward),
        _ => null,
    };

    /// <summary>
    /// Items that hold a resource are told as that resource: an oil item with Amount 500 becomes
    /// 500 oil, without its own name. The kinds listed last keep their name, and the rest give
    /// null.
    /// </summary>
    public static TransactionItem? getItemForItem(ItemProto item) => item.ItemType switch
    {
        ItemType.ItemOil => Money(OilCurrency, item.Amount),
        ItemType.ItemCash => Money(CashCurrency, item.Amount),
        ItemType.ItemGachaCredit => Money(TokenCurrency, item.Amount),
        ItemType.SpeedUp or ItemType.Builder or ItemType.RefreshMiniJob or ItemType.GachaMultiSpin => Thing(item.Name, ItemCurrency, item.Amount),
        _ => null,
    };
}
