using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>The player's research and what it brings.</summary>
[Pending("the tree, doing research, texts")]
public sealed partial class TQResearchManager : Component
{
    public static TQResearchManager? Instance;

    public List<UserResearchProto> AllUserResearchList = [];

    /// <param name="records">Another player's research instead of the player's own.</param>
    public float PercentageBenifitForType(ResearchType type, Element element, int evolutionTier, ResourceType resource, List<UserResearchProto>? records) =>
        Benefits(records).Share(type, element, evolutionTier, resource);

    public float PercentageBenifitForType(ResearchType type, Element element, int evolutionTier, List<UserResearchProto>? records = null) =>
        Benefits(records).Share(type, element, evolutionTier);

    public float PercentageBenifitForType(ResearchType type, ResourceType resource, List<UserResearchProto>? records = null) =>
        Benefits(records).Share(type, resource);

    public int AmountBenefitForType(ResearchType type, Element element = Element.NoElement, int evolutionTier = 0, List<UserResearchProto>? records = null) =>
        Benefits(records).Amount(type, element, evolutionTier);

    /// <summary>The level of that line that the player holds; none without one.</summary>
    [Pending("a level 0 for lines never started")]
    public ResearchProto? GetCurrentResearchForResearchProto(ResearchProto research)
    {
        var record = AllUserResearchList.Find(record => TQWhiteboard.GetResearchById(record.ResearchId)?.Name == research.Name);
        return record is null ? null : Benefits(null).Held(record);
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

    Benefits Benefits(List<UserResearchProto>? records) => new(TQDataManager.instance, records ?? AllUserResearchList);
}
