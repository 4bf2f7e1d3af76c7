/*
 * Keeps the player's records and the buildings made of them, and finds either by uuid. A new
 * record goes through MakeBuilding, which files the building under its uuid, and then through
 * Register, which hands it to the list, field or manager for its kind. Register can run again for
 * the same building through AddToFunctionalityLists, so it has to bear repetition. The records and
 * the unlocked kinds are static and do not belong to one manager object.
 */
using Com.Sorvik.Proto;
using StructType = Com.Sorvik.Proto.StructureInfoProto.Types.StructType;

namespace Brindlecove;

// Who is where: the player's records, and the buildings made of them.
public sealed partial class TQBuildingManager
{
    static int _nextId;

    /// <summary>The player's records, as the server sent them or as they have become since.</summary>
    public static List<FullUserStructureProto> UserStructsList { get; set; } = [];

    /// <summary>The kinds of which the player has one.</summary>
    public static List<StructType> UserStructTypesUnlockedList { get; set; } = [];

    /// <summary>
    /// Each read uses up a number: the first gives 0, the next 1.
    /// </summary>
    public static int getNextId => _nextId++;

    /// <summary>Files a building under its uuid; the first one keeps it.</summary>
    public void AddBuilding(TQBuilding building) => buildings.TryAdd(building.structUUID, building);

    /// <summary>A record has changed. The new one goes to the end.</summary>
    public void ReplaceUserStructure(FullUserStructureProto? replaceThis, FullUserStructureProto withThis)
    {
        // Matched by uuid, not by object. With null or an unknown uuid nothing is removed and the
        // new record is simply added.
        var at = replaceThis is null ? -1 : UserStructsList.FindIndex(record => record.UserStructUuid == replaceThis.UserStructUuid);
        if (at >= 0) UserStructsList.RemoveAt(at);
        UserStructsList.Add(withThis);
    }

    /// <summary>Takes over records; what is new is placed in town.</summary>
    public void AddOrUpdateUserStructureList(IEnumerable<FullUserStructureProto> records)
    {
        foreach (var record in records)
        {
            if (GetUserStructureWithUUID(record.UserStructUuid) is { } known)
            {
                // Only the record is exchanged here; the building in town is not touched.
                ReplaceUserStructure(known, record);
                continue;
            }
            UserStructsList.Add(record);
            // Has to be asked before MakeBuilding, which fills in missing coordinates and would
            // make the answer true for every record.
            var isPlaced = HasPlace(record);
            var building = MakeBuilding(record);
            Register(building);
            // MakeBuilding has already sent the place if it had to choose one, so this covers the
            // other case and each new building is reported once.
            if (isPlaced) building.SendBuildingMovedRequest();
        }
    }

    public FullUserStructureProto? GetUserStructureWithUUID(string uuid) => UserStructsList.Find(record => record.UserStructUuid == uuid);

    public List<FullUserStructureProto> GetUserStructuresForStructId(int structId) => UserStructsList.FindAll(record => record.StructId == structId);

    public TQBuilding? GetBuildingWithUUID(string uuid) => buildings.GetValueOrDefault(uuid);

    /// <summary>
    /// An obstacle may have an empty uuid, which must not match an empty search.
    /// </summary>
    public TQBuilding? GetObstacleWithUUID(string uuid) => obstacles.Find(obstacle => obstacle.structUUID.Length > 0 && obstacle.structUUID == uuid);

    /// <summary>The first building that works under this name.</summary>
    public TQBuilding? GetBuildingWithName(string name) => buildings.Values.FirstOrDefault(building => building.staticStruct.Name == name);

    /// <summary>A building is done: it takes up its work.</summary>
    public void AddToFunctionalityLists(TQBuilding building)
    {
        AddBuilding(building);
        Register(building);
    }

    public void RemoveFromFunctionalityLists(TQBuilding building)
    {
        // Only labs and hospitals are taken out; other kinds stay in their lists and fields.
        if (building.combinedProto?.Type == StructType.Lab) enhanceLabs.Remove(building);
        if (building.combinedProto?.Type == StructType.Hospital) TQNewHospitalManager.instance?.RemoveHospital(building);
    }

    void Register(TQBuilding building)
    {
        var type = building.combinedProto!.Type;
        // Kinds with a single field keep the building registered last, while those with a list
        // collect them all. Unfinished buildings come through here as well when the town is
        // loaded.
        switch (type)
        {
            case StructType.Hospital: TQNewHospitalManager.instance?.AssignHospital(building); break;
            case StructType.Lab: List(enhanceLabs); break;
            case StructType.Evo: evoChamber = building; break;
            case StructType.TownHall: townHall = building; break;
            case StructType.TeamCenter: teamCenter = building; break;
            case StructType.Residence: List(residences); FileResidence(building); break;
            case StructType.Clan: clanHouse = building; break;
            case StructType.MiniJob: TQMiniJobManager.instance?.jobCenter = building; break;
            case StructType.BattleItemFactory: BattleItemsManager.instance?.currentBattleItemFactory = battleItemFactory = building; break;
            case StructType.ResearchHouse: researchHouse = building; break;
            case StructType.PvpBoard: boardBuilder = building; break;
            case StructType.MoneyTree or StructType.ResourceGenerator: List(collectors); break;
        }
        if (!UserStructTypesUnlockedList.Contains(type)) UserStructTypesUnlockedList.Add(type);
        townHallUnlocks.UpdateTownHallUnlocks(building);

        void List(List<TQBuilding> kind)
        {
            // A building may be registered more than once, and a second entry would make it count
            // double.
            if (!kind.Contains(building)) kind.Add(building);
        }
    }

    static void FileResidence(TQBuilding building)
    {
        // An unfinished residence is in the residences list but not yet with the manager; it gets
        // there when Register runs again after completion.
        if (!building.upgrade.isComplete || TQResidenceManager.instance is not { } manager) return;
        manager.residences[building.structUUID] = building;
        manager.CheckBuilding(building.structUUID);
    }
}
