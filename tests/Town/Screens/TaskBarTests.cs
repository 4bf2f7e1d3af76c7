/*
 * Tests which action buttons the task bar offers for the selected building. Open makes the town
 * and then the bar, Select picks a building and waits for the row to change, and Modes reads the
 * live buttons. Where a test is about the change itself, it selects through the manager and counts
 * the frames on its own.
 */
using Brindlecove.App;
using Com.Sorvik.Proto;
using Engine;
using Mode = Brindlecove.TQTaskButton.Mode;

namespace Brindlecove.Tests;

public class TaskBarTests : GameTest
{
    static TQTaskBar Bar => TQTaskBar.instance!;

    /// <summary>
    /// Worked out anew at each use, so it tells the row of that moment, in the order of the
    /// buttons.
    /// </summary>
    static IEnumerable<Mode> Modes => Bar.taskButtons.Where(button => button.Node.IsLive).Select(button => button.currMode);

    static void Select(TQBuilding building)
    {
        TQBuildingManager.instance!.SetSelectedBuilding(building);
        // The old row has to leave before the new one comes; read sooner, Modes would still tell
        // the old one.
        Robot.Run(1);
    }

    static void Open(params int[] town)
    {
        SampleTown.Make(town);
        Show(TQTaskBar.Make());
    }

    [Theory]
    [InlineData(502, "Town Hall (LVL 3)", Mode.UPGRADE)]
    [InlineData(701, "Residence (LVL 2)", Mode.UPGRADE, Mode.HIRE, Mode.SELL_MOBSTERS)]
    [InlineData(401, "Hospital (LVL 2)", Mode.UPGRADE, Mode.HEAL)]
    [InlineData(1000, "Team Center (LVL 1)", Mode.UPGRADE, Mode.TEAM)]
    [InlineData(10000, "Gem Mine (29 DAYS)", Mode.INFO)]
    public void Each_kind_has_its_actions(int structId, string title, params Mode[] expected)
    {
        Open(502, 701, 401, 1000, 10000);
        Select(SampleTown.Find(structId));
        Assert.Equal(expected, Modes);
        Assert.True(Robot.Sees(title));
    }

    [Fact]
    public void A_building_site_is_finished_before_it_works()
    {
        Open(500, 700, 826);
        foreach (var (id, expected) in new (int, Mode[])[] { (700, [Mode.FINISH]), (826, [Mode.FINISH, Mode.ENHANCE]) })
        {
            var building = SampleTown.Find(id);
            // Only 826 is moved on to its next level before the work starts; it keeps ENHANCE
            // beside FINISH, while 700 has FINISH alone.
            if (id == 826) building.combinedProto = building.combinedProto!.successor;
            building.upgrade.StartBuild();
            Select(building);
            Assert.Equal(expected, Modes);
        }
    }

    [Fact]
    public void A_ruin_waits_for_a_battle()
    {
        var told = new List<string>();
        Open();
        TQActionManager.Popup.DisplayRedError += told.Add;
        Select(SampleTown.Find(825));
        Assert.Empty(Modes);
        // Single also makes sure that the player is told just once.
        Assert.Matches("^Defeat Single Player Level \\d+ \".+\" to unlock the Laboratory$", Assert.Single(told));
        // Marks every task that the next level asks for as done, which is what turns the ruin into
        // one that can be fixed.
        foreach (var prereq in SampleTown.Find(825).combinedProto!.successor!.prereqs) TQWhiteboard.UserTasksCompletedList.Add(new UserTaskCompletedProto { TaskId = prereq.PrereqGameEntityId });
        // Selected again, so that the bar looks at the finished tasks.
        Select(SampleTown.Find(825));
        Assert.Equal([Mode.FIX_LAB], Modes);
        Assert.True(Robot.Sees("Laboratory (Broken)"));
    }

    [Fact]
    public void The_next_row_comes_when_the_last_one_has_left()
    {
        Open();
        Select(SampleTown.Find(701));
        // Not through Select, whose second of waiting would skip the moment under test.
        TQBuildingManager.instance!.SetSelectedBuilding(TQBuildingManager.instance.obstacles[0]);
        Robot.Frames(2);
        // These are the residence's three buttons, not the obstacle's one.
        Assert.Equal(3, Modes.Count());
        // They are still under the finger, but no longer for any building.
        Bar.taskButtons[0].OnClick();
        Assert.Null(TQPopupManager.instance.top);
        Robot.Run(1);
        Assert.Equal([Mode.REMOVE_OBSTACLE], Modes);
        TQBuildingManager.instance.FullDeselect();
        Robot.Run(1);
        Assert.Empty(Modes);
    }
}
