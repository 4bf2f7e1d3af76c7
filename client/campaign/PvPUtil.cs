using Com.Sorvik.Proto;
using StructType = Com.Sorvik.Proto.StructureInfoProto.Types.StructType;

namespace Brindlecove;

/// <summary>What an attack on another player would bring.</summary>
public static class PvPUtil
{
    public static int CashWinnings(PvpProto opponent) => opponent.ProspectiveCashStolenFromStorage + FromGenerators(opponent, ResourceType.Cash);

    public static int OilWinnings(PvpProto opponent) => opponent.ProspectiveOilStolenFromStorage + FromGenerators(opponent, ResourceType.Oil);

    /// <summary>The opponent's generators of which something is taken, and how much.</summary>
    public static IEnumerable<(FullUserStructureProto Building, TQFullBuildingProto Level, int Available, int Stolen)> Generators(PvpProto opponent)
    {
        foreach (var building in opponent.UserStructure)
        {
            if (!building.IsComplete || TQDataManager.instance.Get<TQFullBuildingProto>(building.StructId) is not { } level
                || level.structInfo.StructType != StructType.ResourceGenerator) continue;
            var available = level.numResourcesAvailable(building.LastRetrieved);
            yield return (building, level, available, (int)MathF.Round(opponent.PercentageToStealFromGenerator * available));
        }
    }

    static int FromGenerators(PvpProto opponent, ResourceType resource) =>
        Generators(opponent).Where(one => one.Level.generator!.ResourceType == resource).Sum(one => one.Stolen);
}
