using Com.Sorvik.Proto;

namespace Brindlecove.Rules;

/// <summary>What has to be there before something else: buildings, research, levels of the campaign.</summary>
public static class Requirements
{
    public static bool AreMet(IPlayerRecords player, GameType type, int id) => player.Data.Requirements(type, id).All(requirement => IsMet(player, requirement));

    public static bool IsMet(IPlayerRecords player, PrereqProto requirement) => requirement.Quantity <= requirement.PrereqGameType switch
    {
        GameType.Structure => Buildings(player, requirement.PrereqGameEntityId),
        GameType.Research => HasResearched(player, requirement.PrereqGameEntityId) ? 1 : 0,
        GameType.Task => player.CompletedTasks.Any(task => task.TaskId == requirement.PrereqGameEntityId) ? 1 : 0,
        _ => 0,
    };

    /// <summary>The finished buildings that have reached a level.</summary>
    public static int FinishedBuildings(IPlayerRecords player, int structId) =>
        player.Buildings.Count(building => building.IsComplete && player.Data.Reaches(player.Level(building), structId));

    // One under construction counts for all levels below the one it is getting, and for that one too when another has reached it.
    static int Buildings(IPlayerRecords player, int structId)
    {
        var isReached = player.Buildings.Any(building => player.Data.Reaches(player.WorkingLevel(building), structId));
        return player.Buildings.Count(building => player.Data.Reaches(player.Level(building), structId) && (building.StructId != structId || isReached));
    }

    public static bool HasResearched(IPlayerRecords player, int researchId)
    {
        if (player.Data.Find<ResearchProto>(researchId) is not { } needed) return false;
        var research = player.Benefits;
        return player.Research.Any(record => research.Held(record) is { } held && held.Name == needed.Name && held.Level >= needed.Level);
    }
}
