using Brindlecove.App;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove.Tests.Items;

/// <summary>Everything that takes its time can be sped up with the same items, with the real server.</summary>
public class EveryTimerTests : TownGame
{
    const int Nap = 5 * 60_000;

    static readonly GameActionType[] all =
    [
        GameActionType.UpgradeStruct, GameActionType.RemoveObstacle, GameActionType.PerformingResearch, GameActionType.MiniJob, GameActionType.Heal,
        GameActionType.EnhanceTime, GameActionType.Evolve, GameActionType.CombineMonster, GameActionType.CreateBattleItem,
    ];

    /// <summary>A player who waits for one thing of each kind, and has naps for all of them.</summary>
    void Begin()
    {
        var me = TQWhiteboard.localMup!.UserUuid;
        Server.Do(turn =>
        {
            var (player, now) = (turn.PlayerOf(me), turn.Now);
            player.Items.UserItems.Clear();
            player.Items.UserItems.Add(new UserItemProto { ItemId = 1, Quantity = all.Length });
            var hall = player.Town.OwnerNormStructs.First(building => building.StructId == 500);
            (hall.StructId, hall.IsComplete, hall.PurchaseTime) = (504, false, now);
            (player.Town.Obstacles[0].ObstacleId, player.Town.Obstacles[0].RemovalStartTime) = (10, now);
            player.Research.UserResearchs.Add(new UserResearchProto { UserResearchUuid = "gloves", UserUuid = me, ResearchId = 1275, TimePurchased = now });
            foreach (var (name, structId, x) in new[] { ("works", 1400, 1), ("tank", 1301, 3), ("board", 600, 5), ("chamber", 902, 7) })
                player.Town.OwnerNormStructs.Add(new FullUserStructureProto { UserStructUuid = name, UserUuid = me, StructId = structId, IsComplete = true, Coordinates = new() { X = x, Y = 11 }, PurchaseTime = now, LastRetrieved = now });
            var kind = turn.Content.Monsters[28];
            foreach (var (name, id, level) in new[] { ("ill", 3, 45), ("fed", 3, 5), ("eaten", 3, 60), ("one", 28, kind.MaxLevel), ("other", 28, 2), ("professor", kind.EvolutionCatalystMonsterId, 1), ("worker", 1, 1) })
                player.Roster.UsersMonsters.Add(new FullUserMonsterProto { UserMonsterUuid = name, UserUuid = me, MonsterId = id, CurrentLvl = level, CurrentHealth = 1, IsComplete = true, NumPieces = 1 });
            player.Roster.UsersMonsters.Add(new FullUserMonsterProto { UserMonsterUuid = "pieces", UserUuid = me, MonsterId = 3, CurrentLvl = 1, NumPieces = 99, CombineStartTime = now });
            var hospital = player.Town.OwnerNormStructs.First(building => building.StructId == 400).UserStructUuid;
            player.Care.MonstersHealing.Add(new UserMonsterHealingProto { UserUuid = me, UserMonsterUuid = "ill", UserHospitalStructUuid = hospital, QueuedTimeMillis = now, Priority = 1 });
            player.Care.Enhancements = new UserEnhancementProto { UserUuid = me, BaseMonster = new() { UserMonsterUuid = "fed" }, Feeders = { new UserEnhancementItemProto { UserMonsterUuid = "eaten", ExpectedStartTimeMillis = now } } };
            player.Care.Evolution = new UserMonsterEvolutionProto { CatalystUserMonsterUuid = "professor", UserMonsterUuids = { "one", "other" }, StartTime = now };
            player.BattleItems.BattleItemQueue.Add(new BattleItemQueueForUserProto { Priority = 1, UserUuid = me, BattleItemId = 3, ExpectedStartTime = now });
            player.MiniJobs.UserMiniJobProtos.Add(new UserMiniJobProto { UserMiniJobUuid = "job", TimeStarted = now, UserMonsterUuids = { "worker" }, DurationMinutes = 60, DurationSeconds = 3600, MiniJob = new() { MiniJobId = 1, Name = "A walk", Quality = Quality.Common } });
        }).Wait();
        Restart();
    }

    /// <summary>What the list of running timers shows, by kind.</summary>
    static Dictionary<GameActionType, TQRunningTimerCell> Cells()
    {
        Robot.Run(1.2f);
        return Find<TQRunningTimerCell>(Game.Root).Where(cell => cell.Timer is not null).ToDictionary(cell => cell.Timer!.timerType);
    }

    static IEnumerable<T> Find<T>(Node node) where T : Component => (node.Get<T>() is { } found ? [found] : Array.Empty<T>()).Concat(node.Children.SelectMany(Find<T>));

    [Fact]
    public void An_item_shortens_each_of_them_for_good()
    {
        Begin();
        Assert.Equal(all.Order(), Cells().Keys.Order());
        foreach (var kind in all)
        {
            var cell = Cells()[kind];
            var end = cell.Timer!.finishTime;
            cell.SpeedUpFreeButtonTapped();
            Robot.Tap("Short Nap/Use");
            Robot.Wait(() => Cells()[kind].Timer!.finishTime <= end - Nap + 1000, $"a shorter {kind}");
            Robot.Press(Key.Escape);
            Robot.WaitUntilGone("SPEED UP COMPLETION");
        }
        var ends = Cells().ToDictionary(cell => cell.Key, cell => cell.Value.Timer!.finishTime);
        Restart();
        Assert.Equal(0, TQItemManager.instance!.GetUserItemCount(1));
        foreach (var (kind, cell) in Cells()) Assert.True(Math.Abs(cell.Timer!.finishTime - ends[kind]) < 3000, $"{kind} ends {cell.Timer.finishTime - ends[kind]} ms later");
    }
}
