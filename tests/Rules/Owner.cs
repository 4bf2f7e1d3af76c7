/*
 * Keeps a player's records and the static game data in memory, so that rules can be tried without
 * a server. Tests fill it through Add, Build, Know and the public lists; the rules read the same
 * lists through IPlayerRecords and IGameData. As it is its own Data, a record added here is at
 * once visible to both sides.
 */
using Com.Sorvik.Proto;
using Google.Protobuf;
using StartupConstants = Com.Sorvik.Proto.StartupResponseProto.Types.StartupConstants;

namespace Brindlecove.Tests.Rules;

/// <summary>A player who owns just what a rule is to be tried on, and the data that it needs.</summary>
sealed class Owner : IPlayerRecords, IGameData
{
    /// <summary>
    /// The type is part of the key, so an item and a building may share a number. Find must name
    /// the same type that Add was called with.
    /// </summary>
    readonly Dictionary<(Type, int), object> data = [];

    public StartupConstants Constants { get; } = new();
    public List<PrereqProto> Prerequisites { get; } = [];
    public List<FullUserStructureProto> Buildings { get; } = [];
    public List<UserResearchProto> Research { get; } = [];
    public List<FullUserMonsterProto> Zindles { get; } = [];
    public List<UserItemProto> Items { get; } = [];
    public List<UserItemUsageProto> ItemsInUse { get; } = [];
    public List<UserTaskCompletedProto> CompletedTasks { get; } = [];
    public Dictionary<string, int> Helps { get; } = [];

    /// <summary>A static record, under its id.</summary>
    public T Add<T>(int id, T record) where T : class
    {
        // A second record of the same type and id replaces the first.
        data[(typeof(T), id)] = record;
        return record;
    }

    /// <summary>A building with one level.</summary>
    public FullUserStructureProto Build(int id, IMessage kind, StructureInfoProto? info = null, bool isComplete = true)
    {
        // A given info should carry the same StructId as id, since the owned building refers to
        // its level by that number.
        Add(id, new BuildingLevel(info ?? new StructureInfoProto { StructId = id }, kind));
        Buildings.Add(new() { UserStructUuid = $"{id}", StructId = id, IsComplete = isComplete });
        // Hands out the listed record itself, so a test can finish the building later by setting
        // IsComplete.
        return Buildings[^1];
    }

    /// <summary>A finished research that brings so much.</summary>
    public void Know(ResearchType type, float share = 0, int amount = 0)
    {
        // Ids go up from 1000 with each research listed, which keeps them apart from the small ids
        // that tests choose.
        var research = new ResearchProto { ResearchId = 1000 + Research.Count, Name = $"{type}", Level = 1, ResearchType = type };
        research.Properties.Add(new ResearchPropertyProto { Name = "PERCENTAGE", ResearchValue = share });
        research.Properties.Add(new ResearchPropertyProto { Name = "AMOUNT_INCREASE", ResearchValue = amount });
        Add(research.ResearchId, research);
        Research.Add(new() { ResearchId = research.ResearchId, Complete = true });
    }

    /// <summary>
    /// Gives null for an unknown id, as rules may ask for a predecessor 0.
    /// </summary>
    public T? Find<T>(int id) where T : class => (T?)data.GetValueOrDefault((typeof(T), id));

    public BuildingLevel? Building(int structId) => Find<BuildingLevel>(structId);

    IGameData IPlayerRecords.Data => this;
    IEnumerable<BuildingLevel> IGameData.Buildings => data.Values.OfType<BuildingLevel>();
    IReadOnlyList<FullUserStructureProto> IPlayerRecords.Buildings => Buildings;
    IReadOnlyList<UserResearchProto> IPlayerRecords.Research => Research;
    IEnumerable<FullUserMonsterProto> IPlayerRecords.Zindles => Zindles;
    IEnumerable<UserItemProto> IPlayerRecords.Items => Items;
    IReadOnlyList<UserItemUsageProto> IPlayerRecords.ItemsInUse => ItemsInUse;
    IReadOnlyList<UserTaskCompletedProto> IPlayerRecords.CompletedTasks => CompletedTasks;
    /// <summary>
    /// The action is ignored: helps count for their owner whatever is being done, and an unknown
    /// owner has 0.
    /// </summary>
    int IPlayerRecords.Helps(GameActionType action, string owner) => Helps.GetValueOrDefault(owner);
    IEnumerable<PrereqProto> IGameData.Requirements(GameType type, int id) => Prerequisites.Where(prereq => prereq.GameType == type && prereq.GameEntityId == id);
    /// <summary>
    /// Prices are there once a test has added a whole list under the item's id; otherwise there are
    /// none.
    /// </summary>
    IEnumerable<ItemGemPriceProto> IGameData.ItemPrices(int itemId) => Find<List<ItemGemPriceProto>>(itemId) ?? [];
}
