using Com.Sorvik.Proto;

namespace Brindlecove.Rules;

/// <summary>What a won attack takes out of a generator: so much of what the attacker finds in it.</summary>
public readonly record struct Loot(FullUserStructureProto Building, ResourceType Type, int Available, int Stolen)
{
    /// <summary>All generators of an opponent that are complete, also those where there is nothing to take.</summary>
    public static IEnumerable<Loot> Of(IPlayerRecords attacker, PvpProto opponent, long now)
    {
        foreach (var building in opponent.UserStructure)
        {
            if (!building.IsComplete || attacker.Data.Building(building.StructId) is not { Kind: ResourceGeneratorProto generator } level) continue;
            var available = Production.Available(attacker, level, building.LastRetrieved, now);
            yield return new(building, generator.ResourceType, available, (int)MathF.Round(opponent.PercentageToStealFromGenerator * available));
        }
    }

    /// <summary>All that there is to take of a resource, from storages and generators.</summary>
    public static int Total(IPlayerRecords attacker, PvpProto opponent, ResourceType type, long now) =>
        (type == ResourceType.Cash ? opponent.ProspectiveCashStolenFromStorage : opponent.ProspectiveOilStolenFromStorage)
        + Of(attacker, opponent, now).Where(loot => loot.Type == type).Sum(loot => loot.Stolen);
}
