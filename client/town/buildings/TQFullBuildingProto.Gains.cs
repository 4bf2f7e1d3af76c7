/*
 * Works out the figures of a building level: its gain over the level below, its output with
 * research, and the town hall it asks for. GetPropertyString asks Has whether the kind has the
 * property, then formats GetDifferenceToPredecessor, which subtracts two results of Value. Value,
 * Has and IsShare are parallel tables, so a new property has to be entered in each that concerns
 * it. Gains come from the plain records; the members under the research heading pass
 * TQWhiteboard.records to Production, Storages and Healing instead.
 */
using Com.Sorvik.Proto;
using StructType = Com.Sorvik.Proto.StructureInfoProto.Types.StructType;

namespace Brindlecove;

// What a level brings over the one below it, and what it makes and holds with the player's research.
public sealed partial class TQFullBuildingProto
{
    /// <summary>
    /// One name can stand for different records, and the building's Type decides which: QueueSize
    /// is read from a hospital or a laboratory, Capacity from a generator, a storage or a money
    /// tree.
    /// </summary>
    public enum Properties
    {
        ProductionRate, Capacity, QueueSize, SecsToFullyHealMultiplier, PointsMultiplier, NumMonsterSlots, GeneratedJobLimit, TeamCostLimit,
        MaxHelpersPerSolicitation, QualityUnlocked, PowerLimit, ResearchSpeedMultiplier, TeamDonationPowerLimit, ResourceCapacity, PvpQueueCashCost,
    }

    /// <summary>The first laboratory is a ruin, over which every gain would look endless.</summary>
    const int RuinedLabId = 825;

    public int GetDifferenceToPredecessor(Properties property)
    {
        if (Type == StructType.Lab && property == Properties.PointsMultiplier && predecessor is null or { structId: RuinedLabId }) return 0;
        var gain = Value(this, property) - Value(predecessor, property);
        // A first level has nothing below it, so Value gives 0 for the predecessor and the whole
        // value counts as gain. Shares become whole percents, 1.15 over 1 giving 15. The cast
        // drops any fraction, so a rate that goes from 1.5 to 3 gives 1.
        return (int)(IsShare(property) ? gain * 100 : gain);
    }

    public int PropertySumTillThisUpgrade(Properties property)
    {
        var sum = 0;
        // Each step is cut to a whole number before it is added, so the sum can fall short of the
        // level's own value: rates of 1.5 and then 3 give 1 + 1 = 2.
        for (var level = this; level is not null; level = level.predecessor) sum += level.GetDifferenceToPredecessor(property);
        return sum;
    }

    /// <summary>
    /// Money trees and Evo come first because Has knows neither and would leave them blank. A money
    /// tree shows its full figures, not a gain, with the rate times 24: 0.5 becomes "+12 Per Day".
    /// </summary>
    public string GetPropertyString(Properties property) => (Type, property) switch
    {
        (StructType.MoneyTree, Properties.Capacity) => $"+{moneyTree!.Capacity}",
        (StructType.MoneyTree, Properties.ProductionRate) => $"+{(int)MathF.Round(moneyTree!.ProductionRate * 24)} Per Day",
        (StructType.Evo, Properties.QualityUnlocked) => GetImprovementString(structInfo),
        _ when !Has(property) => "",
        _ => $"+{TQUtil.CommafyNumber(GetDifferenceToPredecessor(property))}{(IsShare(property) ? "%" : "")}",
    };

    public string GetImprovementString(StructureInfoProto structInfo) =>
        structInfo.StructType == StructType.Evo && evoChamber is not null ? $"{evoChamber.QualityUnlocked} Evo {evoChamber.EvoTierUnlocked}" : "";

    // Fractions are compared as the decimals they were written as, or 1.15 would be 14 % more than 1.
    static decimal Value(TQFullBuildingProto? level, Properties property) => level is null ? 0 : (level.Type, property) switch
    {
        (StructType.ResourceGenerator, Properties.ProductionRate) => (decimal)level.generator!.ProductionRate,
        (StructType.ResourceGenerator, Properties.Capacity) => level.generator!.Capacity,
        (StructType.ResourceStorage, Properties.Capacity) => level.storage!.Capacity,
        (StructType.Hospital, Properties.QueueSize) => level.hospital!.QueueSize,
        (StructType.Hospital, Properties.SecsToFullyHealMultiplier) => (decimal)level.hospital!.SecsToFullyHealMultiplier,
        (StructType.Residence, Properties.NumMonsterSlots) => level.residence!.NumMonsterSlots,
        (StructType.TownHall, Properties.ResourceCapacity) => level.townHall!.ResourceCapacity,
        (StructType.TownHall, Properties.PvpQueueCashCost) => level.townHall!.PvpQueueCashCost,
        (StructType.Lab, Properties.QueueSize) => level.lab!.QueueSize,
        (StructType.Lab, Properties.PointsMultiplier) => (decimal)level.lab!.PointsMultiplier,
        (StructType.Evo, Properties.QualityUnlocked) => (int)level.evoChamber!.QualityUnlocked,
        (StructType.MiniJob, Properties.GeneratedJobLimit) => level.structInfo.Level,
        (StructType.TeamCenter, Properties.TeamCostLimit) => level.teamCenter!.TeamCostLimit,
        (StructType.Clan, Properties.MaxHelpersPerSolicitation) => level.clanHouse!.MaxHelpersPerSolicitation,
        (StructType.Clan, Properties.TeamDonationPowerLimit) => level.clanHouse!.TeamDonationPowerLimit,
        (StructType.ResearchHouse, Properties.ResearchSpeedMultiplier) => (decimal)level.researchHouse!.ResearchSpeedMultiplier,
        (StructType.BattleItemFactory, Properties.PowerLimit) => level.battleItemFactory!.PowerLimit,
        _ => 0,
    };

    /// <summary>
    /// Tells a property the kind lacks, shown as nothing, from one that gained nothing, shown as
    /// +0. A pair listed here but missing in Value would read +0.
    /// </summary>
    bool Has(Properties property) => (Type, property) switch
    {
        (StructType.ResourceGenerator, Properties.ProductionRate or Properties.Capacity) => true,
        (StructType.ResourceStorage, Properties.Capacity) => true,
        (StructType.Hospital, Properties.QueueSize or Properties.SecsToFullyHealMultiplier) => true,
        (StructType.Residence, Properties.NumMonsterSlots) => true,
        (StructType.TownHall, Properties.ResourceCapacity or Properties.PvpQueueCashCost) => true,
        (StructType.Lab, Properties.QueueSize or Properties.PointsMultiplier) => true,
        (StructType.MiniJob, Properties.GeneratedJobLimit) => true,
        (StructType.TeamCenter, Properties.TeamCostLimit) => true,
        (StructType.Clan, Properties.TeamDonationPowerLimit or Properties.MaxHelpersPerSolicitation) => true,
        (StructType.ResearchHouse, Properties.ResearchSpeedMultiplier) => true,
        (StructType.BattleItemFactory, Properties.PowerLimit) => true,
        _ => false,
    };

    /// <summary>
    /// Asked both for the scaling by 100 and for the percent sign, so that number and sign stay in
    /// step.
    /// </summary>
    static bool IsShare(Properties property) =>
        property is Properties.SecsToFullyHealMultiplier or Properties.PointsMultiplier or Properties.ResearchSpeedMultiplier;

    // With research

    /// <summary>Units an hour.</summary>
    public float ProductionRate => Production.PerHour(TQWhiteboard.records, level);

    /// <summary>Without a storage's part of what the town hall holds.</summary>
    public int StorageCapacity => Storages.OwnCapacity(TQWhiteboard.records, level);

    public int QueueSize => hospital is null ? 0 : Healing.Places(TQWhiteboard.records, hospital);

    /// <summary>What a generator has made since then.</summary>
    public int numResourcesAvailable(long LastRetrieved) => Production.Available(TQWhiteboard.records, level, LastRetrieved, TQUtil.timeNowMillis);

    // The town hall it needs

    public int GetMinimumTownHallLevel() => RequiredTownhallLevel(this);

    /// <summary>The lowest town hall that is asked for, directly or by the buildings that are asked for; 0 for none.</summary>
    public int RequiredTownhallLevel(TQFullBuildingProto givenBuilding)
    {
        var lowest = 0;
        foreach (var prereq in givenBuilding.prereqs)
        {
            if (prereq.PrereqGameType != GameType.Structure || Level(prereq.PrereqGameEntityId) is not { } needed) continue;
            // A town hall ends the search. Any other building is searched through its own
            // prerequisites, which must not lead back to it, or the recursion would not end.
            var level = needed.Type == StructType.TownHall ? needed.structInfo.Level : RequiredTownhallLevel(needed);
            // 0 means that a branch asks for no town hall, so it must not win as the lowest. With
            // a hall of level 4 asked for directly and a lab that needs level 3, the result is 3.
            if (level > 0 && (lowest == 0 || level < lowest)) lowest = level;
        }
        return lowest;
    }
}
