using System.Security.Cryptography;
using Com.Sorvik.Proto;
using Google.Protobuf;
using StartupConstants = Com.Sorvik.Proto.StartupResponseProto.Types.StartupConstants;

namespace Brindlecove.Server;

/// <summary>The game's data: what every player gets, and what the server keeps to itself. It never changes while the server runs.</summary>
public sealed class Content : IGameData
{
    readonly Dictionary<int, BuildingLevel> buildings;
    readonly Dictionary<Type, object> tables = [];
    readonly byte[] written;
    readonly ILookup<int, ItemGemPriceProto> itemPrices;

    Content(StaticDataProto data, ServerContent own)
    {
        (Data, Own) = (data, own);
        written = new StartupResponseProto { StaticDataStuffProto = data }.ToByteArray();
        DataHash = Convert.ToHexStringLower(MD5.HashData(data.ToByteArray()));
        buildings = BuildingLevel.All(data).ToDictionary(level => level.Id);
        Requirements = data.Prereqs.ToLookup(prereq => (prereq.GameType, prereq.GameEntityId));
        itemPrices = data.StructureItemPrices.ToLookup(price => price.ItemId);
        Rivals = own.Rivals.Players.ToDictionary(rival => rival.UserUuid);
        Lines = own.RivalLines.ToLookup(line => line.Occasion);
        Items = Table(data.Items, item => item.ItemId);
        Monsters = Table(data.AllMonsters, monster => monster.MonsterId);
        Obstacles = Table(data.Obstacles, obstacle => obstacle.ObstacleId);
        Research = Table(data.Research, research => research.ResearchId);
        Table(data.BattleItem, item => item.BattleItemId);
        Table(data.AllTasks, task => task.TaskId);
        Table(data.AllTaskMapElements, level => level.TaskId);
        Table(data.Skills, skill => skill.SkillId);
        Table(data.Leagues, league => league.LeagueId);
        Table(data.PvpBoardObstacleProtos, obstacle => obstacle.PvpBoardId);
        Table(data.AvailableQuests, quest => quest.QuestId);
        Table(data.Achievements, goal => goal.AchievementId);
        Table(data.Gifts, gift => gift.GiftId);
        Table(data.BoosterPacks, pack => pack.BoosterPackId);
    }

    /// <summary>The bundle that players keep on their side.</summary>
    public StaticDataProto Data { get; }

    /// <summary>Tells whether a player's copy of the bundle is this one.</summary>
    public string DataHash { get; }

    public ServerContent Own { get; }

    public StartupConstants Constants => Own.StartupConstants;

    /// <summary>The neighbours, by their ids as players.</summary>
    internal IReadOnlyDictionary<string, RivalPlayer> Rivals { get; }

    internal ILookup<RivalLine.Types.Occasion, RivalLine> Lines { get; }

    /// <summary>What something needs before it can be had.</summary>
    public ILookup<(GameType, int), PrereqProto> Requirements { get; }

    IEnumerable<PrereqProto> IGameData.Requirements(GameType type, int id) => Requirements[(type, id)];

    public IEnumerable<ItemGemPriceProto> ItemPrices(int itemId) => itemPrices[itemId];

    public IReadOnlyDictionary<int, ItemProto> Items { get; }
    public IReadOnlyDictionary<int, MonsterProto> Monsters { get; }
    public IReadOnlyDictionary<int, ObstacleProto> Obstacles { get; }
    public IReadOnlyDictionary<int, ResearchProto> Research { get; }
    public IEnumerable<BuildingLevel> Buildings => buildings.Values;

    /// <summary>The building level of an id, or none.</summary>
    public BuildingLevel? Building(int structId) => buildings.GetValueOrDefault(structId);

    public T? Find<T>(int id) where T : class => ((Dictionary<int, T>)tables[typeof(T)]).GetValueOrDefault(id);

    /// <summary>Writes a message down. The bundle is far longer than anything else and the same for all, so its bytes are kept.</summary>
    internal ByteString Write(IMessage message)
    {
        if (message is not StartupResponseProto { StaticDataStuffProto: { } data } startup || data != Data) return message.ToByteString();
        startup.StaticDataStuffProto = null;
        return UnsafeByteOperations.UnsafeWrap((byte[])[.. startup.ToByteArray(), .. written]);
    }

    /// <summary>
    /// Reads a content folder; a mistake in it is named by file, record and field. That takes a moment, so what came of it is
    /// kept beside the players for as long as the files stay the same.
    /// </summary>
    public static Content Load(string folder, string? kept = null)
    {
        var (data, own) = (new StaticDataProto(), new ServerContent());
        var texts = Directory.EnumerateFiles(folder, "*.json").Order(StringComparer.Ordinal).ToDictionary(file => Path.GetFileNameWithoutExtension(file), File.ReadAllBytes);
        var cache = kept is null ? null : new ContentCache(kept, texts.Values);
        if (cache?.Read(data, own) == true) return new(data, own);
        try
        {
            Parallel.ForEach(ContentFile.Of(data).Concat(ContentFile.Of(own)), file => file.Read(texts));
        }
        catch (AggregateException errors)
        {
            throw new InvalidDataException(string.Join("\n", errors.InnerExceptions.Select(error => error.Message)), errors);
        }
        cache?.Write(data, own);
        return new(data, own);
    }

    Dictionary<int, T> Table<T>(IEnumerable<T> records, Func<T, int> id) where T : class
    {
        var table = records.ToDictionary(id);
        tables.Add(typeof(T), table);
        return table;
    }
}
