using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

[Pending("quests")]
public sealed class TQQuestManager : Component
{
    public static TQQuestManager? instance;

    /// <summary>What the player has accepted and not redeemed, in the order in which it came.</summary>
    public readonly List<TQFullQuest> currQuests = [];

    /// <summary>The tasks that the player has won.</summary>
    public readonly Dictionary<int, bool> taskDict = [];

    public void Init(StartupResponseProto response)
    {
        taskDict.Clear();
        foreach (var task in response.CompletedTasks) taskDict[task.TaskId] = true;
    }

    protected override void OnCreate() => instance = this;
}
