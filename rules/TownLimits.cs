using Com.Sorvik.Proto;
using StartupConstants = Com.Sorvik.Proto.StartupResponseProto.Types.StartupConstants;

namespace Brindlecove.Rules;

/// <summary>How many buildings of a kind there may be, and how much grows between them.</summary>
public static class TownLimits
{
    /// <summary>How many obstacles have grown since the last ones: one for each full period, as far as there may be more.</summary>
    public static long ObstaclesDue(StartupConstants constants, long lastSpawned, int present, long now)
    {
        var (passed, period) = (now - lastSpawned, constants.MinutesPerObstacle * 60_000L);
        return period <= 0 || passed <= period ? 0 : Math.Max(0, Math.Min(constants.MaxObstacles - present, passed / period));
    }

    /// <summary>How many of its kind the player has, finished or not.</summary>
    public static int Count(IPlayerRecords player, BuildingLevel level)
    {
        var (kind, count) = (player.Data.First(level).Id, 0);
        for (var i = 0; i < player.Buildings.Count; i++)
            if (player.Data.Reaches(player.Level(player.Buildings[i]), kind)) count++;
        return count;
    }

    /// <summary>How many of its kind a town hall allows.</summary>
    public static int Most(IPlayerRecords player, BuildingLevel level, TownHallProto hall) => level.Kind switch
    {
        ResourceGeneratorProto generator => ByResource(generator.ResourceType, hall.NumResourceOneGenerators, hall.NumResourceTwoGenerators),
        ResourceStorageProto storage => ByResource(storage.ResourceType, hall.NumResourceOneStorages, hall.NumResourceTwoStorages),
        HospitalProto => hall.NumHospitals + player.Benefits.Amount(ResearchType.NumberOfHospitals),
        ResidenceProto => hall.NumResidences,
        MoneyTreeProto => 1,
        _ => IsInReach(player.Data, player.Data.First(level).Id, hall.StructInfo.StructId) ? 1 : 0,
    };

    /// <summary>
    /// Whether a town hall is high enough for a building level. Other buildings that the level needs are followed down to
    /// the town hall they need; research and campaign levels ask for no town hall.
    /// </summary>
    public static bool IsInReach(IGameData data, int structId, int townHallId)
    {
        var (any, reachable) = (false, false);
        foreach (var requirement in data.Requirements(GameType.Structure, structId))
        {
            any = true;
            if (requirement.PrereqGameType != GameType.Structure)
            {
                reachable = true;
                continue;
            }
            var needed = data.Building(requirement.PrereqGameEntityId);
            if (needed is not null && data.Reaches(data.Building(townHallId), needed.Id)) return true;
            if (data.Reaches(needed, townHallId)) return false;
            reachable = reachable || IsInReach(data, requirement.PrereqGameEntityId, townHallId);
        }
        return !any || reachable;
    }

    static int ByResource(ResourceType type, int cash, int oil) => type switch
    {
        ResourceType.Cash => cash,
        ResourceType.Oil => oil,
        _ => 1,
    };
}
