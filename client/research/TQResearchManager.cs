using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>The player's research and what it brings.</summary>
[Pending("the tree, doing research, texts")]
public sealed partial class TQResearchManager : Component
{
    public static TQResearchManager? Instance;

    public List<UserResearchProto> AllUserResearchList = [];

    public float PercentageBenifitForType(ResearchType type, Element element, int evolutionTier, ResourceType resource, List<UserResearchProto>? records)
    {
        var sum = 0f;
        foreach (var record in records ?? AllUserResearchList)
            if (Counted(record) is { } level && level.ResearchType == type && Applies(level, element, evolutionTier, resource))
                sum += Value(level, "PERCENTAGE") ?? 0;
        return sum;
    }

    public float PercentageBenifitForType(ResearchType type, Element element, int evolutionTier, List<UserResearchProto>? records = null) =>
        PercentageBenifitForType(type, element, evolutionTier, ResourceType.NoResource, records);

    public float PercentageBenifitForType(ResearchType type, ResourceType resource, List<UserResearchProto>? records = null) =>
        PercentageBenifitForType(type, Element.NoElement, 0, resource, records);

    public int AmountBenefitForType(ResearchType type, Element element = Element.NoElement, int evolutionTier = 0, List<UserResearchProto>? records = null)
    {
        var sum = 0;
        foreach (var record in records ?? AllUserResearchList)
            if (Counted(record) is { } level && level.ResearchType == type && Applies(level, element, evolutionTier, ResourceType.NoResource))
                sum += (int)(Value(level, "AMOUNT_INCREASE") ?? 0);
        return sum;
    }

    /// <summary>The level of that line that the player holds; none without one.</summary>
    [Pending("a level 0 for lines never started")]
    public ResearchProto? GetCurrentResearchForResearchProto(ResearchProto research)
    {
        var record = AllUserResearchList.Find(record => TQWhiteboard.GetResearchById(record.ResearchId)?.Name == research.Name);
        return record is null ? null : Counted(record);
    }

    public int GetMaxLevel(ResearchProto research) =>
        TQDataManager.instance.GetAll<ResearchProto>().Values.Where(level => level.Name == research.Name).Max(level => level.Level);

    public int GetStrengthDifference(ResearchProto research)
    {
        var levels = TQDataManager.instance.GetAll<ResearchProto>().Values;
        var held = GetCurrentResearchForResearchProto(research);
        var next = levels.FirstOrDefault(level => level.Name == research.Name && level.Level == (held?.Level ?? 0) + 1);
        return next is null ? 0 : next.Strength - (held?.Strength ?? 0);
    }

    [Pending("the research under way")]
    public void Init(StartupResponseProto response) => AllUserResearchList = [.. response.UserResearchs];

    protected override void OnCreate() => Instance = this;

    // What is still being researched counts as the level before.
    static ResearchProto? Counted(UserResearchProto record)
    {
        var research = TQWhiteboard.GetResearchById(record.ResearchId);
        if (record.Complete) return research;
        return research is { PredId: > 0 } ? TQWhiteboard.GetResearchById(research.PredId) : null;
    }

    static bool Applies(ResearchProto level, Element element, int evolutionTier, ResourceType resource) => level.Level > 0
        && Fits(level, "ELEMENT", (int)element)
        && Fits(level, "EVO_TIER", evolutionTier)
        && Fits(level, "RESOURCE_TYPE", (int)resource);

    static bool Fits(ResearchProto level, string property, int wanted) => Value(level, property) is not { } value || (int)value == wanted;

    static float? Value(ResearchProto level, string property)
    {
        foreach (var entry in level.Properties)
            if (entry.Name == property) return entry.ResearchValue;
        return null;
    }
}
