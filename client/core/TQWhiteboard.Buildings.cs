using Com.Sorvik.Proto;
using StructType = Com.Sorvik.Proto.StructureInfoProto.Types.StructType;

namespace Brindlecove;

// Which buildings the player may have, and how many. A kind of building is known by the id of its first level.
public static partial class TQWhiteboard
{
    static List<StructType>? structureTypes;

    static OrderedDictionary<int, TQFullBuildingProto>.ValueCollection BuildingLevels =>
        TQDataManager.instance.GetAll<TQFullBuildingProto>().Values;

    static TQFullBuildingProto? BuildingLevel(int structId) => TQDataManager.instance.Get<TQFullBuildingProto>(structId);

    /// <summary>Every type of building there is; none before the first static data. Made once for the run of the program.</summary>
    public static List<StructType>? GetUniqueStructureTypes =>
        structureTypes ??= BuildingLevels.Count == 0 ? null : [.. BuildingLevels.Select(level => level.structInfo.StructType).Distinct()];

    /// <summary>One builder, and one more for each builder item.</summary>
    public static int NumberOfBuilders => Builders.Count(records);

    public static bool hasMoneyTree => PlacedBuildings.Any(building => building.combinedProto?.moneyTree is not null);

    static IEnumerable<TQBuilding> PlacedBuildings => TQBuildingManager.instance?.buildings.Values ?? Enumerable.Empty<TQBuilding>();

    public static int baseStructIdForStructId(int structId) => BuildingLevel(structId)?.baseLevel.structId ?? 0;

    public static bool doIOwnThisStructType(StructType type) => TQBuildingManager.UserStructTypesUnlockedList.Contains(type);

    /// <summary>How far up the building menu shows a type that the player can buy.</summary>
    public static int isTypeRecommended(int type) => (StructType)type switch
    {
        StructType.Lab or StructType.Evo => 1,
        StructType.MiniJob => 2,
        StructType.Clan => 3,
        StructType.MoneyTree => 4,
        _ => 0,
    };

    /// <summary>Every level of the same kind; generators and storages go by their resource too.</summary>
    public static List<TQFullBuildingProto> getAllUpgradesForBuilding(TQFullBuildingProto building) =>
    [
        .. BuildingLevels.Where(level => level.structInfo.StructType == building.structInfo.StructType
            && level.generator?.ResourceType == building.generator?.ResourceType
            && level.storage?.ResourceType == building.storage?.ResourceType),
    ];

    /// <summary>How many buildings of this kind the player has, built or under construction.</summary>
    public static int calculateCurrentQuntityOfStructId(int structId) => BuildingLevel(structId) is { } level ? TownLimits.Count(records, level.level) : 0;

    /// <summary>How many buildings of this kind a town hall allows.</summary>
    public static int calculateMaxQuantityOfStructId(int structId, TownHallProto townHall) =>
        BuildingLevel(structId) is { } level ? TownLimits.Most(records, level.level, townHall) : 0;

    /// <summary>How many buildings the player could still buy now.</summary>
    public static int calculateNumberOfUnpurchasedStructs()
    {
        if (TQBuildingManager.currTownHall is not { } townHall) return 0;
        var count = 0;
        foreach (var level in BuildingLevels)
        {
            if (level.structInfo.PredecessorStructId != 0 || level.structInfo.StructType == StructType.MoneyTree) continue;
            var free = calculateMaxQuantityOfStructId(level.structId, townHall) - calculateCurrentQuntityOfStructId(level.structId);
            if (free > 0 && level.incompletePrereqList.Count == 0) count += free;
        }
        return count;
    }

    /// <summary>What changes from one town hall to the next: more of a kind, kinds that are new, and levels that come into reach.</summary>
    public static void fillListOfChangedBuildingsWithCurrentTH(TownHallProto oldHall, TownHallProto newHall,
        List<StructureInfoProto> changedQuantityList, List<StructureInfoProto> newUnlockList, List<StructureInfoProto> levelUpgradeList)
    {
        var changed = BuildingLevels.Where(level => Changes(level, oldHall, newHall)).ToHashSet();
        foreach (var level in OnePerChain(changed).OrderBy(level => level.structId))
        {
            var (before, after) = (calculateMaxQuantityOfStructId(level.structId, oldHall), calculateMaxQuantityOfStructId(level.structId, newHall));
            var info = level.structInfo;
            if (before == 0 && after > 0) newUnlockList.Add(info);
            if (before != 0 && after > before) changedQuantityList.Add(info);
            if (info.Level >= 2 && !newUnlockList.Contains(info) && !changedQuantityList.Contains(info)) levelUpgradeList.Add(info);
        }
    }

    static bool Changes(TQFullBuildingProto level, TownHallProto oldHall, TownHallProto newHall)
    {
        if (level.structInfo.StructType == StructType.TownHall) return false;
        var allowed = calculateMaxQuantityOfStructId(level.structId, newHall);
        if (level.structInfo.PredecessorStructId == 0) return calculateMaxQuantityOfStructId(level.structId, oldHall) < allowed;
        return allowed >= 1
            && !checkPrereqsiteOfStructId(level.structId, oldHall.StructInfo.StructId)
            && checkPrereqsiteOfStructId(level.structId, newHall.StructInfo.StructId);
    }

    // Of the higher levels of a chain the lowest stands for all; it also stands for the first level.
    static IEnumerable<TQFullBuildingProto> OnePerChain(HashSet<TQFullBuildingProto> changed)
    {
        var dropped = new HashSet<TQFullBuildingProto>();
        foreach (var level in changed)
            for (var below = level.predecessor; below is not null; below = below.predecessor)
                if (changed.Contains(below)) dropped.Add(below.structInfo.PredecessorStructId != 0 ? level : below);
        return changed.Where(level => !dropped.Contains(level));
    }
}
