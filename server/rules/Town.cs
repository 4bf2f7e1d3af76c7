using Com.Sorvik.Proto;
using StructType = Com.Sorvik.Proto.StructureInfoProto.Types.StructType;

namespace Brindlecove.Server;

/// <summary>A player's town, and what may be done in it.</summary>
sealed class Town(Turn turn, Player player)
{
    const int CapacityWithoutTownHall = 1000;

    readonly IPlayerRecords records = turn.RecordsOf(player);

    public Town(Turn turn) : this(turn, turn.Player) { }

    IList<FullUserStructureProto> Buildings => player.Town.OwnerNormStructs;

    IList<UserObstacleProto> Obstacles => player.Town.Obstacles;

    // Buildings

    public FullUserStructureProto Building(string id) =>
        Buildings.FirstOrDefault(building => building.UserStructUuid == id) ?? throw new Refusal(ResponseStatus.FailNotUsersStruct);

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

    /// <summary>The level that a building has or is getting.</summary>
    public BuildingLevel Level(FullUserStructureProto building) => turn.Content.Building(building.StructId)!;

    /// <summary>The level at which it works: while it is built or upgraded, the one before.</summary>
    public BuildingLevel? WorkingLevel(FullUserStructureProto building) =>
        building.IsComplete ? Level(building) : turn.Content.Building(Level(building).Info.PredecessorStructId);

    public void Complete(FullUserStructureProto building)
    {
        building.IsComplete = true;
        building.LastRetrieved = turn.Now;
        Running.Ended(player, GameActionType.UpgradeStruct, building.UserStructUuid);
    }

    TownHallProto? TownHall => Buildings.Select(WorkingLevel).Select(level => level?.Kind).OfType<TownHallProto>().FirstOrDefault();

    // Builders

    public long BuildTime(BuildingLevel level) =>
        (long)(records.Benefits.Reduced(ResearchType.IncreaseConstructionSpeed) * (level.Info.MinutesToBuild * 60)) * 1000;

    public long TimeLeft(FullUserStructureProto building) => building.IsComplete ? 0
        : Timers.Left(turn, player, GameActionType.UpgradeStruct, building.UserStructUuid, building.PurchaseTime, BuildTime(Level(building)));

    public long TimeLeft(UserObstacleProto obstacle) => obstacle.RemovalStartTime <= 0 ? 0
        : Timers.Left(turn, player, GameActionType.RemoveObstacle, obstacle.UserObstacleUuid, obstacle.RemovalStartTime, Kind(obstacle).SecondsToRemove * 1000L);

    /// <summary>Refuses when every builder is at work. There is one from the start, and one more for each such item.</summary>
    public void NeedBuilder()
    {
        var builders = 1 + player.Belongings.UserItems
            .Where(item => turn.Content.Items.GetValueOrDefault(item.ItemId)?.ItemType == ItemType.Builder).Sum(item => item.Quantity);
        Refusal.If(Buildings.Count(building => TimeLeft(building) > 0) + Obstacles.Count(obstacle => TimeLeft(obstacle) > 0) >= builders,
            ResponseStatus.FailAlreadyStarted);
    }

    // Limits and requirements

    /// <summary>Refuses another building of this kind when the town hall allows no more.</summary>
    public void NeedRoomFor(BuildingLevel level)
    {
        var first = First(level).Id;
        Refusal.If(Buildings.Count(building => First(Level(building)).Id == first) >= Most(level), ResponseStatus.FailAtMaxLevelAlready);
    }

    /// <summary>Refuses what the player is not ready for.</summary>
    public void NeedAllOf(IEnumerable<PrereqProto> requirements) => Refusal.If(!requirements.All(Meets), ResponseStatus.FailNotEnabled);

    public void NeedRequirements(GameType type, int id) => NeedAllOf(turn.Content.Requirements[(type, id)]);

    int Most(BuildingLevel level) => TownHall is not { } hall ? 1 : level.Kind switch
    {
        ResourceGeneratorProto { ResourceType: ResourceType.Cash } => hall.NumResourceOneGenerators,
        ResourceGeneratorProto { ResourceType: ResourceType.Oil } => hall.NumResourceTwoGenerators,
        ResourceStorageProto { ResourceType: ResourceType.Cash } => hall.NumResourceOneStorages,
        ResourceStorageProto { ResourceType: ResourceType.Oil } => hall.NumResourceTwoStorages,
        HospitalProto => hall.NumHospitals + records.Benefits.Amount(ResearchType.NumberOfHospitals),
        ResidenceProto => hall.NumResidences,
        _ => 1,
    };

    bool Meets(PrereqProto requirement) => requirement.Quantity <= requirement.PrereqGameType switch
    {
        GameType.Structure => CountFor(requirement.PrereqGameEntityId),
        GameType.Research => HasResearched(requirement.PrereqGameEntityId) ? 1 : 0,
        GameType.Task => player.Belongings.CompletedTasks.Any(task => task.TaskId == requirement.PrereqGameEntityId) ? 1 : 0,
        _ => 0,
    };

    // A building under construction counts for all levels below the one it is getting, and for that one when another has reached it.
    int CountFor(int structId)
    {
        if (turn.Content.Building(structId) is not { } needed) return 0;
        var isReached = Buildings.Any(building => building.IsComplete && Chain(Level(building)).Contains(needed));
        return Buildings.Select(Level).Count(level => Chain(level).Contains(needed) && (level != needed || isReached));
    }

    bool HasResearched(int id)
    {
        var needed = turn.Content.Research[id];
        return player.Belongings.UserResearchs.Select(record => records.Benefits.Held(record)).Any(held => held?.Name == needed.Name && held.Level >= needed.Level);
    }

    // A level and all below it.
    IEnumerable<BuildingLevel> Chain(BuildingLevel? level)
    {
        for (; level is not null; level = turn.Content.Building(level.Info.PredecessorStructId)) yield return level;
    }

    BuildingLevel First(BuildingLevel level) => Chain(level).Last();

    // Resources

    /// <summary>How much of a resource the player can keep. Gems and credits need no storage.</summary>
    public int Capacity(ResourceType type)
    {
        if (type is not (ResourceType.Cash or ResourceType.Oil)) return int.MaxValue;
        var storages = Buildings.Where(building => WorkingLevel(building) is not null).Select(building => Level(building).Kind)
            .OfType<ResourceStorageProto>().Where(storage => storage.ResourceType == type).ToList();
        var bonus = records.Benefits.Share(ResearchType.ResourceStorage, type);
        var share = storages.Count == 0 ? 0 : (TownHall?.ResourceCapacity ?? CapacityWithoutTownHall) / storages.Count;
        return storages.Sum(storage => Nearest((bonus + 1) * storage.Capacity) + share);
    }

    /// <summary>What a building makes in an hour, and how much it holds; nothing for those that make nothing.</summary>
    public (ResourceType Type, float PerHour, int Capacity)? Production(FullUserStructureProto building) => Level(building).Kind switch
    {
        ResourceGeneratorProto generator => Production(generator.ResourceType, generator.ProductionRate, generator.Capacity),
        MoneyTreeProto tree => Production(ResourceType.Gems, tree.ProductionRate, tree.Capacity),
        _ => null,
    };

    /// <summary>When it makes nothing more; only gem mines run dry.</summary>
    public long LastMoment(FullUserStructureProto building) =>
        Level(building).Kind is MoneyTreeProto tree ? building.PurchaseTime + tree.DaysOfDuration * 86_400_000L : long.MaxValue;

    (ResourceType, float, int) Production(ResourceType type, float perHour, int capacity) => (type,
        perHour * (1 + records.Benefits.Share(ResearchType.ResourceProduction, type)),
        Nearest((records.Benefits.Share(ResearchType.ResourceGeneratorStorage, type) + 1) * capacity));

    static int Nearest(float value) => (int)MathF.Round(value);

    // The ground

    public ObstacleProto Kind(UserObstacleProto obstacle) => turn.Content.Obstacles[obstacle.ObstacleId];

    public UserObstacleProto Obstacle(string id) =>
        Obstacles.FirstOrDefault(obstacle => obstacle.UserObstacleUuid == id) ?? throw new Refusal(ResponseStatus.FailDoesntExist);

    /// <summary>A place as a whole cell.</summary>
    public static CoordinateProto Cell(CoordinateProto place) => new() { X = (int)place.X, Y = (int)place.Y };

    /// <summary>Whether something fits there: on the ground, off the roads, and beside all else than itself.</summary>
    public bool HasSpace(CoordinateProto? place, int width, int height, FullUserStructureProto? itself = null)
    {
        var ground = turn.Content.Own.NewPlayer;
        var wanted = new Area(place, width, height);
        return place is not null && wanted.X >= 0 && wanted.Y >= 0 && wanted.X <= ground.GridSize - width && wanted.Y <= ground.GridSize - height
            && !ground.RoadLines.Any(line => wanted.Crosses(line))
            && !Buildings.Any(building => building != itself && wanted.Overlaps(new(building.Coordinates, Level(building).Info.Width, Level(building).Info.Height)))
            && !Obstacles.Any(obstacle => wanted.Overlaps(new(obstacle.Coordinates, Kind(obstacle).Width, Kind(obstacle).Height)));
    }

    readonly record struct Area(int X, int Y, int Width, int Height)
    {
        public Area(CoordinateProto? corner, int width, int height) : this((int)(corner?.X ?? 0), (int)(corner?.Y ?? 0), width, height) { }

        public bool Crosses(int line) => line >= X && line < X + Width || line >= Y && line < Y + Height;

        public bool Overlaps(Area other) => X < other.X + other.Width && other.X < X + Width && Y < other.Y + other.Height && other.Y < Y + Height;
    }
}
