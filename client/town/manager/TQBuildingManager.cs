using Com.Sorvik.Proto;
using Engine;
using StructType = Com.Sorvik.Proto.StructureInfoProto.Types.StructType;

namespace Brindlecove;

/// <summary>
/// The player's town: everything that is placed in it, the builders, and the Zindles that stroll there. The other parts hold how the town
/// is loaded, how it is touched, what may be built, and where there is room.
/// </summary>
public sealed partial class TQBuildingManager : Component, IUpdate
{
    public static TQBuildingManager? instance;

    /// <summary>The only building of its kind.</summary>
    public static TQBuilding? townHall, battleItemFactory, teamCenter, clanHouse, researchHouse, boardBuilder, evoChamber;

    public static readonly List<TQBuilding> enhanceLabs = [], residences = [], collectors = [];

    /// <summary>What the player has placed in the first-run tutorial, of which the server knows nothing.</summary>
    public static readonly List<TQBuilding> buildingsBuiltInTutorial = [];

    /// <summary>Every placed building by the uuid of its record; obstacles are not among them.</summary>
    public readonly Dictionary<string, TQBuilding> buildings = [];
    public readonly List<TQBuilding> obstacles = [];

    /// <summary>The strolling Zindles by the uuid of their records.</summary>
    public readonly Dictionary<string, TQUnit> playerUnits = [];

    /// <summary>What the player has picked in the shop and is finding a place for.</summary>
    public TQBuilding? hoveringToBuild;

    /// <summary>The player is finding that place, and wants no windows over it.</summary>
    public static bool IsPlacing => instance is { hoveringToBuild: not null };

    readonly SignCrowd signs = new();
    float signScale;

    static TQBuildingManager() => GameState.Reloading += static () =>
    {
        townHall = battleItemFactory = teamCenter = clanHouse = researchHouse = boardBuilder = evoChamber = null;
        foreach (var list in (List<TQBuilding>[])[enhanceLabs, residences, collectors, buildingsBuiltInTutorial]) list.Clear();
        (UserStructsList, UserStructTypesUnlockedList) = ([], []);
    };

    static TQGridManager grid => TQGridManager.instance!;
    static TQTownCamera cam => TQTownCamera.instance!;

    // The town may be out of sight, but it is always there.
    static Node Place(string name) => grid.Node.Parent!.Find(name)!;
    static Node buildingParent => Place("Buildings");
    static Node unitParent => Place("Units");

    protected override void OnCreate() => instance = this;

    protected override void Listen()
    {
        Hear(ref TQActionManager.Controls.OnTap[0], OnTap);
        Hear(ref TQActionManager.Controls.OnStartHold[0], OnStartHold);
        Hear(ref TQActionManager.Controls.OnReleaseHold[0], OnReleaseHold);
        Hear(ref TQActionManager.Controls.OnStartDrag[0], OnStartDrag);
        Hear(ref TQActionManager.Controls.OnKeepDrag[0], OnDrag);
        Hear(ref TQActionManager.Controls.OnReleaseDrag[0], OnReleaseDrag);
        Hear(ref TQActionManager.Town.PlaceBuilding, OnPlace);
        Hear(ref TQActionManager.UI.OnChangeResource[ResourceType.Cash], DistributeCash);
        Hear(ref TQActionManager.UI.OnChangeResource[ResourceType.Oil], DistributeOil);
        Hear(ref TQActionManager.Goon.OnMonsterAddTeam, OnAddTeam);
        Hear(ref TQActionManager.Goon.OnMonsterRemoveTeam, OnRemoveTeam);
        Hear(ref TQActionManager.Goon.OnHealQueueChanged, OnHealQueueChanged);
        Hear(ref TQActionManager.Goon.OnEnhanceQueueChanged, OnEnhanceQueueChanged);
        Hear(ref TQActionManager.Goon.OnEnhanceCollected, OnEnhanceQueueChanged);
        Hear(ref TQActionManager.Goon.OnMonsterRemovedFromPlayerInventory, OnMonsterRemovedFromPlayerInventory);
        Hear(ref TQActionManager.Scene.OnPuzzle, FullDeselect);
        Hear(ref TQActionManager.Scene.OnCity, UpdateDistribution);
        Hear(ref TQActionManager.Scene.OnCity, RefreshUpgradeStatus);
        Hear(ref TQActionManager.Building.OnBuildingUpgradeBegin, BuildingUpgradeBegin);
        Hear(ref TQActionManager.Building.OnBuildingUpgradeComplete, BuildingUpgradeComplete);
        Hear(ref TQActionManager.Building.OnObstacleStartRemoving, RefreshUpgradeStatus);
        Hear(ref TQActionManager.Building.OnObstacleRemoved, RefreshUpgradeStatus);
    }

    /// <summary>Every building shows anew whether it could be upgraded.</summary>
    public void RefreshUpgradeStatus()
    {
        foreach (var building in buildings.Values) building.ReloadUpgradeSign();
    }

    /// <summary>Signs rest during a lesson. After it every building tells anew what it has to say.</summary>
    public void RefreshSigns()
    {
        RefreshUpgradeStatus();
        foreach (var building in buildings.Values) building.frame?.CheckTag();
    }

    void BuildingUpgradeBegin(TQBuilding building) => RefreshUpgradeStatus();

    void BuildingUpgradeComplete(TQBuilding building) => RefreshUpgradeStatus();

    void IUpdate.Update()
    {
        if (TQTownCamera.instance is not { } view) return;
        FollowPointer();
        GoOnPlacing();
        signs.Arrange(buildings.Values, view, Time.Delta);
        if (view.SignScale is var scale && scale == signScale) return;
        signScale = scale;
        foreach (var building in buildings.Values.Concat(obstacles).Append(hoveringToBuild)) building?.ScaleSigns(scale);
    }
}
