/*
 * Turns the server's answer into a standing town. LoadPlayerCity asks for the record if need be,
 * waits for it and then for the pictures; only then does BuildPlayerCity clear the old town and
 * put up the new one, without a frame in between. A failed load ends before that and leaves the
 * old town as it was. New obstacles are proposed last, as they need to know which cells are taken.
 * MakeBuilding and MakeObstacle take an object from the pool, initialise it and enter it in the
 * grid.
 */
using System.Numerics;
using Com.Sorvik.Proto;
using Engine;
using StructType = Com.Sorvik.Proto.StructureInfoProto.Types.StructType;

namespace Brindlecove;

// From the server's record of the town to the town itself.
public sealed partial class TQBuildingManager
{
    /// <summary>
    /// Loads the player's town. The answer to a start-up request brings it along under the same tag; with an empty tag it is asked for.
    /// </summary>
    public Routine RunLoadPlayerCity(string tagString) => Run(LoadPlayerCity(tagString));

    IEnumerator<Wait> LoadPlayerCity(string tag)
    {
        var network = UWSNetworkManager.Instance;
        if (tag.Length == 0)
        {
            // No request is under way yet, so one is sent and its tag replaces the empty one; from
            // there on both cases run alike.
            var request = new LoadPlayerCityRequestProto { Sender = TQWhiteboard.localMup, CityOwnerUuid = TQWhiteboard.localMup!.UserUuid };
            tag = network.SendRequest(request, EventProtocolRequest.CLoadPlayerCityEvent);
        }
        LoadPlayerCityResponseProto? city = null;
        yield return Wait.Until(() => (city = network.GetResponse<LoadPlayerCityResponseProto>(tag)) is not null);
        if (city!.Status != ResponseStatus.Success)
        {
            TQUtil.LogError($"Problem loading player city: {city.Status}");
            TQSceneManager.ReconnectPopup();
            yield break;
        }
        var pictures = Atlas.Prepare(PicturesOf(city), TownScene.PictureScale);
        yield return Wait.Until(() => pictures.IsCompleted);
        BuildPlayerCity(city);
        Run(SpawnObstacles());
        UpdateDistribution();
        if (!TQTutorialManager.IsOn) TQActionManager.Popup.CloseAllPopups?.Invoke();
        TQUIManager.instance?.ShowAppLaunchPopups();
    }

    static IEnumerable<string> PicturesOf(LoadPlayerCityResponseProto city)
    {
        var data = TQDataManager.instance;
        var levels = city.OwnerNormStructs.Select(owned => data.Get<TQFullBuildingProto>(owned.StructId)?.structInfo).OfType<StructureInfoProto>().ToList();
        var obstacles = city.Obstacles.Select(owned => data.Get<ObstacleProto>(owned.ObstacleId)?.ImgName).OfType<string>();
        // A level of 3 by 4 cells asks for its own picture, 3x4shadow and 3x4dark. Names without
        // art are dropped, and buildings of one size share their shadows.
        return levels.SelectMany(level => (string[])[level.ImgName, $"{level.Width}x{level.Height}shadow", $"{level.Width}x{level.Height}dark"])
            .Concat(obstacles).Select(TQUtil.StripExtensions).Distinct().Where(Art.Has).SelectMany(LivingSprite.PicturesOf);
    }

    /// <summary>Replaces the town by the one of the record.</summary>
    public void BuildPlayerCity(LoadPlayerCityResponseProto city)
    {
        RecycleCity();
        grid.InitHome();
        // The list is copied but the records are shared: later additions leave the message alone,
        // while coordinates set by MakeBuilding show in both.
        UserStructsList = [.. city.OwnerNormStructs];
        // Obstacles come first, so that their cells are taken when a building without a place
        // looks for one.
        foreach (var record in city.Obstacles) MakeObstacle(record);
        // Whatever has no place yet finds one among all the others.
        foreach (var record in city.OwnerNormStructs.OrderByDescending(HasPlace))
        {
            // MakeBuilding relies on the game data being there, so an unknown building is passed
            // over. Its record stays in UserStructsList.
            if (!TQDataManager.instance.Has<TQFullBuildingProto>(record.StructId))
            {
                TQUtil.LogError($"There is no building #{record.StructId}");
                continue;
            }
            var building = MakeBuilding(record);
            if (record.IsComplete) building.combinedProto!.setPredeccesorsComplete(true);
            Register(building);
        }
        AddTeam();
        TQResourceManager.instance?.DetermineResourceMaxima();
        RefreshUpgradeStatus();
        TQTutorialManager.instance?.OnLoadPlayerCityReceived();
        TQActionManager.Loading.OnBuildingsLoaded?.Invoke();
        if (TQAchievementManager.instance is { } achievements) Run(achievements.CheckForAlreadyCompletedSquadAchievements());
        TQClanManager.instance?.UpdateClanDataAndCleanup();
    }

    /// <summary>Gives everything in town back to the pool.</summary>
    public void RecycleCity()
    {
        // The objects go back before the collections that lead to them are emptied. ToList makes a
        // copy, so these may change during the loop.
        foreach (var building in buildings.Values.Concat(obstacles).ToList()) building.Pool();
        foreach (var unit in playerUnits.Values) unit.Pool();
        buildings.Clear();
        obstacles.Clear();
        playerUnits.Clear();
        residences.Clear();
        TQResidenceManager.instance?.residences.Clear();
        collectors.Clear();
        enhanceLabs.Clear();
        underConstructionlist.Clear();
    }

    /// <summary>Places one building of the player's. One without a place gets the nearest free one to the middle of the screen.</summary>
    public TQBuilding MakeBuilding(FullUserStructureProto record)
    {
        var info = TQDataManager.instance.Get<TQFullBuildingProto>(record.StructId)!.structInfo;
        var hasPlace = HasPlace(record);
        // The place is written into the record itself, because Take and the grid read it from
        // there. If there is no room, a blank node is used.
        if (!hasPlace) record.Coordinates = (FindSpaceInRange(info.Width, info.Height, CellInView) ?? new TQGridNode()).ToCoordinates();
        var building = Take(record.Coordinates!);
        building.Init(record);
        grid.AddBuilding(building, (int)record.Coordinates!.X, (int)record.Coordinates.Y, building.width, building.length);
        buildings.TryAdd(record.UserStructUuid, building);
        // Only a place chosen here is sent; one that came with the record is not.
        if (!hasPlace) building.SendBuildingMovedRequest();
        return building;
    }

    /// <summary>
    /// Both coordinates at zero count as no place, even though other cells on the edge are valid:
    /// (0, 3) is a place if the grid has it, (0, 0) is not.
    /// </summary>
    static bool HasPlace(FullUserStructureProto record) =>
        record.Coordinates is { } place && place is not { X: 0, Y: 0 } && grid.OnGrid((int)place.X, (int)place.Y);

    public void MakeObstacle(UserObstacleProto record)
    {
        if (!TQDataManager.instance.Has<ObstacleProto>(record.ObstacleId))
        {
            TQUtil.LogError($"There is no obstacle #{record.ObstacleId}");
            return;
        }
        var building = Take(record.Coordinates);
        building.Init(record);
        PlaceObstacle(building, record.Coordinates);
    }

    void PlaceObstacle(TQBuilding building, CoordinateProto place)
    {
        // The building must have been through Init, since its width and length decide which cells
        // are taken.
        grid.AddBuilding(building, (int)place.X, (int)place.Y, building.width, building.length);
        obstacles.Add(building);
    }

    /// <summary>A building from the pool at the corner of a cell.</summary>
    static TQBuilding Take(CoordinateProto cell) =>
        TQPoolManager.instance.Get(TQBuilding.Template, grid.GridToWorld(new Vector2(cell.X, cell.Y)), buildingParent).Node.Get<TQBuilding>()!;
}
