using Brindlecove.App;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove.Tests.Items;

/// <summary>A player without any money, but with piggy banks and barrels, with the real server.</summary>
public class ShortfallTests : TownGame
{
    const int PiggyBank = 43, OilBarrel = 44, Gloves = 1271;

    /// <summary>What costs something, how the player asks for it, and how to see that it has begun.</summary>
    static readonly (string Name, Action Ask, Func<bool> HasBegun)[] purchases =
    [
        ("a building", BuyDrill, static () => Town.buildersAvailable < 2),
        ("an obstacle", static () => Gnome.StartRemove(false), static () => Gnome.isRemoving),
        ("research", static () => TQResearchManager.Instance!.BuyResearch(TQDataManager.instance.Get<ResearchProto>(Gloves)!), static () => TQResearchManager.Instance!.ActiveUserResearch is not null),
        ("a battle item", static () => BattleItemsManager.instance!.BuyBattleItem(TQDataManager.instance.Get<BattleItemProto>(1)!), static () => BattleItemsManager.instance!.battleItemQueue.Count == 1),
        ("healing", LayDown, static () => Zindle("ill").healingItem is { isAsking: false }),
        ("food", Feed, static () => TQEnhancementManager.instance!.hasEnhancement),
        ("a new form", Evolve, static () => TQEvolutionManager.instance!.isEvolving),
    ];

    static TQObstacle Gnome => Town.obstacles.First(place => place.obstacle?.userObstacle?.UserObstacleUuid == "gnome").obstacle!;

    static PZMonster Zindle(string name) => TQMonsterManager.instance!.GetMonsterByMonsterUUID(name)!;

    [Fact]
    public void Whatever_lacks_money_begins_by_itself_once_items_have_brought_it()
    {
        Begin();
        foreach (var (name, ask, hasBegun) in purchases)
        {
            AwaitAnswers();
            TQResourceManager.instance!.TrySendUpdateUserCurrencySpend(Cash, Oil, 0, "test");
            Robot.Wait(() => (Cash, Oil) == (0, 0), "an empty purse");
            var tokens = Tokens();
            ask();
            Robot.Wait(() => Robot.Sees("Piggy Bank/Use") || Robot.Sees("Oil Barrel/Use"), $"the offer for {name}");
            Robot.Tap(Robot.Sees("Piggy Bank/Use") ? "Piggy Bank/Use" : "Oil Barrel/Use");
            Robot.Wait(hasBegun, $"{name} to begin");
            Robot.Wait(() => Tokens() == tokens - 1, $"one token less for {name}");
            TQActionManager.Popup.CloseAllPopups?.Invoke();
            Robot.Run(0.5f);
        }
        var left = Tokens();
        Restart();
        Assert.Equal(left, Tokens());
        foreach (var (name, _, hasBegun) in purchases) Assert.True(hasBegun(), name);
    }

    static int Tokens() => TQItemManager.instance!.GetUsableCount(PiggyBank) + TQItemManager.instance.GetUsableCount(OilBarrel);

    void Begin()
    {
        var me = TQWhiteboard.localMup!.UserUuid;
        Server.Do(turn =>
        {
            var (player, now) = (turn.PlayerOf(me), turn.Now);
            foreach (var id in new[] { PiggyBank, OilBarrel }) player.Items.UserItems.Add(new UserItemProto { ItemId = id, Quantity = 9 });
            // Room for what they hold.
            foreach (var storage in player.Town.OwnerNormStructs.Where(building => building.StructId is 200 or 300)) storage.StructId += 5;
            player.Town.OwnerNormStructs.First(building => building.StructId == 825).StructId++;
            foreach (var (name, structId, x) in new[] { ("works", 1400, 1), ("tank", 1301, 3), ("chamber", 902, 7) })
                player.Town.OwnerNormStructs.Add(new FullUserStructureProto { UserStructUuid = name, UserUuid = me, StructId = structId, IsComplete = true, Coordinates = new() { X = x, Y = 11 }, PurchaseTime = now, LastRetrieved = now });
            (player.Town.Obstacles[0].UserObstacleUuid, player.Town.Obstacles[0].ObstacleId) = ("gnome", 10);
            var kind = turn.Content.Monsters[28];
            foreach (var (name, id, level) in new[] { ("ill", 3, 9), ("fed", 3, 5), ("eaten", 3, 60), ("one", 28, kind.MaxLevel), ("other", 28, 2), ("professor", kind.EvolutionCatalystMonsterId, 1) })
                player.Roster.UsersMonsters.Add(new FullUserMonsterProto { UserMonsterUuid = name, UserUuid = me, MonsterId = id, CurrentLvl = level, CurrentExp = Experience.For(turn.Content.Monsters[id], level), CurrentHealth = 1, IsComplete = true, NumPieces = 1 });
        }).Wait();
        Restart();
    }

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

    static void Evolve()
    {
        TQGoonScreen.Open(GoonScreenMode.PICK_EVOLVE);
        Robot.Run(0.5f);
        Robot.Tap("Ready!");
        Robot.Run(0.5f);
        Robot.Tap("Evolve");
    }
}
