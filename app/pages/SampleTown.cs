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
    public static Node Make(params int[] structIds) =>
        Make(new StartupResponseProto { Sender = new() { UserUuid = "me", Name = "Pickle", Level = 17, Experience = 340, Cash = 48_250, Oil = 12_900, Gems = 364, GachaCredits = 7 } },
            structIds.Length > 0 ? structIds : DayOld);

    /// <summary>The town of whom a start-up brings, in which every manager knows its part.</summary>
    public static Node Make(StartupResponseProto startup, int[] structIds)
    {
        (startup.StartupConstants, startup.StaticDataStuffProto) = (content.Value.Constants, content.Value.Data);
        Game.Root.GetOrAdd<TQGameInitializer>();
        var town = new Node("SampleTown") { Children = { GameScene.Managers(), TownScene.Make() } };
        Game.Root.Children.Add(town);
        TQWhiteboard.Init(startup);
        foreach (var step in ZIVLoader.HandOver(startup)) step();
        var city = new LoadPlayerCityResponseProto { Status = ResponseStatus.Success };
        var free = 0;
        foreach (var id in structIds) city.OwnerNormStructs.Add(Record(id, id is >= 500 and < 600 ? (9, 9) : places[free++]));
        city.Obstacles.Add(new UserObstacleProto { UserObstacleUuid = "tree", ObstacleId = 1, Coordinates = new() { X = 1, Y = 9 } });
        TQBuildingManager.instance!.BuildPlayerCity(city);
        var user = startup.Sender;
        // Whatever is bought in a sample town fits.
        foreach (var resource in (ResourceType[])[ResourceType.Cash, ResourceType.Oil])
            TQResourceManager.maxes[resource] = Math.Max(60_000, TQResourceManager.maxes[resource]);
        TQResourceManager.instance!.Init(user.Level, user.Experience, user.Cash, user.Oil, user.Gems, user.GachaCredits);
        return town;
    }

    /// <summary>The building of this level or, while that is being built, on its way there.</summary>
    public static TQBuilding Find(int structId) => TQBuildingManager.instance!.buildings.Values.First(building => building.combinedProto!.structId == structId);

    /// <summary>The id of the building of this level; there is never more than one.</summary>
    public static string UuidOf(int structId) => $"building {structId}";

    static FullUserStructureProto Record(int structId, (int X, int Y) place) => new()
    {
        UserStructUuid = UuidOf(structId), StructId = structId, IsComplete = true, Coordinates = new() { X = place.X, Y = place.Y }, LastRetrieved = TQUtil.timeNowMillis, PurchaseTime = TQUtil.timeNowMillis,
    };
}
