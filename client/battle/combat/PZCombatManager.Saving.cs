using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

// A battle of the campaign outlives the game: closed in the middle, it goes on there.
public sealed partial class PZCombatManager
{
    /// <summary>Stage enemies that burst and leave nothing.</summary>
    public readonly List<string> droplessStageIds = [];

    /// <summary>Keeps the battle as it is now, with the board.</summary>
    [Pending("saved battles")]
    public void SaveWithBoardSnapshot() { }

    [Pending("saved battles")]
    public Routine RunInitLoadedTask(MinimumUserTaskProto minTask, List<TaskStageProto> stages) => Run(Nothing());

    [Pending("saved battles")]
    public void onApplicationPause(bool pause) { }

    [Pending("saved battles")]
    public void onApplicationQuit() { }
}
