/*
 * Lets a player with neither Cash nor Oil ask for things that cost some, and fill the gap with one
 * item. The purchase should then start by itself, and the connection breaks on that very request.
 * Begin sets up the town and the monsters once, and the rows of purchases run through the same
 * game one after another. AskAndBreak empties the purse, asks, uses the item, reconnects and tells
 * what money is left. From that and HasBegun the test sees whether the purchase was paid for.
 */
using Brindlecove.App;
using Com.Sorvik.Proto;
using Engine;
using static Com.Sorvik.Proto.EventProtocolRequest;

namespace Brindlecove.Tests.Items;

/// <summary>A player without any money, but with piggy banks and barrels, with the real server.</summary>
public class ShortfallTests : TownGame
{
    /// <summary>
    /// Token is what one piggy bank holds in Cash, or one barrel in Oil.
    /// </summary>
    const int PiggyBank = 43, OilBarrel = 44, Token = 10_000, Gloves = 1271;

    /// <summary>What costs something, the request for it, how the player asks, and how to see that it has begun.</summary>
    static readonly (EventProtocolRequest Code, Action Ask, Func<bool> HasBegun)[] purchases =
    [
        (CPurchaseNormStructureEvent, BuyDrill, static () => Town.buildersAvailable < 2),
        (CBeginObstacleRemovalEvent, static () => Gnome.StartRemove(), static () => Gnome.isRemoving),
        (CPerformResearchEvent, static () => TQResearchManager.Instance!.BuyResearch(TQDataManager.instance.Get<ResearchProto>(Gloves)!), static () => TQResearchManager.Instance!.ActiveUserResearch is not null),
        (CCreateBattleItemEvent, static () => BattleItemsManager.instance!.BuyBattleItem(TQDataManager.instance.Get<BattleItemProto>(1)!), static () => BattleItemsManager.instance!.battleItemQueue.Count == 1),
        (CHealMonsterEvent, LayDown, static () => Zindle("ill").healingItem is { isAsking: false }),
        (CSubmitMonsterEnhancementEvent, Feed, static () => TQEnhancementManager.instance!.hasEnhancement),
        (CEvolveMonsterEvent, Evolve, static () => TQEvolutionManager.instance!.isEvolving),
    ];

    /// <summary>
    /// Found by the id that Begin gives it. Searched anew each time, since loading builds the town
    /// again.
    /// </summary>
    static TQObstacle Gnome => Town.obstacles.First(place => place.obstacle?.userObstacle?.UserObstacleUuid == "gnome").obstacle!;

    static PZMonster Zindle(string name) => TQMonsterManager.instance!.GetMonsterByMonsterUUID(name)!;

    [Fact]
    public void Whatever_lacks_money_begins_by_itself_once_items_have_brought_it_also_when_the_connection_breaks()
    {
        Begin();
        foreach (var purchase in purchases)
        {
            // The values are worked out from left to right, so HasBegun is read before the attempt
            // and shows that nothing was running yet. The money is read after it: a full 10,000
            // means the item has paid out and the lost purchase has taken nothing.
            Assert.Equal((purchase.Code, false, Token), (purchase.Code, purchase.HasBegun(), AskAndBreak(purchase, isLost: true)));
            var left = AskAndBreak(purchase, isLost: false);
            // The server has taken the purchase here, though its answer was lost. Something must
            // have been paid, so less than 10,000 is left, but more than nothing.
            Assert.True(purchase.HasBegun() && left is > 0 and < Token, $"{purchase.Code} has left {left}");
        }
    }

    /// <summary>Fills the gap with one item, loses the connection over the purchase, comes back, and tells how much money there is.</summary>
    int AskAndBreak((EventProtocolRequest Code, Action Ask, Func<bool> HasBegun) purchase, bool isLost)
    {
        // Also clears away what the attempt before has left. With both at zero, Cash and Oil
        // together are just what one item brings, less the price.
        TQResourceManager.instance!.TrySendUpdateUserCurrencySpend(Cash, Oil, 0, "test");
        Robot.Wait(() => (Cash, Oil) == (0, 0), "an empty purse");
        var tokens = Tokens();
        purchase.Ask();
        // Whether the price is in Cash or in Oil decides which item is offered, so either will do.
        Robot.Wait(() => Robot.Sees("Piggy Bank/Use") || Robot.Sees("Oil Barrel/Use"), $"the offer before {purchase.Code}");
        // Has to be set before the tap, because the purchase follows the item without another
        // click.
        Server.Faults.Disconnect(purchase.Code, isLost);
        Robot.Tap(Robot.Sees("Piggy Bank/Use") ? "Piggy Bank/Use" : "Oil Barrel/Use");
        Robot.Tap("Reconnect");
        AwaitLoading();
        // One item is gone whether or not the purchase got through, and never a second one for the
        // same gap.
        Assert.Equal((purchase.Code, tokens - 1), (purchase.Code, Tokens()));
        return Cash + Oil;
    }

    /// <summary>
    /// Counts both kinds together, as the caller does not know which of them was used.
    /// </summary>
    static int Tokens() => TQItemManager.instance!.GetUsableCount(PiggyBank) + TQItemManager.instance.GetUsableCount(OilBarrel);

    void Begin()
    {
        var me = TQWhiteboard.localMup!.UserUuid;
        Server.Do(turn =>
        {
            var (player, now) = (turn.PlayerOf(me), turn.Now);
            // Seven purchases with two attempts each need fourteen items at most, so twenty of
            // either kind are enough.
            foreach (var id in new[] { PiggyBank, OilBarrel }) player.Items.UserItems.Add(new UserItemProto { ItemId = id, Quantity = 20 });
            // Room for what they hold.
            foreach (var storage in player.Town.OwnerNormStructs.Where(building => building.StructId is 200 or 300)) storage.StructId += 5;
            player.Town.OwnerNormStructs.First(building => building.StructId == 825).StructId++;
            foreach (var (name, structId, x) in new[] { ("works", 1400, 1), ("tank", 1301, 3), ("chamber", 902, 7) })
                player.Town.OwnerNormStructs.Add(new FullUserStructureProto { UserStructUuid = name, UserUuid = me, StructId = structId, IsComplete = true, Coordinates = new() { X = x, Y = 11 }, PurchaseTime = now, LastRetrieved = now });
            (player.Town.Obstacles[0].UserObstacleUuid, player.Town.Obstacles[0].ObstacleId) = ("gnome", 10);
            var kind = turn.Content.Monsters[28];
            // "ill" has one point of health and can be healed, and "eaten" is fed to "fed". "one"
            // is at its highest level and, with "other" of the same kind and "professor" as the
            // catalyst, can evolve. Experience is reckoned from the level, so that the two agree.
            foreach (var (name, id, level) in new[] { ("ill", 3, 9), ("fed", 3, 5), ("eaten", 3, 60), ("one", 28, kind.MaxLevel), ("other", 28, 2), ("professor", kind.EvolutionCatalystMonsterId, 1) })
                player.Roster.UsersMonsters.Add(new FullUserMonsterProto { UserMonsterUuid = name, UserUuid = me, MonsterId = id, CurrentLvl = level, CurrentExp = Experience.For(turn.Content.Monsters[id], level), CurrentHealth = 1, IsComplete = true, NumPieces = 1 });
        }).Wait();
        Restart();
    }

    /// <summary>
    /// Buying a building takes a place as well as a price, so the request goes out only after
    /// Confirm.
    /// </summary>
    static void BuyDrill()
    {
        Robot.Tap("Build");
        Robot.Tap("Oil Drill/60");
        Robot.Tap("Confirm");
    }

    static void LayDown()
    {
        TQGoonScreen.Open(GoonScreenMode.HEAL);
        Robot.Run(0.5f);
        TQHealScreen.instance!.AddZindleToCurrentQueue(Zindle("ill"), null);
    }

    /// <summary>
    /// Follows the order of the screens: first the monster that is to grow, then the one it eats.
    /// Init is called after AddMonster, so that the screen shows it before Feed is tapped.
    /// </summary>
    static void Feed()
    {
        TQGoonScreen.Open(GoonScreenMode.PICK_ENHANCE);
        Robot.Run(0.5f);
        TQPickEnhanceScreen.instance!.PickMonster(Zindle("fed"));
        Robot.Run(0.5f);
        TQEnhancementManager.instance!.AddMonster(Zindle("eaten"));
        TQDoEnhanceScreen.instance!.Init();
        Robot.Tap("Feed");
    }

    /// <summary>
    /// Nothing is picked by hand: the "Ready!" entry comes from the pair and the catalyst that
    /// Begin has put into the roster.
    /// </summary>
    static void Evolve()
    {
        TQGoonScreen.Open(GoonScreenMode.PICK_EVOLVE);
        Robot.Run(0.5f);
        Robot.Tap("Ready!");
        Robot.Run(0.5f);
        Robot.Tap("Evolve");
    }
}
