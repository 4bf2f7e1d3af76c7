/*
 * Holds one level of a building, made from the record of its kind, and walks the chain of levels
 * it belongs to. Each public constructor hands the common part to the private one and fills the
 * one field of its kind; the others stay null. Neighbours are not stored but looked up by id in
 * TQDataManager whenever they are read, so levels can be built in any order but must be registered
 * there before the chain is walked.
 */
using Com.Sorvik.Proto;
using Google.Protobuf;
using StructType = Com.Sorvik.Proto.StructureInfoProto.Types.StructType;

namespace Brindlecove;

/// <summary>One level of one kind of building: its common part, the part of its kind, and its place in the chain of levels.</summary>
public sealed partial class TQFullBuildingProto
{
    public readonly int structId;
    public readonly StructureInfoProto structInfo;
    public readonly StructType Type;

    /// <summary>The same level as the rules know it.</summary>
    public readonly BuildingLevel level;

    /// <summary>
    /// Type comes from the record's StructInfo, the filled field from the record's class. Code that
    /// switches on Type and then reads the field with `!`, as Value does, needs the two to agree.
    /// </summary>
    public readonly ResourceGeneratorProto? generator;
    public readonly ResourceStorageProto? storage;
    public readonly HospitalProto? hospital;
    public readonly ResidenceProto? residence;
    public readonly TownHallProto? townHall;
    public readonly LabProto? lab;
    public readonly MiniJobCenterProto? miniJobCenter;
    public readonly EvoChamberProto? evoChamber;
    public readonly TeamCenterProto? teamCenter;
    public readonly ClanHouseProto? clanHouse;
    public readonly ResearchHouseProto? researchHouse;
    public readonly BattleItemFactoryProto? battleItemFactory;
    public readonly PvpBoardHouseProto? pvpBoardBuilder;
    public readonly MoneyTreeProto? moneyTree;

    /// <summary>
    /// Null until prereqs is first read; after that the same list is handed to each caller, so a
    /// caller must not alter it.
    /// </summary>
    List<PrereqProto>? requirements;

    TQFullBuildingProto(StructureInfoProto info, IMessage kind) =>
        (structId, structInfo, Type, level) = (info.StructId, info, info.StructType, new(info, kind));

    public TQFullBuildingProto(ResourceGeneratorProto record) : this(record.StructInfo, record) => generator = record;
    public TQFullBuildingProto(ResourceStorageProto record) : this(record.StructInfo, record) => storage = record;
    public TQFullBuildingProto(HospitalProto record) : this(record.StructInfo, record) => hospital = record;
    public TQFullBuildingProto(ResidenceProto record) : this(record.StructInfo, record) => residence = record;
    public TQFullBuildingProto(TownHallProto record) : this(record.StructInfo, record) => townHall = record;
    public TQFullBuildingProto(LabProto record) : this(record.StructInfo, record) => lab = record;
    public TQFullBuildingProto(MiniJobCenterProto record) : this(record.StructInfo, record) => miniJobCenter = record;
    public TQFullBuildingProto(TeamCenterProto record) : this(record.StructInfo, record) => teamCenter = record;
    public TQFullBuildingProto(ClanHouseProto record) : this(record.StructInfo, record) => clanHouse = record;
    public TQFullBuildingProto(ResearchHouseProto record) : this(record.StructInfo, record) => researchHouse = record;
    public TQFullBuildingProto(BattleItemFactoryProto record) : this(record.StructInfo, record) => battleItemFactory = record;
    public TQFullBuildingProto(PvpBoardHouseProto record) : this(record.StructInfo, record) => pvpBoardBuilder = record;
    public TQFullBuildingProto(MoneyTreeProto record) : this(record.StructInfo, record) => moneyTree = record;

    public TQFullBuildingProto(EvoChamberProto record) : this(record.StructInfo, record)
    {
        // The record itself is changed, so whoever else holds it sees Common as well. `level` has
        // been built from it by then, as the chained constructor runs first.
        if (record.QualityUnlocked == 0) record.QualityUnlocked = Quality.Common;
        evoChamber = record;
    }

    /// <summary>The player has reached this level with some building of the kind.</summary>
    public bool isComplete { get; set; }

    public TQFullBuildingProto? predecessor => Level(structInfo.PredecessorStructId);

    public TQFullBuildingProto? successor => Level(structInfo.SuccessorStructId);

    public TQFullBuildingProto baseLevel
    {
        get
        {
            // A level with no predecessor is its own base. The ids must not form a ring, or the
            // loop would not end.
            var level = this;
            while (level.predecessor is { } below) level = below;
            return level;
        }
    }

    public TQFullBuildingProto maxLevel
    {
        get
        {
            var level = this;
            while (level.successor is { } above) level = above;
            return level;
        }
    }

    public List<TQFullBuildingProto> allFamily => TQWhiteboard.getAllUpgradesForBuilding(this);

    /// <summary>Whoever has this level has had all below it.</summary>
    public void setPredeccesorsComplete(bool includingThis)
    {
        // Called on level 3, true marks 3, 2 and 1, and false marks 2 and 1. The flag sits on the
        // level, not on one building.
        for (var level = includingThis ? this : predecessor; level is not null; level = level.predecessor) level.isComplete = true;
    }

    public int GetPrereqsQuantity(int index) => index < prereqs.Count ? prereqs[index].Quantity : 0;

    public List<PrereqProto> prereqs => requirements ??= TQWhiteboard.prerequsiteForGameTypeAndId(GameType.Structure, structId);

    /// <summary>
    /// Worked out anew at each read, since prerequisites can be met while the game runs.
    /// </summary>
    public List<PrereqProto> incompletePrereqList => prereqs.FindAll(prereq => !TQWhiteboard.isPrerequisiteComplete(prereq));

    /// <summary>Whether a building at this level stands for that one too: a level below, or this one once it is complete.</summary>
    public bool isAncestorOfStructId(int preReqStructId)
    {
        // The lower levels count without a look at their own flags. Asked of level 3, level 2
        // gives true, level 3 only once it is complete, and level 4 false.
        if (isComplete && structId == preReqStructId) return true;
        for (var below = predecessor; below is not null; below = below.predecessor)
            if (below.structId == preReqStructId) return true;
        return false;
    }

    /// <summary>
    /// An id of 0 marks the end of a chain and is not looked up.
    /// </summary>
    static TQFullBuildingProto? Level(int structId) =>
        structId == 0 ? null : TQDataManager.instance.Get<TQFullBuildingProto>(structId);
}
