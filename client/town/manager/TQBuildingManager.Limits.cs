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

    [Pending("the building from the shop that hovers over the grid until it is bought")]
    public void MakeHoverBuilding(TQFullBuildingProto level, bool centerCamera) { }

    [Pending("the selection")]
    public void SetSelectedBuilding(TQBuilding building) { }
}
