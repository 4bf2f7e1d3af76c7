using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>The player's town.</summary>
[Pending("the town itself: loading, placing, building, guiding")]
public sealed class TQBuildingManager : Component
{
    public static TQBuildingManager? instance;

    public static TQBuilding? townHall, teamCenter, researchHouse;
    public static readonly List<TQBuilding> residences = [], enhanceLabs = [];

    public readonly Dictionary<string, TQBuilding> buildings = [];

    public static List<FullUserStructureProto> UserStructsList { get; set; } = [];
    public static List<StructureInfoProto.Types.StructType> UserStructTypesUnlockedList { get; set; } = [];

    public static TownHallProto? currTownHall => Working(townHall)?.townHall;
    public static TeamCenterProto? currTeamCenter => Working(teamCenter)?.teamCenter;
    public static ResearchHouseProto? currResearchHouse => Working(researchHouse)?.researchHouse;

    [Pending("obstacles being removed")]
    public int buildersAvailable => Math.Max(0, TQWhiteboard.NumberOfBuilders - UserStructsList.Count(structure => !structure.IsComplete));

    public List<TQBuilding> GetAllStorageBuildings() =>
    [
        .. buildings.Values.Where(building => building.combinedProto is { storage: not null } level
            && (building.userStructProto is { IsComplete: true } || level.structInfo.Level > 1)),
    ];

    [Pending("an arrow to the shop or to a building")]
    public bool PointArrowToUpgradeStructId(int structId, int quantity) => false;

    [Pending("an arrow on a building, and the camera over it")]
    public bool MoveToStruct(int structId, int quantity) => false;

    [Pending("ending the selection")]
    public void FullDeselect() { }

    protected override void OnCreate() => instance = this;

    static TQFullBuildingProto? Working(TQBuilding? building) =>
        building?.userStructProto is { IsComplete: false } ? building.combinedProto?.predecessor : building?.combinedProto;
}
