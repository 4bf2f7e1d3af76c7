/*
 * Drives the board editor with simulated drags and compares two views of one board: the power the
 * open editor reports and the obstacles the server holds. Each test starts with Settle, which
 * gives the player the building on the server and restarts the game to load it. The editor is then
 * opened, obstacles are dragged between palette and squares, and Kept is read once the editor was
 * closed or the game restarted.
 */
using System.Numerics;
using Brindlecove.App;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove.Tests;

/// <summary>The board that defends the player: furnished by hand, kept by the real server.</summary>
public class DefenceBoardTests : TownGame
{
    const int Cloud = 1, Lock = 2;

    static TQBoardBuilderScreen Editor => (TQBoardBuilderScreen)TQGoonScreen.instance!.currentScreenComponent!;

    /// <summary>What the server has, as (number, kind, column, row).</summary>
    (int, int, int, int)[] Kept()
    {
        var me = TQWhiteboard.localMup!.UserUuid;
        (int, int, int, int)[] kept = [];
        // Wait blocks until the turn has run, so the list is filled before it is returned. Sorting
        // the tuples puts the lowest number first, whatever order the server stores them in.
        Server.Do(turn => kept = [.. turn.PlayerOf(me).Pvp.UserPvpBoardObstacles.Select(one => (one.UserPvpBoardObstacleId, one.ObstacleId, one.PosX, one.PosY)).Order()]).Wait();
        return kept;
    }

    /// <summary>A Board Builder that allows six points.</summary>
    void Settle()
    {
        var me = TQWhiteboard.localMup!.UserUuid;
        Server.Do(turn => turn.PlayerOf(me).Town.OwnerNormStructs.Add(new FullUserStructureProto
        {
            UserStructUuid = "builder", UserUuid = me, StructId = 1200, IsComplete = true, Coordinates = new() { X = 5, Y = 10 }, PurchaseTime = turn.Now, LastRetrieved = turn.Now,
        })).Wait();
        // The building was added on the server alone; the restart makes the game load it.
        Restart();
    }

    static void Open()
    {
        TQGoonScreen.Open(GoonScreenMode.BOARD_BUILDER);
        Robot.Run(0.5f);
    }

    static void Close()
    {
        Robot.Press(Key.Escape);
        Robot.WaitUntilGone("Palette");
    }

    [Fact]
    public void Obstacles_are_placed_moved_and_removed_within_the_limit()
    {
        Settle();
        Town.SetSelectedBuilding(Find("Board Builder"));
        Robot.Tap("Edit Board");
        Robot.Drag("Palette/Cloud", "Square 0 0");
        Robot.Drag("Palette/Cloud", "Square 1 0");
        Robot.Drag("Palette/Lock", "Square 4 4");
        // Two clouds and a lock make 1 + 1 + 2 = 4; this cloud adds 1 for itself and 1 for the
        // third in a row, which gives 6.
        Robot.Drag("Palette/Cloud", "Square 2 0"); // 1, and 1 for the row
        Assert.Equal(6, Editor.CURRENT_POWER);
        Robot.Drag("Palette/Cloud", "Square 8 8"); // too much
        Robot.Drag("Square 4 4", "Square 3 0"); // too much there: it goes back
        Robot.Drag("Square 4 4", "Square 0 0"); // taken
        Assert.Equal(6, Editor.CURRENT_POWER);
        Close();
        Robot.Wait(() => Kept().Length > 0, "the board to be saved");
        // The lock was put down third but is number 4, so numbers do not follow the order of
        // placing.
        Assert.Equal([(1, Cloud, 0, 0), (2, Cloud, 1, 0), (3, Cloud, 2, 0), (4, Lock, 4, 4)], Kept());

        Restart();
        Open();
        Robot.Drag("Square 1 0", "Square 7 3");
        Robot.Drag("Square 4 4", "Palette/Cloud"); // off the board
        Assert.Equal(3, Editor.CURRENT_POWER);
        Close();
        Robot.Wait(() => Kept().Length == 3, "the lock to go");
        // The moved cloud comes back as number 5 instead of 2: a move is saved as a new obstacle,
        // and the lock's number 4 is not used again.
        Assert.Equal([(1, Cloud, 0, 0), (3, Cloud, 2, 0), (5, Cloud, 7, 3)], Kept());

        Open();
        Robot.Drag("Square 7 3", "Square 8 8");
        Robot.Press(Key.Escape);
        Open(); // before it has quite closed
        Restart(); // with the editor open
        Assert.Equal([(1, Cloud, 0, 0), (3, Cloud, 2, 0), (6, Cloud, 8, 8)], Kept());
    }

    [Fact]
    public void What_is_in_the_hand_when_the_page_closes_stays_on_the_board()
    {
        Settle();
        Open();
        Robot.Drag("Palette/Lock", "Square 4 4");
        // Reach counts down from the top and touches count up from the bottom, so y becomes the
        // height less y: 200 on a screen 768 high is fed as 568.
        var place = Robot.Reach("Square 4 4") * new Vector2(1, -1) + new Vector2(0, Screen.Height);
        Input.FeedTouch(0, TouchPhase.Began, place);
        Robot.Frames(1);
        Input.FeedTouch(0, TouchPhase.Moved, place + new Vector2(200, 0));
        Robot.Frames(2);
        // A lifted obstacle costs nothing while it is in the hand.
        Assert.Equal(0, Editor.CURRENT_POWER);
        Close();
        Input.FeedTouch(0, TouchPhase.Ended, place + new Vector2(200, 0));
        Robot.Wait(() => Kept() is [(1, Lock, 4, 4)], "the lock to be saved where it was");
        Open();
        Assert.Equal(2, Editor.CURRENT_POWER);
        Assert.False(Robot.Sees("Dragged"));
    }

    [Fact]
    public void After_a_refusal_the_board_is_as_before_and_the_player_is_told()
    {
        Settle();
        Open();
        Robot.Drag("Palette/Lock", "Square 4 4");
        Close();
        Robot.Wait(() => Kept().Length == 1, "the board to be saved");

        Open();
        Robot.Drag("Square 4 4", "Square 5 5");
        Server.Faults.Refuse(EventProtocolRequest.CCustomizePvpBoardObstacleEvent);
        Close();
        Robot.Wait("Your board could not be saved. It is as it was before.");
        Open();
        Robot.Drag("Square 4 4", "Square 6 6");
        Close();
        // Number 2 and not 3: the refused save used up no number. The drag from 4 4 also works
        // only if the editor had put the lock back there.
        Robot.Wait(() => Kept() is [(2, Lock, 6, 6)], "the next change to be saved");
    }
}
