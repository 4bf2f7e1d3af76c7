using Com.Sorvik.Proto;
using StructType = Com.Sorvik.Proto.StructureInfoProto.Types.StructType;

namespace Brindlecove;

// What the town holds, how long its work takes, and what it all adds up to.
public static partial class TQWhiteboard
{
    const int CapacityWithoutTownHall = 1000;

    /// <summary>A bonus as the factor of a cost or a time: 1 (twice as good) makes it half.</summary>
    public static float convertToOverallPercentFromPercentDecrease(float bonus) => 1 - bonus / (bonus + 1);

    static float Bonus(ResearchType type, ResourceType resource = ResourceType.NoResource) =>
        TQResearchManager.Instance?.PercentageBenifitForType(type, resource) ?? 0;

    static float Reduced(ResearchType type, ResourceType resource = ResourceType.NoResource) =>
        convertToOverallPercentFromPercentDecrease(Bonus(type, resource));

    public static int calculateStorageCapacity(TQFullBuildingProto level) => level.structInfo.StructType switch
    {
        StructType.ResourceGenerator => Capacity(ResearchType.ResourceGeneratorStorage, level.generator!.ResourceType, level.generator.Capacity),
        StructType.ResourceStorage => Capacity(ResearchType.ResourceStorage, level.storage!.ResourceType, level.storage.Capacity)
            + TownHallShare(level.storage.ResourceType),
        StructType.MoneyTree => Capacity(ResearchType.ResourceGeneratorStorage, ResourceType.Gems, level.moneyTree!.Capacity),
        _ => 0,
    };

    static int Capacity(ResearchType type, ResourceType resource, int capacity) => Nearest((Bonus(type, resource) + 1) * capacity);

    // What the town hall itself holds is shared by the storages of a resource. A first storage would get all of it.
    static int TownHallShare(ResourceType resource)
    {
        var storages = TQBuildingManager.instance?.GetAllStorageBuildings()
            .Count(building => building.combinedProto?.storage?.ResourceType == resource) ?? 0;
        return (TQBuildingManager.currTownHall?.ResourceCapacity ?? CapacityWithoutTownHall) / Math.Max(1, storages);
    }

    // Times and costs

    public static long calculateMilliSecondsBuild(StructureInfoProto info) =>
        (long)(Reduced(ResearchType.IncreaseConstructionSpeed) * (info.MinutesToBuild * 60)) * 1000;

    /// <summary>Without a research house research takes its full time.</summary>
    public static int calculateSecondsToResearch(ResearchProto research) => Nearest((float)research.DurationMin * 60
        * convertToOverallPercentFromPercentDecrease(TQBuildingManager.currResearchHouse?.ResearchSpeedMultiplier ?? 0));

    public static long calculateMilliSecondsToResearch(ResearchProto research) => calculateSecondsToResearch(research) * 1000L;

    public static int calculateSecondsToCreateBattleItem(BattleItemProto item) =>
        Nearest(Reduced(ResearchType.ItemProductionSpeed) * (item.MinutesToCreate * 60));

    public static long calculateMilliSecondsToCreateBattleItem(BattleItemProto item) => calculateSecondsToCreateBattleItem(item) * 1000L;

    public static int calculateCostToCreateBattleItem(BattleItemProto item) =>
        Nearest(Reduced(ResearchType.ItemProductionCost, item.CreateResourceType) * item.CreateCost);

    // Places for Zindles

    public static int maxInventorySlots =>
        PlacedBuildings.Sum(SlotsOf) + (TQBuildingManager.currTownHall?.NumMonsterSlots ?? 0);

    // While a residence is built or upgraded the places of the level before hold.
    static int SlotsOf(TQBuilding building)
    {
        if (building.combinedProto is not { residence: { } residence } level) return 0;
        var places = building.userStructProto is { IsComplete: true } ? residence : level.predecessor?.residence;
        return (places?.NumMonsterSlots ?? 0) + building.numBonusSlots;
    }

    /// <summary>Zindles that need a place. Those being fed and the pair being evolved no longer do.</summary>
    public static int currentlyUsedInventorySlots
    {
        get
        {
            var used = TQMonsterManager.instance?.userMonsters?.Count ?? 0;
            if (TQEnhancementManager.instance is { hasEnhancement: true } enhancement) used -= enhancement.feeders.Count;
            if (TQEvolutionManager.instance is { hasEvolution: true }) used -= 2;
            return used;
        }
    }

    // Strength. What is still being built or researched counts as the level before.

    public static int BuildingStrength => TQBuildingManager.UserStructsList.Sum(structure =>
    {
        var level = BuildingLevel(structure.StructId);
        return (structure.IsComplete ? level : level?.predecessor)?.structInfo.Strength ?? 0;
    });

    public static int ResearchStrength => TQResearchManager.Instance?.AllUserResearchList?.Sum(record =>
    {
        var research = GetResearchById(record.ResearchId);
        if (!record.Complete) research = research is { PredId: > 0 } ? GetResearchById(research.PredId) : null;
        return research?.Strength ?? 0;
    }) ?? 0;

    public static int ZindleStrength => TQMonsterManager.instance?.userMonsters?.Sum(TQMath.CalculateMonsterStrength) ?? 0;
}
