using Brindlecove.Server;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove.App;

/// <summary>A town for pages and tests of its screens: the game's own data, a player with a full wallet, and these buildings.</summary>
public static class SampleTown
{
    static readonly Lazy<Content> content = new(() => Content.Load(ServerOptions.ShippedContent));

    /// <summary>What a player has who has played for a day.</summary>
    public static readonly int[] DayOld = [502, 1000, 401, 825, 701, 702, 202, 302, 2, 3, 102, 103, 600];

    /// <summary>Room for buildings between the roads, from the middle outwards.</summary>
    static readonly (int X, int Y)[] places =
    [
        .. from x in (int[])[4, 6, 9, 11, 14, 16, 19, 21]
           from y in (int[])[4, 6, 9, 11, 14, 16, 19, 21]
           where x is not (9 or 11) || y is not (9 or 11)
           orderby Math.Abs(x - 12) + Math.Abs(y - 12), x
           select (x, y),
    ];

    /// <summary>The town with its managers, for the page to stand on.</summary>
    public static Node Make(params int[] structIds)
    {
        TQWhiteboard.localUser = new FullUserProto { UserUuid = "me", Name = "Pickle" };
        TQWhiteboard.Init(new StartupResponseProto { StartupConstants = content.Value.Constants, StaticDataStuffProto = content.Value.Data });
        TQDataManager.instance.LoadStaticData(content.Value.Data);
        var wallet = new TQResourceManager();
        var town = new Node("SampleTown")
        {
            Children =
            {
                new Node("Managers")
                {
                    Components =
                    {
                        wallet, new TQBuildingManager(), new TQMonsterManager(), new TQResearchManager(), new TQItemManager(), new TQTutorialManager(),
                        new TQNewHospitalManager(), new TQMiniJobManager(), new TQClanManager(),
                    },
                },
                TownScene.Make(),
            },
        };
        Game.Root.Children.Add(town);
        var city = new LoadPlayerCityResponseProto { Status = ResponseStatus.Success };
        var free = 0;
        foreach (var id in structIds.Length > 0 ? structIds : DayOld) city.OwnerNormStructs.Add(Record(id, id is >= 500 and < 600 ? (9, 9) : places[free++]));
        city.Obstacles.Add(new UserObstacleProto { UserObstacleUuid = "tree", ObstacleId = 1, Coordinates = new() { X = 1, Y = 9 } });
        TQBuildingManager.instance!.BuildPlayerCity(city);
        (TQResourceManager.maxes[ResourceType.Cash], TQResourceManager.maxes[ResourceType.Oil]) = (60_000, 60_000);
        wallet.Init(17, 340, 48_250, 12_900, 364, 7);
        return town;
    }

    /// <summary>The building of this level or, while that is being built, on its way there.</summary>
    public static TQBuilding Find(int structId) => TQBuildingManager.instance!.buildings.Values.First(building => building.combinedProto!.structId == structId);

    static FullUserStructureProto Record(int structId, (int X, int Y) place) => new()
    {
        UserStructUuid = $"{structId} at {place}", StructId = structId, IsComplete = true, Coordinates = new() { X = place.X, Y = place.Y }, LastRetrieved = TQUtil.timeNowMillis, PurchaseTime = TQUtil.timeNowMillis,
    };
}
