/*
 * Spends the resident's money on the town: buildings, obstacles, research, battle items, the claw
 * and the store. Each method checks first whether the step is possible and affordable, and returns
 * quietly if not. Where the outcome comes later, it starts the request and lets the robot run the
 * game until the state or a callback shows the end. Build is the centre: it takes the plans in
 * their order, tries Place or Upgrade, and asks for new plans after each start.
 */
using Brindlecove.App;
using Brindlecove.Rules;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove.Bench;

// What is built, researched and made.
static partial class Resident
{
    /// <summary>What could be built or upgraded if there was money: room for what does not fit and the town hall first, then what costs least.</summary>
    public static List<(TQFullBuildingProto Level, TQBuilding? Building)> Plans()
    {
        var hall = TQBuildingManager.currTownHall!;
        // A building at its highest level has no successor; its empty Level is sorted out by the
        // pattern at the end.
        var upgrades = Town.buildings.Values.Where(static building => building.upgrade.isComplete && building.combinedProto!.moneyTree is null)
            .Select(static building => (Level: building.combinedProto!.successor, Building: (TQBuilding?)building));
        // First levels of which the town hall allows more than there are. They carry no building,
        // which tells Build to place them instead of upgrading.
        var news = TQDataManager.instance.GetAll<TQFullBuildingProto>().Values
            .Where(level => level is { moneyTree: null, structInfo.PredecessorStructId: 0 } && TQWhiteboard.calculateCurrentQuntityOfStructId(level.structId) < TQWhiteboard.calculateMaxQuantityOfStructId(level.structId, hall))
            .Select(static level => (Level: (TQFullBuildingProto?)level, Building: (TQBuilding?)null));
        // The weights shift the order but do not fix it. A needed storage for 5000 counts as 500,
        // an ordinary building for 700 as 700 and a town hall for 2000 as 800, so they come in
        // this order.
        return [.. upgrades.Concat(news).Where(static plan => plan.Level is { incompletePrereqList.Count: 0 }).Select(static plan => (plan.Level!, plan.Building))
            .OrderBy(static plan => plan.Item1.structInfo.BuildCost * (IsNeeded(plan.Item1) ? 0.1 : plan.Item1.townHall is null ? 1 : 0.4))];
    }

    /// <summary>
    /// A storage is needed once its resource is filled beyond four fifths: with a maximum of 1000,
    /// from 801 on.
    /// </summary>
    static bool IsNeeded(TQFullBuildingProto level) => level.storage is { ResourceType: var type } && Purse[type] > 0.8 * TQResourceManager.maxes[type];

    /// <summary>Sets the builders to work, as long as there are builders and money.</summary>
    public static void Build()
    {
        TakeFree();
        // Ends when no builder is left or when a whole pass over the plans has started nothing.
        for (var isBuilding = true; isBuilding && Town.isBuilderAvailable;)
        {
            isBuilding = false;
            foreach (var (level, building) in Plans())
            {
                var (type, price) = (level.structInfo.BuildResourceType, level.structInfo.BuildCost);
                // What the purse lacks may be unpacked, but only for a price that fits under the
                // maximum; a dearer plan is passed over.
                if (!Has(type, price) && !(price <= TQResourceManager.maxes[type] && Unpack(type, price))) continue;
                if (building is null ? Place(level) : Upgrade(building, price)) isBuilding = true;
                // The plans are out of date after a start, since money and levels have changed, so
                // the pass is broken off and they are made anew.
                if (isBuilding) break;
            }
            TakeFree();
        }
    }

    /// <summary>The last minutes of everything are free.</summary>
    public static void TakeFree()
    {
        // Copied into a list, because the game runs on during the wait inside the loop.
        foreach (var building in Town.buildings.Values.Where(static building => building.upgrade is { isComplete: false, isEnding: false, buildTimer.isFree: true }).ToList())
        {
            building.upgrade.FinishWithPremium(playAudio: false, null, withItems: false);
            Robot.Wait(() => building.upgrade.isComplete, "a building that is free");
            Done("free end");
        }
        Robot.Run(1);
    }

    static bool Place(TQFullBuildingProto level)
    {
        var building = Town.MakeHoverBuilding(level, centerCamera: true);
        if (!building.Fits)
        {
            building.Cancel();
            return false;
        }
        building.DoConfirm();
        Robot.Wait(() => !building.confirmationLoadLock.locked, "a purchase");
        Done("building");
        Town.FullDeselect();
        // True only while the building is still under way. One that is complete at once counts
        // like one that did not fit: Build goes on to the next plan.
        return !building.upgrade.isComplete;
    }

    static bool Upgrade(TQBuilding building, int price)
    {
        // The money is taken before the upgrade is asked for; if that fails, nothing is sent.
        if (!Wallet.Spend(building.combinedProto!.successor!.structInfo.BuildResourceType, price)) return false;
        bool? hasBegun = null;
        building.upgrade.StartUpgrade(price, 0, agreed => hasBegun = agreed);
        Robot.Wait(() => hasBegun is not null, "an upgrade");
        Done("upgrade");
        return hasBegun == true;
    }

    /// <summary>An obstacle costs little and leaves room.</summary>
    public static void Clear()
    {
        if (!Town.isBuilderAvailable || Town.obstacles.Find(static thing => thing.obstacle is { isRemoving: false, obstacle: var kind } && Has(kind.RemovalCostType, kind.Cost)) is not { } thing) return;
        thing.obstacle!.StartRemove();
        Done("obstacle");
    }

    public static void Research()
    {
        var manager = TQResearchManager.Instance!;
        if (manager.ActiveUserResearch is not null || TQBuildingManager.currResearchHouse is null) return;
        // Only the cheapest of the next steps is considered. If it cannot be paid, the resident
        // waits and does not try another.
        var next = TQDataManager.instance.GetAll<ResearchProto>().Values.Where(research => Researching.IsNext(TQWhiteboard.records, research)).MinBy(static research => research.CostAmt);
        if (next is null || !Has(next.CostType, next.CostAmt)) return;
        manager.BuyResearch(next);
        Robot.Wait(() => manager.ActiveUserResearch is not null, "research");
        Done("research");
    }

    public static void MakeItems()
    {
        var works = BattleItemsManager.instance!;
        if (works.currentBattleItemFactory is not { upgrade.isComplete: true }) return;
        // At most one of each kind per call, and only with four times its cost in the purse: an
        // item for 50 needs 200. The queue may be filled exactly to its limit.
        foreach (var item in TQDataManager.instance.GetAll<BattleItemProto>().Values.Where(item => works.IsBattleItemUnlocked(item.BattleItemId)))
            if (works.currentQueuePowerLimit + item.PowerAmount <= works.itemFactoryPowerLimit && Has(item.CreateResourceType, 4 * TQWhiteboard.calculateCostToCreateBattleItem(item)))
            {
                works.BuyBattleItem(item);
                works.sendBattleItemQueueMessage();
                Done("battle item");
            }
    }

    /// <summary>The free one of the day, and tickets.</summary>
    public static void Grab()
    {
        var screen = TQGachaScreen.Instance;
        for (var i = 0; i < 4; i++)
        {
            var packs = TQDataManager.instance.GetAll<BoosterPackProto>().Values.OrderBy(static pack => pack.BoosterPackId).ToList();
            // A free turn of a certain pack goes first, then a general free one, used on the pack
            // with the lowest number, then the first pack that the tokens pay for.
            var pack = packs.Find(static pack => TQWhiteboard.noOfFreeSpinsForBoosterPack(pack.BoosterPackId) > 0) ?? (TQGachaSpinner.hasFreeGachaSpin ? packs[0] : null)
                ?? packs.Find(static pack => Has(ResourceType.GachaCredits, pack.GachaCreditsPrice));
            if (pack is null) return;
            var isDone = false;
            // A named function, so that the very same handler can be taken off the event after the
            // turn; otherwise handlers would pile up over the rounds.
            void End() => isDone = true;
            TQActionManager.Gacha.OnPurchaseBoosterSucces += End;
            screen.Open(pack);
            Robot.Run(1);
            screen.Node.GetBelow<TQGachaSpinner>()!.SingleSpin();
            Robot.Wait(() => isDone, "the claw");
            TQActionManager.Gacha.OnPurchaseBoosterSucces -= End;
            Robot.Run(4);
            Done("grab");
            CloseAll();
            Robot.Run(1);
        }
    }

    /// <summary>Something from the store, for play money.</summary>
    public static void Shop()
    {
        var offer = TQWhiteboard.SalesPackageList.FirstOrDefault(static offer => TQIAPManager.GetProductById(offer.SalesProductId) is { } found && int.Parse(found.product.price) <= 5);
        if (offer is null) return;
        TQIAPManager.PurchaseProduct(offer.SalesProductId, offer.Uuid);
        Robot.Run(1);
        // Without the question there is no purchase to wait for.
        if (Robot.Sees("Buy")) Robot.Tap("Buy");
        else return;
        Robot.Wait(static () => !TQIAPManager.IsDoingInApp, "the store");
        Robot.Run(2);
        Done("store");
        CloseAll();
    }
}
