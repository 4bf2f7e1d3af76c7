using Brindlecove.Server;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove.App;

/// <summary>Towns without a server, to look at: nothing in them can be changed.</summary>
public static class TownPages
{
    const long Minute = 60_000;

    static readonly Lazy<Content> content = new(() => Content.Load(ServerOptions.ShippedContent));

    /// <summary>What every player starts with, an hour later.</summary>
    public static Node New()
    {
        var start = content.Value.Own.NewPlayer;
        var city = new LoadPlayerCityResponseProto { Status = ResponseStatus.Success, Obstacles = { start.Obstacles } };
        foreach (var building in start.Buildings) city.OwnerNormStructs.Add(Owned(building.StructId, (int)building.Coordinates.X, (int)building.Coordinates.Y));
        return Make(city, start.Monsters);
    }

    /// <summary>The same with a building from the shop that looks for its place.</summary>
    public static Node Buying()
    {
        var page = New();
        page.GetBelow<Builder>()!.Buying = 1;
        return page;
    }

    /// <summary>The largest town there can be: 60 buildings at their highest level, some of them being built, and 40 Zindles out for a walk.</summary>
    public static Node Grown()
    {
        var city = new LoadPlayerCityResponseProto { Status = ResponseStatus.Success };
        var kinds = content.Value.Data.AllStorages.Select(level => level.StructInfo).Concat(content.Value.Data.AllGenerators.Select(level => level.StructInfo))
            .Concat(content.Value.Data.AllResidences.Select(level => level.StructInfo)).Concat(content.Value.Data.AllHospitals.Select(level => level.StructInfo))
            .Concat(content.Value.Data.AllLabs.Select(level => level.StructInfo)).Concat(content.Value.Data.AllClanHouses.Select(level => level.StructInfo))
            .Concat(content.Value.Data.AllResearchHouses.Select(level => level.StructInfo)).Concat(content.Value.Data.AllTeamCenters.Select(level => level.StructInfo))
            .Where(level => level.SuccessorStructId == 0).ToArray();
        city.OwnerNormStructs.Add(Owned(content.Value.Data.AllTownHalls[^1].StructInfo.StructId, 9, 9));
        int[] places = [4, 6, 9, 11, 14, 16, 19, 21];
        foreach (var x in places)
            foreach (var y in places)
            {
                if (x is 9 or 11 && y is 9 or 11 || city.OwnerNormStructs.Count == 60) continue;
                var count = city.OwnerNormStructs.Count;
                var building = Owned(kinds[count % kinds.Length].StructId, x, y);
                if (count % 20 == 7) (building.IsComplete, building.PurchaseTime) = (false, TQUtil.timeNowMillis - 20 * Minute);
                city.OwnerNormStructs.Add(building);
            }
        var zindles = content.Value.Data.AllMonsters.Take(40).Select(kind => new FullUserMonsterProto
        {
            UserMonsterUuid = $"zindle {kind.MonsterId}", MonsterId = kind.MonsterId, IsComplete = true, CurrentLvl = 1, CurrentHealth = 1,
        });
        return Make(city, zindles);
    }

    static Node Make(LoadPlayerCityResponseProto city, IEnumerable<FullUserMonsterProto> zindles) => new("Page")
    {
        Children = { SampleTown.Make(), TownHud.Make(), new Node("Builder") { Components = { new Builder(city, [.. zindles]) } } },
    };

    static FullUserStructureProto Owned(int structId, int x, int y) => new()
    {
        UserStructUuid = $"{structId} {x} {y}", StructId = structId, Coordinates = new() { X = x, Y = y }, IsComplete = true, LastRetrieved = TQUtil.timeNowMillis - 60 * Minute,
    };

    sealed class Builder(LoadPlayerCityResponseProto city, List<FullUserMonsterProto> zindles) : Component
    {
        public int Buying { get; set; }

        protected override void OnStart()
        {
            var town = TQBuildingManager.instance!;
            town.BuildPlayerCity(city);
            foreach (var zindle in zindles) town.AddMonsterToScene(new PZMonster(zindle), town.playerUnits);
            town.UpdateDistribution();
            if (Buying > 0) town.MakeHoverBuilding(TQDataManager.instance.Get<TQFullBuildingProto>(Buying)!, centerCamera: true);
        }
    }
}
