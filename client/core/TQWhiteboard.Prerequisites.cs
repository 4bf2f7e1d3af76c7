/*
 * Finds the prerequisites of a game entity in the static data, tests them against the player's
 * records and puts them into words. The lists come from filtering the whole prerequisite table on
 * each call, while the tests are left to Requirements and TownLimits. The chain check looks only
 * at static data: it starts from a building level's own prerequisites and follows the links
 * between levels, so the player's progress has no part in it.
 */
using Com.Sorvik.Proto;

namespace Brindlecove;

// What has to be there before something else: other buildings, research, levels of the campaign.
public static partial class TQWhiteboard
{
    /// <summary>
    /// Gives a new list each time, empty when nothing is required. Each call scans the whole table,
    /// which adds up inside loops.
    /// </summary>
    public static List<PrereqProto> prerequsiteForGameTypeAndId(GameType type, int id) =>
        [.. Prerequisites.Where(prereq => prereq.GameType == type && prereq.GameEntityId == id)];

    public static List<PrereqProto> prerequsiteForGameType(GameType type) => [.. Prerequisites.Where(prereq => prereq.GameType == type)];

    static OrderedDictionary<int, PrereqProto>.ValueCollection Prerequisites => TQDataManager.instance.GetAll<PrereqProto>().Values;

    public static ResearchProto? GetResearchById(int id) => TQDataManager.instance.Get<ResearchProto>(id);

    public static bool isPrerequisiteComplete(PrereqProto prereq) => Requirements.IsMet(records, prereq);

    public static int quantityOfRequiredBuildingsAquired(PrereqProto prereq) => Requirements.FinishedBuildings(records, prereq.PrereqGameEntityId);

    /// <summary>
    /// An empty sequence gives 0, the same as when everything is met.
    /// </summary>
    public static int MissingRequirements(IEnumerable<PrereqProto> prereqs) => prereqs.Count(prereq => !isPrerequisiteComplete(prereq));

    public static string GetRequirementString(PrereqProto prereq)
    {
        var id = prereq.PrereqGameEntityId;
        // Each case also needs its static data to be found; an unknown id falls through to the
        // default and gives an empty text, as does a type not listed.
        switch (prereq.PrereqGameType)
        {
            case GameType.Task when TQDataManager.instance.Get<TaskMapElementProto>(id) is { } task:
                return $"Defeat Level {task.MapElementId}";
            case GameType.Research when GetResearchById(id) is { } research:
                // The rank shows only for research that has a predecessor; the first of a line
                // goes by its name alone.
                return research.PredId > 0 ? $"{research.Name} Rank {research.Level}" : research.Name;
            case GameType.Structure when BuildingLevel(id)?.structInfo is { } building:
                var level = $"LVL {building.Level} {building.Name}";
                // The number shows from 2 up: a quantity of 3 for a level 2 building reads "3 LVL
                // 2" and the name, while 0 or 1 leaves it out.
                return prereq.Quantity < 2 ? level : $"{prereq.Quantity} {level}";
            default:
                return "";
        }
    }

    /// <summary>Whether a town hall is high enough for a building level.</summary>
    public static bool checkPrereqsiteOfStructId(int structId, int townHallStructId) => TownLimits.IsInReach(TQDataManager.instance, structId, townHallStructId);

    /// <summary>Whether a building level is among what another one needs: directly or above (forward), or anywhere down the line.</summary>
    public static bool checkInPrerequisiteChain(int structId, int soughtStructId, bool forward)
    {
        var prereqs = prerequsiteForGameTypeAndId(GameType.Structure, structId);
        if (prereqs.Count == 0) return true;
        // One matching building prerequisite is enough, and other kinds are passed over. If level
        // 3 is required, a search for level 5 of that same chain succeeds, but one for level 2
        // does not.
        if (forward) return prereqs.Exists(prereq => prereq.PrereqGameType == GameType.Structure
            && IsOrLeadsTo(BuildingLevel(prereq.PrereqGameEntityId), soughtStructId));
        return prereqs.Exists(prereq => prereq.PrereqGameType != GameType.Structure
            || prereq.PrereqGameEntityId == soughtStructId
            || checkInPrerequisiteChain(prereq.PrereqGameEntityId, soughtStructId, false));
    }

    static bool IsOrLeadsTo(TQFullBuildingProto? level, int structId)
    {
        // Tests the given level first and then climbs by successor, so lower levels are not seen.
        // A null level, from an id that was not found, skips the loop and gives false.
        for (; level is not null; level = level.successor)
            if (level.structId == structId) return true;
        return false;
    }
}
