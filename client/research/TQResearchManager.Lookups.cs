using Com.Sorvik.Proto;

namespace Brindlecove;

// What leads where in the tree, and what the info screen asks of the research under way.
public sealed partial class TQResearchManager
{
    /// <summary>The record of what is being researched now.</summary>
    public UserResearchProto? ActiveUserResearch => AllUserResearchList.Find(record => !record.Complete);

    /// <summary>The next rank; the same one at the end of its line.</summary>
    public ResearchProto GetSuccessor(ResearchProto research) => TQWhiteboard.GetResearchById(research.SuccId) ?? research;

    public bool IsActive(ResearchProto research) => AllUserResearchList.Exists(record => !record.Complete && TQWhiteboard.GetResearchById(record.ResearchId)?.Name == research.Name);

    public List<PrereqProto> GetPrereqProto(ResearchProto research) =>
        TQWhiteboard.prerequsiteForGameTypeAndId(GameType.Research, research.ResearchId == 0 ? research.SuccId : research.ResearchId);

    public int MissingRequirements(ResearchProto research) => TQWhiteboard.MissingRequirements(GetPrereqProto(research));

    public bool IsResearchUnlocked(ResearchProto research) => MissingRequirements(research) == 0;

    [Pending("the timer of what is being researched")]
    public TQTimer? researchTimer => null;

    public long timeLeft => researchTimer?.timeLeft ?? 0;

    [Pending("doing research")]
    public void BuyResearch(ResearchProto research) { }

    [Pending("help with research")]
    public void GetHelpForResearch(Action onAsked) { }

    [Pending("doing research")]
    public void SpeedUpActiveResearchWithGems() { }

    [Pending("texts")]
    public string GetBenefitName(ResearchProto research) => "";

    [Pending("texts")]
    public string GetImprovementString(ResearchProto research) => "";

    /// <summary>How much of the line's whole gain the player has, and would have after the next rank.</summary>
    [Pending("texts")]
    public float[] GetProgressBarFor(ResearchProto research) => [0, 0];
}
