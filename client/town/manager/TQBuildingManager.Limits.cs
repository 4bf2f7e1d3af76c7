using Com.Sorvik.Proto;
using Engine;
using StructType = Com.Sorvik.Proto.StructureInfoProto.Types.StructType;

namespace Brindlecove;

// How many of a kind there may be, and which town hall or research allows more.
public sealed partial class TQBuildingManager
{
    static IEnumerable<TQFullBuildingProto> HigherHalls(TQFullBuildingProto? hall)
    {
        while ((hall = hall?.successor) is not null) yield return hall;
    }

    /// <summary>The buildings of a kind in town, finished or not, that are paid in this resource.</summary>
    public int GetBuildingTypeCount(StructType structType, ResourceType buildResourceType) =>
        buildings.Values.Count(building => IsOfKind(building, structType, buildResourceType));

    static bool IsOfKind(TQBuilding building, StructType type, ResourceType resource) =>
        building.combinedProto?.structInfo is { } info && info.StructType == type && info.BuildResourceType == resource;

    /// <summary>The next town hall that allows more buildings of the kind than the present one.</summary>
    public TownHallProto? CalculateNextTownHallForQuantityIncreaseForStructId(int structId)
    {
        if (currTownHall is not { } hall) return null;
        var now = TQWhiteboard.calculateMaxQuantityOfStructId(structId, hall);
        return HigherHalls(TQDataManager.instance.Get<TQFullBuildingProto>(hall.StructInfo.StructId))
            .FirstOrDefault(higher => TQWhiteboard.calculateMaxQuantityOfStructId(structId, higher.townHall!) > now)?.townHall;
    }

    /// <summary>The research that can be done next to have one more; only hospitals have such.</summary>
    public ResearchProto? CalculateNextResearchForQuantityIncreaseForStructId(int structId)
    {
        if (TQDataManager.instance.Get<TQFullBuildingProto>(structId)?.Type != StructType.Hospital) return null;
        return TQDataManager.instance.GetAll<ResearchProto>().Values
            .Where(research => research.ResearchType == ResearchType.NumberOfHospitals && !IsDone(research)
                && (research.PredId == 0 || TQWhiteboard.MissingRequirements(TQWhiteboard.prerequsiteForGameTypeAndId(GameType.Research, research.ResearchId)) == 0))
            .MinBy(research => research.Tier);

        static bool IsDone(ResearchProto research) =>
            TQResearchManager.Instance?.GetCurrentResearchForResearchProto(research) is { } held && held.Level >= research.Level;
    }

    /// <summary>Whether there are enough finished buildings of a level; also tells how many there are and how many are asked for.</summary>
    public bool HasPrereqBuilding(PrereqProto prereq, out int current, out int reqQuantity)
    {
        (current, reqQuantity) = (0, 0);
        if (prereq.PrereqGameType != GameType.Structure)
        {
            TQUtil.LogWarning("Not a building prereq!");
            return false;
        }
        (current, reqQuantity) = (TQWhiteboard.quantityOfRequiredBuildingsAquired(prereq), prereq.Quantity);
        return current >= reqQuantity;
    }

    /// <summary>The same for buildings in town, whether or not they are finished.</summary>
    public bool HasPrereqBuilding(PrereqProto prereq)
    {
        if (prereq.PrereqGameType != GameType.Structure)
        {
            TQUtil.LogWarning("Not a building prereq!");
            return false;
        }
        var needed = TQDataManager.instance.Get<TQFullBuildingProto>(prereq.PrereqGameEntityId)!.structInfo;
        return buildings.Values.Count(building => IsOfKind(building, needed.StructType, needed.BuildResourceType)
            && building.combinedProto!.structInfo.Level >= needed.Level) >= prereq.Quantity;
    }

    /// <summary>How many levels of all kinds could be built now.</summary>
    public int CapacityForBuildings => currTownHall is not { } hall ? 0 : TQDataManager.instance.GetAll<TQFullBuildingProto>().Values.Count(level =>
        GetBuildingTypeCount(level.Type, level.structInfo.BuildResourceType) < TQWhiteboard.calculateMaxQuantityOfStructId(level.structId, hall)
        && level.GetMinimumTownHallLevel() <= hall.StructInfo.Level);

    /// <summary>Places for Zindles in all residences and the town hall.</summary>
    public int GetMonsterSlotCount() => TQWhiteboard.maxInventorySlots;

    /// <summary>The lowest town hall that its first level asks for.</summary>
    public static int LowestRequiredHall(StructType type) => TQDataManager.instance.GetAll<TQFullBuildingProto>().Values
        .Where(level => level.Type == type).MinBy(level => level.structInfo.Level)?.GetMinimumTownHallLevel() ?? 0;

    /// <summary>The next town hall that allows more of a kind than there are; -1 when none does.</summary>
    public int LowestRequiredHall(StructType type, int currentCount)
    {
        var higher = HigherHalls(townHall?.combinedProto);
        if (type is StructType.MiniJob or StructType.Clan or StructType.ResearchHouse)
            return currentCount <= 0 && higher.Any() ? LowestRequiredHall(type) : -1;
        return higher.FirstOrDefault(hall => Allowed(hall.townHall!, type) > currentCount)?.structInfo.Level ?? -1;
    }

    /// <summary>The next town hall that allows so many generators or storages of a resource; -1 when none does.</summary>
    public int LowestRequiredHall(StructType type, int currentCount, ResourceType resourceType) =>
        HigherHalls(townHall?.combinedProto).FirstOrDefault(hall => Allowed(hall.townHall!, type, resourceType) >= currentCount)?.structInfo.Level ?? -1;

    /// <summary>The town hall's level if it allows more of a kind than there are, else -1.</summary>
    public int CurrentTownHallLevelCheck(StructType type, int currentCount)
    {
        if (townHall?.combinedProto is not { } hall) return -1;
        if (type is StructType.MiniJob or StructType.Clan) return currentCount > 0 ? -1 : LowestRequiredHall(type);
        return Allowed(hall.townHall!, type) > currentCount ? hall.structInfo.Level : -1;
    }

    /// <summary>The town hall's level if it allows so many generators or storages of a resource, else -1.</summary>
    public int CurrentTownHallLevelCheck(StructType type, int currentCount, ResourceType resourceType) =>
        townHall?.combinedProto is { } hall && Allowed(hall.townHall!, type, resourceType) >= currentCount ? hall.structInfo.Level : -1;

    /// <summary>Whether a storage of the resource has a higher level, or the town hall allows another one.</summary>
    public bool CanStoreMore(ResourceType resource)
    {
        var owned = GetStorages(resource);
        return owned.Exists(static storage => storage.combinedProto!.successor is not null)
            || CurrentTownHallLevelCheck(StructType.ResourceStorage, owned.Count + 1, resource) > 0;
    }

    static int Allowed(TownHallProto hall, StructType type, ResourceType resource = default)
    {
        switch (type)
        {
            case StructType.ResourceGenerator when resource != 0: return resource == ResourceType.Cash ? hall.NumResourceOneGenerators : hall.NumResourceTwoGenerators;
            case StructType.ResourceStorage when resource != 0: return resource == ResourceType.Cash ? hall.NumResourceOneStorages : hall.NumResourceTwoStorages;
            case StructType.Hospital: return hall.NumHospitals;
            case StructType.Residence: return hall.NumResidences;
            case StructType.Lab: return hall.NumLabs;
            case StructType.Evo: return hall.NumEvoChambers;
            default:
                TQUtil.LogError($"Could not find required TownHall level for {type}");
                return int.MinValue;
        }
    }
}
