using Com.Sorvik.Proto;
using StructType = Com.Sorvik.Proto.StructureInfoProto.Types.StructType;

namespace Brindlecove;

// What the town holds, how long its work takes, and what it all adds up to.
public static partial class TQWhiteboard
{
    /// <summary>A bonus as the factor of a cost or a time: 1 (twice as good) makes it half.</summary>
    public static float convertToOverallPercentFromPercentDecrease(float bonus) => Benefits.Reduced(bonus);

    public static int calculateStorageCapacity(TQFullBuildingProto level) => Storages.Capacity(records, level.level);

    // Times and costs

    public static long calculateMilliSecondsBuild(StructureInfoProto info) => Builders.Milliseconds(records, info);

    /// <summary>Without a research house research takes its full time.</summary>
    public static int calculateSecondsToResearch(ResearchProto research) => Researching.Seconds(records, research);

    public static long calculateMilliSecondsToResearch(ResearchProto research) => calculateSecondsToResearch(research) * 1000L;

    public static int calculateSecondsToCreateBattleItem(BattleItemProto item) => BattleItemMaking.Seconds(records, item);

    public static long calculateMilliSecondsToCreateBattleItem(BattleItemProto item) => calculateSecondsToCreateBattleItem(item) * 1000L;

    public static int calculateCostToCreateBattleItem(BattleItemProto item) => BattleItemMaking.Price(records, item);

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
            if (TQEvolutionManager.instance is { isEvolving: true }) used -= 2;
            return used;
        }
    }

    // Strength. What is still being built or researched counts as the level before.

    public static int BuildingStrength => Strengths.OfBuildings(records);

    public static int ResearchStrength => Strengths.OfResearch(records);

    public static int ZindleStrength => Strengths.OfZindles(records);
}
