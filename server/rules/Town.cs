/*
 * Reads and changes the building and obstacle lists in the player's own record, for the length of
 * one turn. Nothing here ticks: time left is worked out from stored start times on each call, and
 * a building stays unfinished until Complete is called, even when its time is up. The Need methods
 * throw a Refusal, while HasSpace only answers. Add asks none of them, so whoever builds has to
 * check first.
 */
using Com.Sorvik.Proto;

namespace Brindlecove.Server;

/// <summary>A player's town, and what may be done in it.</summary>
sealed class Town(Turn turn, Player player)
{
    readonly IPlayerRecords records = turn.RecordsOf(player);

    public Town(Turn turn) : this(turn, turn.Player) { }

    IList<FullUserStructureProto> Buildings => player.Town.OwnerNormStructs;

    IList<UserObstacleProto> Obstacles => player.Town.Obstacles;

    // Buildings

    public FullUserStructureProto Building(string id) =>
        Buildings.FirstOrDefault(building => building.UserStructUuid == id) ?? throw new Refusal(ResponseStatus.FailNotUsersStruct);

    /// <summary>
    /// PurchaseTime is where TimeLeft starts counting for an unfinished building. The place is cut
    /// to a whole cell before it is kept.
    /// </summary>
    public FullUserStructureProto Add(int structId, CoordinateProto place, bool isComplete)
    {
        var building = new FullUserStructureProto
        {
            UserStructUuid = $"{Guid.NewGuid()}",
            UserUuid = player.Id,
            StructId = structId,
            Coordinates = Cell(place),
            IsComplete = isComplete,
            PurchaseTime = turn.Now,
            LastRetrieved = turn.Now,
        };
        Buildings.Add(building);
        return building;
    }

    /// <summary>A finished building whose generator is full, so that a new town begins with a harvest.</summary>
    public void AddFull(int structId, CoordinateProto place)
    {
        var building = Add(structId, place, isComplete: true);
        var level = Level(building);
        // Moves the last harvest back by the time it takes to fill up: a capacity of 2000 at 1000
        // an hour gives 7,200,000 ms. The extra second outweighs the fraction lost in the cast.
        if (level.Kind is ResourceGeneratorProto) building.LastRetrieved -= (long)(Storages.OwnCapacity(records, level) / Production.PerHour(records, level) * 3_600_000) + 1000;
    }

    /// <summary>The level that a building has or is getting.</summary>
    public BuildingLevel Level(FullUserStructureProto building) => turn.Content.Building(building.StructId)!;

    public void Complete(FullUserStructureProto building)
    {
        // Until now it healed as fast as before.
        Hospitals.Note(turn, player, building.UserStructUuid);
        building.IsComplete = true;
        // Production counts from here, not from when the work began.
        building.LastRetrieved = turn.Now;
        // Help and items in use are matched by action and building id, so any left behind would
        // still count for a later upgrade under the same id.
        Running.Ended(turn, player, GameActionType.UpgradeStruct, building.UserStructUuid);
        new Deeds(turn, player).Upgraded(building);
    }

    // Builders

    public long TimeLeft(FullUserStructureProto building) => building.IsComplete ? 0
        : Timers.Left(turn, player, GameActionType.UpgradeStruct, building.UserStructUuid, building.PurchaseTime, Builders.Milliseconds(records, Level(building).Info));

    /// <summary>
    /// 0 means either that removal has not begun or that its time is up, and in both cases no
    /// builder is busy with it.
    /// </summary>
    public long TimeLeft(UserObstacleProto obstacle) => obstacle.RemovalStartTime <= 0 ? 0
        : Timers.Left(turn, player, GameActionType.RemoveObstacle, obstacle.UserObstacleUuid, obstacle.RemovalStartTime, Kind(obstacle).SecondsToRemove * 1000L);

    /// <summary>Refuses when every builder is at work.</summary>
    public void NeedBuilder() => Refusal.If(
        Buildings.Count(building => TimeLeft(building) > 0) + Obstacles.Count(obstacle => TimeLeft(obstacle) > 0) >= Builders.Count(records),
        ResponseStatus.FailAlreadyStarted);

    /// <summary>Refuses another building of this kind when the town hall allows no more.</summary>
    public void NeedRoomFor(BuildingLevel level) => Refusal.If(
        TownLimits.Count(records, level) >= (records.Working<TownHallProto>() is { } hall ? TownLimits.Most(records, level, hall) : 1),
        ResponseStatus.FailAtMaxLevelAlready);

    /// <summary>Refuses what the player is not ready for.</summary>
    public void NeedRequirements(GameType type, int id) => Refusal.If(!Requirements.AreMet(records, type, id), ResponseStatus.FailNotEnabled);

    // The ground

    public ObstacleProto Kind(UserObstacleProto obstacle) => turn.Content.Obstacles[obstacle.ObstacleId];

    /// <summary>
    /// Searches this player's obstacles only, so somebody else's id is refused just like an unknown
    /// one.
    /// </summary>
    public UserObstacleProto Obstacle(string id) =>
        Obstacles.FirstOrDefault(obstacle => obstacle.UserObstacleUuid == id) ?? throw new Refusal(ResponseStatus.FailDoesntExist);

    /// <summary>A place as a whole cell.</summary>
    public static CoordinateProto Cell(CoordinateProto place) => new() { X = (int)place.X, Y = (int)place.Y };

    /// <summary>Whether something fits there: on the ground, off the roads, and beside all else than itself.</summary>
    public bool HasSpace(CoordinateProto? place, int width, int height, FullUserStructureProto? itself = null)
    {
        var ground = turn.Content.Own.NewPlayer;
        // Cuts fractions the same way as Cell, so the cells tested are those that Add keeps. A
        // missing place becomes 0, 0 here and is turned down below.
        var wanted = new Area(place, width, height);
        // On a grid of 24 a building 3 wide may start at 21 at most. Unfinished buildings take up
        // their ground too. The building to leave out is compared by reference, so it must be the
        // very object from the player's list; a clone would collide with itself.
        return place is not null && wanted.X >= 0 && wanted.Y >= 0 && wanted.X <= ground.GridSize - width && wanted.Y <= ground.GridSize - height
            && !ground.RoadLines.Any(line => wanted.Crosses(line))
            && !Buildings.Any(building => building != itself && wanted.Overlaps(new(building.Coordinates, Level(building).Info.Width, Level(building).Info.Height)))
            && !Obstacles.Any(obstacle => wanted.Overlaps(new(obstacle.Coordinates, Kind(obstacle).Width, Kind(obstacle).Height)));
    }

    readonly record struct Area(int X, int Y, int Width, int Height)
    {
        public Area(CoordinateProto? corner, int width, int height) : this((int)(corner?.X ?? 0), (int)(corner?.Y ?? 0), width, height) { }

        public bool Crosses(int line) => line >= X && line < X + Width || line >= Y && line < Y + Height;

        /// <summary>
        /// Edges may touch: an area at X 0 that is 3 wide leaves X 3 free for its neighbour.
        /// </summary>
        public bool Overlaps(Area other) => X < other.X + other.Width && other.X < X + Width && Y < other.Y + other.Height && other.Y < Y + Height;
    }
}
