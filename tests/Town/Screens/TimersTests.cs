/*
 * Tests the list of running timers and the label of free builders beside it. The constructor makes
 * a town and shows that corner for each test, and Build starts work on buildings directly. Rows
 * brings the list up to date before it hands out the visible rows.
 */
using Brindlecove.App;
using Engine;
using State = Brindlecove.TQAllRunningTimersList.TimersUIState;

namespace Brindlecove.Tests;

public class TimersTests : GameTest
{
    static TQAllRunningTimersList List => TQAllRunningTimersList.Instance!;

    static string Builders => TQBuildersAvailableLabel.Instance!.Node.Get<Label>()!.Text;

    /// <summary>
    /// Each reading updates the list and runs two frames, so it moves the game on; rows put away
    /// for later use are left out.
    /// </summary>
    static IEnumerable<TQRunningTimerCell> Rows
    {
        get
        {
            List.UpdateTimers();
            Robot.Frames(2);
            var rows = new List<TQRunningTimerCell>();
            List.Node.GetAllBelow(rows, alsoInactive: false);
            return rows;
        }
    }

    public TimersTests()
    {
        SampleTown.Make(502, 701, 2, 401, 600);
        Show(BuildersCorner.Make());
    }

    static void Build(params int[] structIds)
    {
        foreach (var id in structIds) SampleTown.Find(id).upgrade.StartBuild();
    }

    [Fact]
    public void The_list_grows_with_what_is_being_built_and_can_be_folded()
    {
        Assert.Empty(Rows);
        Assert.True(Robot.Sees("Nothing to wait for"));
        Assert.Equal("1/1", Builders);
        Build(502, 701);
        Assert.Equal((2, State.TimersUIStateNoMore), (Rows.Count(), List.currentState));
        // Build asks for no free builder, so two works run with one builder, and the label stops
        // at 0.
        Assert.Equal("0/1", Builders);
        Build(2, 401, 600);
        Assert.Equal((5, State.TimersUIStateExpanded), (Rows.Count(), List.currentState));
        Robot.Tap("Close");
        // Of the five rows two stay when the list is folded.
        Assert.True(Robot.Sees("3 More"));
    }

    [Fact]
    public void A_row_goes_when_its_time_is_over_and_its_place_is_used_again()
    {
        Build(502, 701);
        var first = Rows.First();
        // It would ask the server, and there is none.
        SampleTown.Find(502).upgrade.Enabled = false;
        // Speeding up by all the time that is left ends the timer at once.
        first.Timer!.AddSpeedUp(first.Timer.timeLeft);
        Assert.Same(SampleTown.Find(701).upgrade.buildTimer, Assert.Single(Rows).Timer);
        // What was finished for gems is over before its time.
        SampleTown.Find(701).userStructProto!.IsComplete = true;
        Assert.Empty(Rows);
        // The timer of 701 still runs, so its row comes back and makes two with 401.
        SampleTown.Find(701).userStructProto!.IsComplete = false;
        Build(401);
        Assert.Equal(2, Rows.Count());
        // A row that is used again must have let go of the timer that ended.
        Assert.DoesNotContain(Rows, row => row.Timer!.done);
    }
}
