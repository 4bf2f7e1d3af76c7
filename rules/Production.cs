using Com.Sorvik.Proto;

namespace Brindlecove.Rules;

/// <summary>What buildings make.</summary>
public static class Production
{
    /// <summary>What a building of this level makes; none for those that make nothing.</summary>
    public static ResourceType? Type(BuildingLevel level) => level.Kind switch
    {
        ResourceGeneratorProto generator => generator.ResourceType,
        MoneyTreeProto => ResourceType.Gems,
        _ => null,
    };

    public static float PerHour(IPlayerRecords player, BuildingLevel level) => level.Kind switch
    {
        ResourceGeneratorProto generator => generator.ProductionRate * (1 + player.Benefits.Share(ResearchType.ResourceProduction, generator.ResourceType)),
        MoneyTreeProto mine => mine.ProductionRate * (1 + player.Benefits.Share(ResearchType.ResourceProduction, ResourceType.Gems)),
        _ => 0,
    };

    /// <summary>What a generator has made since it was emptied, as far as it holds that.</summary>
    public static int Available(IPlayerRecords player, BuildingLevel level, long emptied, long now) => level.Kind is not ResourceGeneratorProto ? 0
        : (int)Math.Min(MathF.Round(PerHour(player, level) / 3600 * ((float)Math.Max(0, now - emptied) / 1000)), Storages.OwnCapacity(player, level));

    /// <summary>When a building makes nothing more; only gem mines run dry.</summary>
    public static long End(IPlayerRecords player, FullUserStructureProto building) =>
        player.Level(building)?.Kind is MoneyTreeProto mine ? building.PurchaseTime + mine.DaysOfDuration * 86_400_000L : long.MaxValue;
}
