using Com.Sorvik.Proto;

namespace Brindlecove;

// What leads where in the tree, and how far the player has come.
public sealed partial class TQResearchManager
{
    /// <summary>The record of what is being researched now.</summary>
    public UserResearchProto? ActiveUserResearch => AllUserResearchList.Find(static record => !record.Complete);

    /// <summary>The rank that is being researched now.</summary>
    public ResearchProto? GetCurrentResearch() => ActiveUserResearch is { } record ? TQWhiteboard.GetResearchById(record.ResearchId) : null;

    /// <summary>The next rank; the same one at the end of its line.</summary>
    public ResearchProto GetSuccessor(ResearchProto research) => research.SuccId > 0 ? TQWhiteboard.GetResearchById(research.SuccId) ?? research : research;

    /// <summary>The rank below; none for the first.</summary>
    public ResearchProto? GetPredeccessor(ResearchProto research) => research.PredId > 0 ? TQWhiteboard.GetResearchById(research.PredId) : null;

    /// <summary>All ranks of a line.</summary>
    public List<ResearchProto> ResearchListForResearchName(string name) =>
        ResearchTreeByType.Values.Select(lines => lines.GetValueOrDefault(name)).FirstOrDefault(static ranks => ranks is not null) ?? [];

    public ResearchProto GetBaseResearch(ResearchProto research) => ResearchListForResearchName(research.Name) is [var first, ..] ? first : research;

    public ResearchProto GetMaxLevelResearch(ResearchProto research) => ResearchListForResearchName(research.Name) is [.., var last] ? last : research;

    public int GetMaxLevel(ResearchProto research) => GetMaxLevelResearch(research).Level;

    /// <summary>The row of the tree that the line stands in.</summary>
    public int GetTierForResearch(ResearchProto research) => ResearchListForResearchName(research.Name).Find(static rank => rank.Tier != 0)?.Tier ?? 0;

    public bool IsActive(ResearchProto research) => GetCurrentResearch()?.Name == research.Name;

    /// <summary>The rank of that line that the player holds; while the next one is being researched, still the one before.</summary>
    public ResearchProto GetCurrentResearchForResearchProto(ResearchProto research) =>
        (RecordOf(research) is { } record ? TQWhiteboard.records.Benefits.Held(record) : null) ?? RankZero(GetBaseResearch(research));

    /// <summary>The player's place in a line, also while it is being researched.</summary>
    public ResearchProto? GetCurrentResearchForResearchName(string name) => ResearchListForResearchName(name) is not [var first, ..] ? null
        : RecordOf(first) is { } record ? TQWhiteboard.GetResearchById(record.ResearchId) : RankZero(first);

    public bool IsResearchComplete(ResearchProto research) => GetCurrentResearchForResearchProto(research).Level >= research.Level;

    /// <summary>Whether nothing is left to find out.</summary>
    public bool KnowsAll => ResearchTreeByType.Values.All(lines => lines.Values.All(ranks => IsResearchComplete(ranks[^1])));

    public string GetUserResearchUUID(ResearchProto research) => RecordOf(research)?.UserResearchUuid ?? "";

    // What something needs

    public List<PrereqProto> GetPrereqProto(ResearchProto research) => TQWhiteboard.prerequsiteForGameTypeAndId(GameType.Research, research.ResearchId);

    public int MissingRequirements(ResearchProto research) => TQWhiteboard.MissingRequirements(GetPrereqProto(research));

    public bool IsResearchUnlocked(ResearchProto research) => MissingRequirements(research) == 0;

    /// <summary>The lines that have to come first.</summary>
    public List<string> GetPrereqResearchNames(ResearchProto research) =>
    [
        .. GetPrereqProto(GetBaseResearch(research)).Where(static prereq => prereq.PrereqGameType == GameType.Research)
            .Select(static prereq => TQWhiteboard.GetResearchById(prereq.PrereqGameEntityId)?.Name).OfType<string>().Distinct(),
    ];

    UserResearchProto? RecordOf(ResearchProto research) => AllUserResearchList.Find(record => TQWhiteboard.GetResearchById(record.ResearchId)?.Name == research.Name);

    /// <summary>Stands for a line that the player has nothing of yet. Whatever follows it is its first rank.</summary>
    static ResearchProto RankZero(ResearchProto first)
    {
        var none = first.Clone();
        (none.Level, none.Strength, none.PredId, none.SuccId) = (0, 0, first.ResearchId, first.ResearchId);
        return none;
    }
}
