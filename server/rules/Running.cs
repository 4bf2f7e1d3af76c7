using Com.Sorvik.Proto;

namespace Brindlecove.Server;

/// <summary>What of a player's takes its time at this moment, and by which name items are used on it.</summary>
static class Running
{
    public static bool Is(Player player, GameActionType action, string owner) => action switch
    {
        GameActionType.UpgradeStruct => player.Town.OwnerNormStructs.Any(building => building.UserStructUuid == owner && !building.IsComplete),
        GameActionType.RemoveObstacle => player.Town.Obstacles.Any(obstacle => obstacle.UserObstacleUuid == owner && obstacle.RemovalStartTime > 0),
        GameActionType.CombineMonster => player.Belongings.UsersMonsters.Any(zindle => zindle.UserMonsterUuid == owner && !zindle.IsComplete && zindle.CombineStartTime > 0),
        GameActionType.PerformingResearch => player.Belongings.UserResearchs.Any(research => research.UserResearchUuid == owner && !research.Complete),
        GameActionType.MiniJob => player.Belongings.UserMiniJobProtos.Any(job => job.UserMiniJobUuid == owner && job is { TimeStarted: > 0, TimeCompleted: 0 }),
        GameActionType.Heal => player.Belongings.MonstersHealing.Any(patient => patient.UserMonsterUuid == owner),
        GameActionType.EnhanceTime => player.Belongings.Enhancements?.BaseMonster?.UserMonsterUuid == owner,
        GameActionType.Evolve => player.Belongings.Evolution?.UserMonsterUuids.FirstOrDefault() == owner,
        GameActionType.CreateBattleItem => player.Belongings.BattleItemQueue.Any(entry => $"{entry.Priority}" == owner),
        _ => false,
    };

    /// <summary>It has ended: the items that shortened it are used up, and must not shorten what comes next.</summary>
    public static void Ended(Player player, GameActionType action, string owner)
    {
        var inUse = player.Belongings.ItemsInUse;
        foreach (var usage in inUse.Where(usage => usage.ActionType == action && usage.UserDataUuid == owner).ToList()) inUse.Remove(usage);
    }
}
