using Com.Sorvik.Proto;

namespace Brindlecove;

// What has to be there before something else: other buildings, research, levels of the campaign.
public static partial class TQWhiteboard
{
    public static List<PrereqProto> prerequsiteForGameTypeAndId(GameType type, int id) =>
        [.. Prerequisites.Where(prereq => prereq.GameType == type && prereq.GameEntityId == id)];

    public static List<PrereqProto> prerequsiteForGameType(GameType type) => [.. Prerequisites.Where(prereq => prereq.GameType == type)];

    static OrderedDictionary<int, PrereqProto>.ValueCollection Prerequisites => TQDataManager.instance.GetAll<PrereqProto>().Values;

    public static ResearchProto? GetResearchById(int id) => TQDataManager.instance.Get<ResearchProto>(id);

    public static bool isPrerequisiteComplete(PrereqProto prereq) => prereq.Quantity <= prereq.PrereqGameType switch
    {
        GameType.Research => HasResearched(prereq.PrereqGameEntityId) ? 1 : 0,
        GameType.Structure => CountBuildingsFor(prereq, alsoUnfinished: true),
        GameType.Task => UserTasksCompletedList.Exists(task => task.TaskId == prereq.PrereqGameEntityId) ? 1 : 0,
        _ => 0,
    };

    public static int quantityOfRequiredBuildingsAquired(PrereqProto prereq) => CountBuildingsFor(prereq, alsoUnfinished: false);

    public static int MissingRequirements(IEnumerable<PrereqProto> prereqs) => prereqs.Count(prereq => !isPrerequisiteComplete(prereq));

    static bool HasResearched(int id) => GetResearchById(id) is { } needed
        && TQResearchManager.Instance?.GetCurrentResearchForResearchProto(needed) is { } held && held.Level >= needed.Level;

    static int CountBuildingsFor(PrereqProto prereq, bool alsoUnfinished)
    {
        if (BuildingLevel(prereq.PrereqGameEntityId) is not { } needed) return 0;
        return TQBuildingManager.UserStructsList.Count(structure => (alsoUnfinished || structure.IsComplete)
            && BuildingLevel(structure.StructId) is { } level
            && level.structInfo.StructType == needed.structInfo.StructType
            && level.isAncestorOfStructId(needed.structId));
    }

    public static string GetRequirementString(PrereqProto prereq)
    {
        var id = prereq.PrereqGameEntityId;
        switch (prereq.PrereqGameType)
        {
            case GameType.Task when TQDataManager.instance.Get<TaskMapElementProto>(id) is { } task:
                return $"Defeat Level {task.MapElementId}";
            case GameType.Research when GetResearchById(id) is { } research:
                return research.PredId > 0 ? $"{research.Name} Rank {research.Level}" : research.Name;
            case GameType.Structure when BuildingLevel(id)?.structInfo is { } building:
                var level = $"LVL {building.Level} {building.Name}";
                return prereq.Quantity < 2 ? level : $"{prereq.Quantity} {level}";
            default:
                return "";
        }
    }

    /// <summary>
    /// Whether a town hall is high enough for a building level. Other buildings that the level needs are followed down to
    /// the town hall they need; research and campaign levels ask for no town hall.
    /// </summary>
    public static bool checkPrereqsiteOfStructId(int structId, int townHallStructId)
    {
        var (any, reachable) = (false, false);
        foreach (var prereq in Prerequisites)
        {
            if (prereq.GameType != GameType.Structure || prereq.GameEntityId != structId) continue;
            any = true;
            if (prereq.PrereqGameType != GameType.Structure)
            {
                reachable = true;
                continue;
            }
            var needed = BuildingLevel(prereq.PrereqGameEntityId);
            if (IsOrLeadsTo(needed, townHallStructId)) return true;
            if (IsAbove(needed, townHallStructId)) return false;
            reachable = reachable || checkPrereqsiteOfStructId(prereq.PrereqGameEntityId, townHallStructId);
        }
        return !any || reachable;
    }

    /// <summary>Whether a building level is among what another one needs: directly or above (forward), or anywhere down the line.</summary>
    public static bool checkInPrerequisiteChain(int structId, int soughtStructId, bool forward)
    {
        var prereqs = prerequsiteForGameTypeAndId(GameType.Structure, structId);
        if (prereqs.Count == 0) return true;
        if (forward) return prereqs.Exists(prereq => prereq.PrereqGameType == GameType.Structure
            && IsOrLeadsTo(BuildingLevel(prereq.PrereqGameEntityId), soughtStructId));
        return prereqs.Exists(prereq => prereq.PrereqGameType != GameType.Structure
            || prereq.PrereqGameEntityId == soughtStructId
            || checkInPrerequisiteChain(prereq.PrereqGameEntityId, soughtStructId, false));
    }

    static bool IsOrLeadsTo(TQFullBuildingProto? level, int structId)
    {
        for (; level is not null; level = level.successor)
            if (level.structId == structId) return true;
        return false;
    }

    static bool IsAbove(TQFullBuildingProto? level, int structId)
    {
        for (var below = level?.predecessor; below is not null; below = below.predecessor)
            if (below.structId == structId) return true;
        return false;
    }
}
