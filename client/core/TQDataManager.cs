using Com.Sorvik.Proto;
using Google.Protobuf;
using StartupConstants = Com.Sorvik.Proto.StartupResponseProto.Types.StartupConstants;

namespace Brindlecove;

/// <summary>
/// Every static record of the game by its kind and id: buildings, Zindles, tasks, items, skills and the rest.
/// Records are shared, not copied, and stay until a later load brings another one with the same id.
/// </summary>
public sealed class TQDataManager : IGameData
{
    readonly Dictionary<Type, object> dataDict = [];
    ILookup<(GameType, int), PrereqProto>? requirements;

    /// <summary>The one store. It outlives scenes and reloads.</summary>
    public static TQDataManager instance { get; private set; } = new();

    static TQDataManager() => GameState.Resetting += () => instance = new();

    /// <summary>The gem prices of each item, in the order of the bundle that brought them last.</summary>
    public Dictionary<int, List<ItemGemPriceProto>> staticItemPrices { get; } = [];

    /// <summary>The record of this kind and id; none, with a warning, when there is none.</summary>
    public T? Get<T>(int id) where T : class
    {
        if (GetAll<T>().TryGetValue(id, out var record)) return record;
        TQUtil.LogWarning($"Failed to find {NameOf(typeof(T))} #{id}");
        return null;
    }

    public bool Has<T>(int id) where T : class => GetAll<T>().ContainsKey(id);

    /// <summary>The table itself, in the order in which ids were first filed. Callers only read it.</summary>
    public OrderedDictionary<int, T> GetAll<T>() where T : class
    {
        if (dataDict.TryGetValue(typeof(T), out var table)) return (OrderedDictionary<int, T>)table;
        var added = new OrderedDictionary<int, T>();
        dataDict.Add(typeof(T), added);
        return added;
    }

    /// <summary>A new list that the caller may sort and filter.</summary>
    public List<T> GetList<T>() where T : class => [.. GetAll<T>().Values];

    public void Load<T>(T record, int id) where T : class
    {
        GetAll<T>()[id] = record;
        if (record is PrereqProto) requirements = null;
    }

    // For the rules

    StartupConstants IGameData.Constants => TQWhiteboard.constants!;

    T? IGameData.Find<T>(int id) where T : class => GetAll<T>().GetValueOrDefault(id);

    BuildingLevel? IGameData.Building(int structId) => GetAll<TQFullBuildingProto>().GetValueOrDefault(structId)?.level;

    IEnumerable<BuildingLevel> IGameData.Buildings => GetAll<TQFullBuildingProto>().Values.Select(building => building.level);

    IEnumerable<ItemGemPriceProto> IGameData.ItemPrices(int itemId) => staticItemPrices.GetValueOrDefault(itemId) ?? [];

    IEnumerable<PrereqProto> IGameData.Requirements(GameType type, int id) =>
        (requirements ??= GetAll<PrereqProto>().Values.ToLookup(prereq => (prereq.GameType, prereq.GameEntityId)))[(type, id)];

    /// <summary>A bundle that the server pushes while the game runs. The levels the player has reached stay reached.</summary>
    public void LoadStaticData(PurgeClientStaticDataResponseProto push)
    {
        if (push.StaticDataStuff is null) return;
        var reached = GetAll<TQFullBuildingProto>().Values.Where(level => level.isComplete).ToList();
        LoadStaticData(push.StaticDataStuff);
        foreach (var level in reached) Get<TQFullBuildingProto>(level.structId)!.isComplete = true;
    }

    /// <summary>Files a whole bundle. Of two records with one id the later one stays, so the order of the lists counts.</summary>
    public void LoadStaticData(StaticDataProto data)
    {
        LoadAll(data.Prereqs, r => r.PrereqId);
        LoadAll(data.PersistentEvents, r => r.EventId);
        LoadAll(data.PersistentClanEvents, r => r.ClanEventId);
        LoadAll(data.Raids, r => r.ClanRaidId);
        LoadAll(data.ExpansionCosts, r => r.ExpansionNum);
        LoadAll(data.AllTasks, r => r.TaskId);
        LoadAll(data.AllTaskMapElements, r => r.TaskId);
        LoadAll(data.AllCities, r => r.CityId);
        LoadBuildings(data);
        LoadAll(data.Boards, r => r.BoardId);
        LoadAll(data.AllMonsters, r => r.MonsterId);
        LoadAll(data.Slip, r => r.Level);
        LoadAll(data.BoosterPacks, r => r.BoosterPackId);
        LoadAll(data.InProgressQuests, r => r.QuestId);
        LoadAll(data.UnredeemedQuests, r => r.QuestId);
        LoadAll(data.AvailableQuests, r => r.QuestId);
        LoadAll(data.Items, r => r.ItemId);
        LoadPrices(data.StructureItemPrices);
        LoadAll(data.Obstacles, r => r.ObstacleId);
        LoadAll(data.ClanIcons, r => r.ClanIconId);
        LoadAll(data.Leagues, r => r.LeagueId);
        LoadAll(data.Achievements, r => r.AchievementId);
        LoadAll(data.Skills, r => r.SkillId);
        LoadAll(data.SideEffects, r => r.SkillSideEffectId);
        LoadAll(data.Gifts, r => r.GiftId);
        LoadAll(data.Research, r => r.ResearchId);
        LoadAll(data.BattleItem, r => r.BattleItemId);
        LoadAll(data.PvpBoardObstacleProtos, r => r.PvpBoardId);
    }

    void LoadBuildings(StaticDataProto data)
    {
        LoadLevels(data.AllGenerators, r => r.StructInfo, r => new(r));
        LoadLevels(data.AllStorages, r => r.StructInfo, r => new(r));
        LoadLevels(data.AllHospitals, r => r.StructInfo, r => new(r));
        LoadLevels(data.AllLabs, r => r.StructInfo, r => new(r));
        LoadLevels(data.AllResidences, r => r.StructInfo, r => new(r));
        LoadLevels(data.AllTownHalls, r => r.StructInfo, r => new(r));
        LoadLevels(data.AllMiniJobCenters, r => r.StructInfo, r => new(r));
        LoadLevels(data.AllEvoChambers, r => r.StructInfo, r => new(r));
        LoadLevels(data.AllTeamCenters, r => r.StructInfo, r => new(r));
        LoadLevels(data.AllClanHouses, r => r.StructInfo, r => new(r));
        LoadLevels(data.AllResearchHouses, r => r.StructInfo, r => new(r));
        LoadLevels(data.AllBattleItemFactorys, r => r.StructInfo, r => new(r));
        LoadLevels(data.AllMoneyTrees, r => r.StructInfo, r => new(r));
        LoadLevels(data.AllPvpBoardHouses, r => r.StructInfo, r => new(r));
    }

    void LoadAll<T>(IEnumerable<T> records, Func<T, int> id) where T : class
    {
        foreach (var record in records) Load(record, id(record));
    }

    // A level without its common part has no id and could not be built: it is left out.
    void LoadLevels<T>(IEnumerable<T> records, Func<T, StructureInfoProto?> info, Func<T, TQFullBuildingProto> wrap) =>
        LoadAll(records.Where(record => info(record) is not null).Select(wrap), level => level.structId);

    // Prices are replaced item by item, so that a new price holds at once and lists do not grow with every load.
    void LoadPrices(IEnumerable<ItemGemPriceProto> prices)
    {
        foreach (var item in prices.GroupBy(price => price.ItemId)) staticItemPrices[item.Key] = [.. item];
    }

    static string NameOf(Type kind) =>
        typeof(IMessage).IsAssignableFrom(kind) ? $"com.sorvik.proto.{kind.Name}" : kind.Name;
}
