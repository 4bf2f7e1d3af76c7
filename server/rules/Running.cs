using Com.Sorvik.Proto;

namespace Brindlecove.Server;

/// <summary>What of a player's takes its time at this moment, and by which name items are used on it.</summary>
static class Running
{
    public static bool Is(Player player, GameActionType action, string owner) => action switch
    {
        GameActionType.UpgradeStruct => player.Town.OwnerNormStructs.Any(building => building.UserStructUuid == owner && !building.IsComplete),
        GameActionType.RemoveObstacle => player.Town.Obstacles.Any(obstacle => obstacle.UserObstacleUuid == owner && obstacle.RemovalStartTime > 0),
        GameActionType.CombineMonster => player.Roster.UsersMonsters.Any(zindle => zindle.UserMonsterUuid == owner && !zindle.IsComplete && zindle.CombineStartTime > 0),
        GameActionType.PerformingResearch => player.Research.UserResearchs.Any(research => research.UserResearchUuid == owner && !research.Complete),
        GameActionType.MiniJob => player.MiniJobs.UserMiniJobProtos.Any(job => job.UserMiniJobUuid == owner && job is { TimeStarted: > 0, TimeCompleted: 0 }),
        GameActionType.Heal => player.Care.MonstersHealing.Any(patient => patient.UserMonsterUuid == owner),
        GameActionType.EnhanceTime => player.Care.Enhancements?.BaseMonster?.UserMonsterUuid == owner,
        GameActionType.Evolve => player.Care.Evolution?.UserMonsterUuids.FirstOrDefault() == owner,
        GameActionType.CreateBattleItem => player.BattleItems.BattleItemQueue.Any(entry => $"{entry.Priority}" == owner),
        _ => false,
    };

    /// <summary>It has ended: the items that shortened it are used up, mates have helped, and neither must shorten what comes next.</summary>
    public static void Ended(Turn turn, Player player, GameActionType action, string owner)
    {
        Squad.Of(turn, player)?.End(player, help => help.HelpType == action && help.UserDataUuid == owner);
        var inUse = player.Items.ItemsInUse;
        foreach (var usage in inUse.Where(usage => usage.ActionType == action && usage.UserDataUuid == owner).ToList()) inUse.Remove(usage);
    }
}
