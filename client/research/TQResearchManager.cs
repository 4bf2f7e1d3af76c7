using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>
/// The player's research: what has been found out, what is being worked on, and what can follow. A line is all ranks of one name; the player
/// has one record for each line ever begun, and works on one at a time.
/// </summary>
public sealed partial class TQResearchManager : Component
{
    public static TQResearchManager? Instance;

    public List<UserResearchProto> AllUserResearchList = [];

    /// <summary>All lines, by their domain and name, in the order of the game's data; the ranks from the first to the last.</summary>
    public Dictionary<ResearchDomain, OrderedDictionary<string, List<ResearchProto>>> ResearchTreeByType { get; private set; } = [];

    public void Init(StartupResponseProto response)
    {
        AllUserResearchList = [.. response.UserResearchs];
        (timer, ResearchToStart) = (null, null);
        PopulateDataForeachTreeType();
    }

    protected override void OnCreate() => Instance = this;

    protected override void Listen()
    {
        Hear(ref TQActionManager.Loading.OnBuildingsLoaded, StartTimeCheck);
        Hear(ref TQActionManager.Building.OnBuildingUpgradeComplete, OnBuildingUpgradeComplete);
    }

    // A better Think Tank is quicker with what is under way, too.
    void OnBuildingUpgradeComplete(TQBuilding building)
    {
        if (GetCurrentResearch() is { } research) researchTimer?.SetLength(TQWhiteboard.calculateMilliSecondsToResearch(research));
    }

    void PopulateDataForeachTreeType()
    {
        ResearchTreeByType = [];
        foreach (var level in TQDataManager.instance.GetAll<ResearchProto>().Values)
        {
            if (!ResearchTreeByType.TryGetValue(level.ResearchDomain, out var lines)) ResearchTreeByType.Add(level.ResearchDomain, lines = []);
            if (!lines.TryGetValue(level.Name, out var ranks)) lines.Add(level.Name, ranks = []);
            ranks.Add(level);
        }
        foreach (var ranks in ResearchTreeByType.Values.SelectMany(lines => lines.Values)) ranks.Sort(static (a, b) => a.Level - b.Level);
    }
}
