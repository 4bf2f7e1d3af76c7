using Com.Sorvik.Proto;

namespace Brindlecove;

// The wallet's cash and oil as they lie in the storages.
public sealed partial class TQBuildingManager
{
    readonly List<TQBuilding> storages = [];

    /// <summary>Those that hold something: also while they are upgraded, but not while they are built.</summary>
    public List<TQBuilding> GetAllStorageBuildings() =>
        [.. buildings.Values.Where(building => building.combinedProto is { storage.StructInfo.StructId: > 0 } && Working(building) is not null)];

    public List<ResourceStorageProto> GetAllStorages() => [.. GetAllStorageBuildings().Select(building => Working(building)!.storage!)];

    public List<TQBuilding> GetStorages(ResourceType resource) => [.. buildings.Values.Where(building => building.combinedProto?.storage?.ResourceType == resource)];

    /// <summary>Gives each storage an equal part. What a small one cannot hold goes to the larger ones.</summary>
    public void DistributeResource(ResourceType resource, int total)
    {
        if (TQWhiteboard.currCityType == CityType.NEUTRAL) return;
        storages.Clear();
        foreach (var building in buildings.Values)
            if (building is { storage: not null, combinedProto.storage: { } level } && level.ResourceType == resource) storages.Add(building);
        storages.Sort(static (a, b) => a.combinedProto!.storage!.Capacity.CompareTo(b.combinedProto!.storage!.Capacity));
        var left = (float)total;
        for (var i = 0; i < storages.Count; i++)
        {
            var amount = Math.Min(left / (storages.Count - i), storages[i].storage!.capacity);
            storages[i].storage!.SetAmount(amount);
            left -= amount;
        }
    }

    public void UpdateDistribution()
    {
        DistributeCash(TQResourceManager.resources[ResourceType.Cash]);
        DistributeOil(TQResourceManager.resources[ResourceType.Oil]);
    }

    void DistributeCash(int amount) => DistributeResource(ResourceType.Cash, amount);

    void DistributeOil(int amount) => DistributeResource(ResourceType.Oil, amount);
}
