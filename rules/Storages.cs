using Com.Sorvik.Proto;

namespace Brindlecove.Rules;

/// <summary>How much of a resource there is room for, in storages and in the buildings that make it.</summary>
public static class Storages
{
    const int CapacityWithoutTownHall = 1000;

    /// <summary>What the player can keep. Gems and credits need no storage.</summary>
    public static int Capacity(IPlayerRecords player, ResourceType type)
    {
        if (type is not (ResourceType.Cash or ResourceType.Oil)) return int.MaxValue;
        var sum = 0;
        for (var i = 0; i < player.Buildings.Count; i++)
            if (Holds(player, player.Buildings[i], type)) sum += Capacity(player, player.Level(player.Buildings[i])!);
        return sum;
    }

    /// <summary>How much of an amount fits beside what the player has; the rest is lost.</summary>
    public static int Fitting(IPlayerRecords player, ResourceType type, int held, long amount) => (int)Math.Clamp((long)Capacity(player, type) - held, 0, Math.Max(0, amount));

    /// <summary>What a building of this level holds; nothing for kinds that hold nothing.</summary>
    public static int Capacity(IPlayerRecords player, BuildingLevel level) =>
        OwnCapacity(player, level) + (level.Kind is ResourceStorageProto storage ? TownHallShare(player, storage.ResourceType) : 0);

    /// <summary>The same without its part of what the town hall holds.</summary>
    public static int OwnCapacity(IPlayerRecords player, BuildingLevel level) => level.Kind switch
    {
        ResourceGeneratorProto generator => Grown(player, generator.Capacity, ResearchType.ResourceGeneratorStorage, generator.ResourceType),
        ResourceStorageProto storage => Grown(player, storage.Capacity, ResearchType.ResourceStorage, storage.ResourceType),
        MoneyTreeProto mine => Grown(player, mine.Capacity, ResearchType.ResourceGeneratorStorage, ResourceType.Gems),
        _ => 0,
    };

    static int Grown(IPlayerRecords player, int capacity, ResearchType type, ResourceType resource) =>
        Round.Nearest((player.Benefits.Share(type, resource) + 1) * capacity);

    // What the town hall itself holds is shared by the storages of a resource. A first storage would get all of it.
    static int TownHallShare(IPlayerRecords player, ResourceType type)
    {
        var storages = 0;
        for (var i = 0; i < player.Buildings.Count; i++)
            if (Holds(player, player.Buildings[i], type)) storages++;
        return (player.Working<TownHallProto>()?.ResourceCapacity ?? CapacityWithoutTownHall) / Math.Max(1, storages);
    }

    // Also while it is upgraded, but not while it is built.
    static bool Holds(IPlayerRecords player, FullUserStructureProto building, ResourceType type) =>
        player.Level(building)?.Kind is ResourceStorageProto storage && storage.ResourceType == type && player.WorkingLevel(building) is not null;
}
