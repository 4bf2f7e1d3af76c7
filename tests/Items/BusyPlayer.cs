/*
 * Prepares a player on the server with one running timer of each kind, and reads the matching
 * cells from the game's list of timers. Begin must run inside a server turn, and the game has to
 * restart before Cells can show its work. The records refer to each other by the short names given
 * here, so a renamed monster must be renamed in its queue too.
 */
using Brindlecove.App;
using Brindlecove.Server;
using Com.Sorvik.Proto;
using Engine;
using Turn = Brindlecove.Server.Turn;

namespace Brindlecove.Tests.Items;

/// <summary>Somebody who waits for one thing of each kind.</summary>
static class BusyPlayer
{
    /// <summary>Puts it into the records of a new player.</summary>
    public static void Begin(Turn turn, string me)
    {
        var (player, now) = (turn.PlayerOf(me), turn.Now);
        // Needs a new player's town, with building 500 and at least one obstacle. Each timer
        // starts at now, so none has run down yet.
        var hall = player.Town.OwnerNormStructs.First(building => building.StructId == 500);
        (hall.StructId, hall.IsComplete, hall.PurchaseTime) = (504, false, now);
        (player.Town.Obstacles[0].ObstacleId, player.Town.Obstacles[0].RemovalStartTime) = (10, now);
        player.Research.UserResearchs.Add(new UserResearchProto { UserResearchUuid = "gloves", UserUuid = me, ResearchId = 1275, TimePurchased = now });
        // These stand complete from the start, two fields apart in one row, and add no timer of
        // their own.
        foreach (var (name, structId, x) in new[] { ("works", 1400, 1), ("tank", 1301, 3), ("board", 600, 5), ("chamber", 902, 7) })
            player.Town.OwnerNormStructs.Add(new FullUserStructureProto { UserStructUuid = name, UserUuid = me, StructId = structId, IsComplete = true, Coordinates = new() { X = x, Y = 11 }, PurchaseTime = now, LastRetrieved = now });
        var kind = turn.Content.Monsters[28];
        // Each monster serves one task, so no two timers claim the same one: one is healed, one
        // fed with another, three take part in the evolution and one works. The catalyst comes
        // from the same kind that evolves.
        foreach (var (name, id, level) in new[] { ("ill", 3, 45), ("fed", 3, 5), ("eaten", 3, 60), ("one", 28, kind.MaxLevel), ("other", 28, 2), ("professor", kind.EvolutionCatalystMonsterId, 1), ("worker", 1, 1) })
            player.Roster.UsersMonsters.Add(new FullUserMonsterProto { UserMonsterUuid = name, UserUuid = me, MonsterId = id, CurrentLvl = level, CurrentHealth = 1, IsComplete = true, NumPieces = 1 });
        // IsComplete stays false and a start time is set, so this one is still being put together.
        player.Roster.UsersMonsters.Add(new FullUserMonsterProto { UserMonsterUuid = "pieces", UserUuid = me, MonsterId = 3, CurrentLvl = 1, NumPieces = 99, CombineStartTime = now });
        var hospital = player.Town.OwnerNormStructs.First(building => building.StructId == 400).UserStructUuid;
        player.Care.MonstersHealing.Add(new UserMonsterHealingProto { UserUuid = me, UserMonsterUuid = "ill", UserHospitalStructUuid = hospital, QueuedTimeMillis = now, Priority = 1 });
        player.Care.Enhancements = new UserEnhancementProto { UserUuid = me, BaseMonster = new() { UserMonsterUuid = "fed" }, Feeders = { new UserEnhancementItemProto { UserMonsterUuid = "eaten", ExpectedStartTimeMillis = now } } };
        player.Care.Evolution = new UserMonsterEvolutionProto { CatalystUserMonsterUuid = "professor", UserMonsterUuids = { "one", "other" }, StartTime = now };
        player.BattleItems.BattleItemQueue.Add(new BattleItemQueueForUserProto { Priority = 1, UserUuid = me, BattleItemId = 3, ExpectedStartTime = now });
        // Both durations say the same: 60 minutes are 3600 seconds.
        player.MiniJobs.UserMiniJobProtos.Add(new UserMiniJobProto { UserMiniJobUuid = "job", TimeStarted = now, UserMonsterUuids = { "worker" }, DurationMinutes = 60, DurationSeconds = 3600, MiniJob = new() { MiniJobId = 1, Name = "A walk", Quality = Quality.Common } });
    }

    /// <summary>What the list of running timers shows, by kind.</summary>
    public static Dictionary<GameActionType, TQRunningTimerCell> Cells()
    {
        // Gives the list time to fill before it is read.
        Robot.Run(1.2f);
        // ToDictionary throws on a second timer of the same kind, so one of each is a rule here.
        // Cells without a timer are skipped.
        return Find(Game.Root).Where(static cell => cell.Timer is not null).ToDictionary(static cell => cell.Timer!.timerType);
    }

    /// <summary>
    /// Takes the node itself and then goes down through its children.
    /// </summary>
    static IEnumerable<TQRunningTimerCell> Find(Node node) => (node.Get<TQRunningTimerCell>() is { } found ? [found] : Array.Empty<TQRunningTimerCell>()).Concat(node.Children.SelectMany(Find));
}
