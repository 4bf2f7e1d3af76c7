/*
 * Loads the player's town and answers questions about its buildings. LoadPlayerCity waits for the
 * server's reply, prepares the pictures, and only then lets BuildPlayerCity place one sprite node
 * for each known structure. The static lists and buildings are shared with the rest of the game,
 * and instance is set in OnCreate.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>The player's town.</summary>
[Pending("the town itself: loading, placing, building, guiding")]
public sealed partial class TQBuildingManager : Component
{
    public static TQBuildingManager? instance;

    public static TQBuilding? townHall, teamCenter, researchHouse;
    public static readonly List<TQBuilding> residences = [], enhanceLabs = [];

    /// <summary>What the player has placed in the first-run tutorial.</summary>
    public static readonly List<TQBuilding> buildingsBuiltInTutorial = [];

    public readonly Dictionary<string, TQBuilding> buildings = [];

    public static List<FullUserStructureProto> UserStructsList { get; set; } = [];
    public static List<StructureInfoProto.Types.StructType> UserStructTypesUnlockedList { get; set; } = [];

    /// <summary>
    /// These three go through Working, so a building being upgraded still counts with its former
    /// level.
    /// </summary>
    public static TownHallProto? currTownHall => Working(townHall)?.townHall;
    public static TeamCenterProto? currTeamCenter => Working(teamCenter)?.teamCenter;
    public static ResearchHouseProto? currResearchHouse => Working(researchHouse)?.researchHouse;

    /// <summary>
    /// Each unfinished structure takes one builder: with 2 builders and 1 unfinished structure, 1
    /// is free. Never below 0.
    /// </summary>
    [Pending("obstacles being removed")]
    public int buildersAvailable => Math.Max(0, TQWhiteboard.NumberOfBuilders - UserStructsList.Count(structure => !structure.IsComplete));

    /// <summary>
    /// Loads the player's town. The answer to a start-up request brings it along under the same tag; with an empty tag it is asked for.
    /// </summary>
    public Routine RunLoadPlayerCity(string tagString, bool fromBeginning) => Run(LoadPlayerCity(tagString));

    [Pending("obstacles, popups of the day")]
    IEnumerator<Wait> LoadPlayerCity(string tag)
    {
        var network = UWSNetworkManager.Instance;
        // An empty tag means that no reply is on its way, so the request is sent here and its own
        // tag is awaited. The local player must be known by then.
        if (tag.Length == 0)
        {
            var request = new LoadPlayerCityRequestProto { Sender = TQWhiteboard.localMup, CityOwnerUuid = TQWhiteboard.localMup!.UserUuid };
            tag = network.SendRequest(request, EventProtocolRequest.CLoadPlayerCityEvent);
        }
        LoadPlayerCityResponseProto? city = null;
        yield return Wait.Until(() => (city = network.GetResponse<LoadPlayerCityResponseProto>(tag)) is not null);
        if (city!.Status != ResponseStatus.Success)
        {
            TQSceneManager.ReconnectPopup();
            yield break;
        }
        // Structures without a known definition give null and drop out; Distinct keeps a picture
        // shared by several buildings from being prepared twice.
        var pictures = Atlas.Prepare(city.OwnerNormStructs.Select(PictureOf).OfType<string>().Distinct(), TownScene.PictureScale);
        yield return Wait.Until(() => pictures.IsCompleted);
        BuildPlayerCity(city);
    }

    [Pending("buildings that do something: these are pictures")]
    void BuildPlayerCity(LoadPlayerCityResponseProto city)
    {
        // Keeps every owned structure, even those skipped below, so buildersAvailable counts them
        // too.
        UserStructsList = [.. city.OwnerNormStructs];
        var grid = TQGridManager.instance!;
        // The home grid has to be set up before GridToWorld is asked for positions on it.
        grid.InitHome();
        foreach (var owned in city.OwnerNormStructs)
        {
            // A structure without a definition gets no node; this check is also what lets
            // PictureOf be taken as not null below.
            if (TQDataManager.instance.Get<TQFullBuildingProto>(owned.StructId)?.structInfo is not { } info) continue;
            var corner = grid.GridToWorld(new(owned.Coordinates.X, owned.Coordinates.Y));
            // Half the footprint, from corner to centre: 4 by 2 spaces of size 1 give (2, 0, 1).
            var middle = new System.Numerics.Vector3(info.Width, 0, info.Height) * (grid.spaceSize / 2);
            Node.Children.Add(new Node(info.Name) { Position = corner + middle, Components = { new WorldSprite(PictureOf(owned)!) } });
        }
    }

    /// <summary>
    /// Strips folder and extension, so "a/b/Tower.png" becomes "Tower"; null when the structure has
    /// no definition.
    /// </summary>
    static string? PictureOf(FullUserStructureProto owned) =>
        Path.GetFileNameWithoutExtension(TQDataManager.instance.Get<TQFullBuildingProto>(owned.StructId)?.structInfo.ImgName);

    /// <summary>
    /// An unfinished store counts only above level 1, where it is being upgraded rather than first
    /// built.
    /// </summary>
    public List<TQBuilding> GetAllStorageBuildings() =>
    [
        .. buildings.Values.Where(building => building.combinedProto is { storage: not null } level
            && (building.userStructProto is { IsComplete: true } || level.structInfo.Level > 1)),
    ];

    [Pending("an arrow to the shop or to a building")]
    public bool PointArrowToUpgradeStructId(int structId, int quantity) => false;

    [Pending("an arrow on a building, and the camera over it")]
    public bool MoveToStruct(int structId, int quantity) => false;

    [Pending("how many kinds of building may still be built")]
    public int CapacityForBuildings => 1;

    [Pending("ending the selection")]
    public void FullDeselect() { }

    protected override void OnCreate() => instance = this;

    /// <summary>
    /// While level 3 is under construction this gives level 2. It is null without a building, or
    /// when an unfinished one has no predecessor.
    /// </summary>
    static TQFullBuildingProto? Working(TQBuilding? building) =>
        building?.userStructProto is { IsComplete: false } ? building.combinedProto?.predecessor : building?.combinedProto;
}
