/*
 * Feeds mouse touches to a board shown on a page of its own and checks what the puzzle makes of
 * them. Show seeds chance and clears the pointer before the page is made, so that tests start
 * alike; PlaceOf then finds the screen point of a gem, and Mouse touches it. The game goes on only
 * while Robot runs frames, so a test has to run some before a touch shows its effect, and waits
 * for CanMoveGems before it judges a board at rest.
 */
using System.Numerics;
using Brindlecove.App;
using Engine;

namespace Brindlecove.Tests;

/// <summary>The board under the player's hand.</summary>
public class PullTests : GameTest
{
    PZPuzzleManager Show(string page)
    {
        Chance.Seed(4);
        Input.FeedPointer(default);
        Show(Pages.Make(page));
        return PZPuzzleManager.instance!;
    }

    /// <summary>
    /// The sprite's place counts from the middle of the screen in unscaled units, so it is scaled
    /// first and shifted afterwards. At scale 2 on 800 by 600, (10, -20) becomes (20, -40) and then
    /// (420, 260).
    /// </summary>
    static Vector2 PlaceOf(PZGem gem) => gem.gemSprite.ToScreen(default) * Screen.Scale + new Vector2(Screen.Width, Screen.Height) / 2;

    static void Mouse(TouchPhase phase, Vector2 place) => Input.FeedTouch(Input.MouseId, phase, place);

    /// <summary>As fast as no hand can, at any moment and under any lock: in the end every gem is where it belongs.</summary>
    [Theory]
    [InlineData("Board"), InlineData("BoardHoles"), InlineData("BoardPowers"), InlineData("BoardVines")]
    public void Pulling_at_gems_never_upsets_the_board(string page)
    {
        var board = Show(page);
        var dice = new Random(7);
        var moves = 0;
        board.OnMove += (_, _, _) => moves++;
        for (var pull = 0; pull < 1000; pull++)
        {
            // The lock goes up at pulls 20, 70 and so on and down ten pulls later, the last time
            // at 980, so the count ends where it began. Both lines stand before the continue
            // below; an empty square must not skip an unlock, or the board would never rest.
            if (pull % 50 == 20) board.swapLock++;
            if (pull % 50 == 30) board.swapLock--;
            if (board.board[dice.Next(board.boardWidth), dice.Next(board.boardHeight)] is not { } gem) continue;
            var place = PlaceOf(gem);
            // Each direction is -1, 0 or 1, so a pull may be slanted or go nowhere at all.
            var way = new Vector2(dice.Next(-1, 2), dice.Next(-1, 2)) * 60 * Screen.Scale;
            Mouse(TouchPhase.Began, place);
            Robot.Frames(dice.Next(0, 2));
            Mouse(TouchPhase.Moved, place + way);
            Robot.Frames(dice.Next(1, 9));
            // To the opposite side without letting go, which tries a second swap within the same
            // pull.
            Mouse(TouchPhase.Moved, place - way);
            Robot.Frames(1);
            Mouse(TouchPhase.Ended, place);
            Robot.Frames(1);
        }
        Robot.Wait(() => board.CanMoveGems, "the board to rest");
        Robot.Run(1);
        // Without real moves the checks below would pass on a board that nobody had touched.
        Assert.True(moves > 3, $"only {moves} moves");
        for (var x = 0; x < board.boardWidth; x++)
            for (var y = 0; y < board.boardHeight; y++)
                if (board.board[x, y] is { isHole: false } gem)
                {
                    Assert.Equal((x, y), (gem.boardX, gem.boardY));
                    // Squares are 65 units apart: the gem at 3-2 belongs at (195, 130) and may be
                    // less than 4 units off.
                    Assert.True(Vector2.Distance(gem.gemSprite.Place, new(x * 65, y * 65)) < 4, $"{x}-{y} is seen at {gem.gemSprite.Place}");
                    Assert.True(gem.gemSprite is { Alpha: 1, Silhouette: null }, $"{x}-{y} is not seen");
                }
    }

    /// <summary>Whoever closes the game in the middle of a move finds the board as it was before.</summary>
    [Fact]
    public void A_board_in_motion_is_kept_as_it_last_stood()
    {
        var board = Show("Board");
        board.BoardSnapshot();
        var kept = board.lastBoardSnapshot;
        board.Puzzle.Break(board.Puzzle.Cells[3, 3]!);
        Robot.Frames(5);
        board.BoardSnapshot();
        // The same object, not merely an equal one: a snapshot asked for in motion must leave the
        // last one alone.
        Assert.Same(kept, board.lastBoardSnapshot);
        Robot.Wait(() => board.CanMoveGems, "the board to rest");
        board.BoardSnapshot();
        Assert.NotSame(kept, board.lastBoardSnapshot);
        Assert.All(board.lastBoardSnapshot!, column => Assert.All(column, Assert.NotNull));
    }

    [Fact]
    public void Who_waits_is_shown_a_move_until_something_matches()
    {
        var board = Show("Board");
        Robot.Run(4.5f);
        Assert.Equal(0, Hopping());
        Robot.Run(0.7f);
        // The hint starts between 4.5 and 5.2 seconds of waiting and lets three gems hop.
        Assert.Equal(3, Hopping());
        board.Puzzle.Break(board.Puzzle.Cells[0, 0]!);
        Robot.Wait(() => board.CanMoveGems, "the board to rest");
        board.StopHint();
        // Longer than the 5.2 seconds after which the first hint was seen, so a hint that started
        // again would show.
        Robot.Run(6);
        Assert.Equal(0, Hopping());

        int Hopping() => board.Puzzle.Gems.Count(gem => board.board[gem.X, gem.Y]!.gemSprite.Scale > 1.05f);
    }

    /// <summary>Or the player could put another Zindle on the field after his first move.</summary>
    [Theory, InlineData(GemType.ROCKET), InlineData(GemType.MOLOTOV)]
    public void Special_gems_that_work_together_are_a_match_as_well(GemType type)
    {
        var board = Show("Board");
        var matches = 0;
        TQActionManager.Puzzle.OnGemMatch += () => matches++;
        board.board[3, 3]!.gemType = board.board[4, 3]!.gemType = type;
        Assert.True(board.Puzzle.Swap(board.Puzzle.Cells[3, 3]!, board.Puzzle.Cells[4, 3]!));
        Robot.Run(0.3f);
        Assert.Equal(1, matches);
    }

    /// <summary>The finger stays where it was, and the gem has landed below it.</summary>
    [Theory, InlineData(PuzzleStage.Flying), InlineData(PuzzleStage.Falling)]
    public void A_gem_that_fell_away_is_in_no_hand(PuzzleStage stage)
    {
        var board = Show("Board");
        // This gem is five rows above the one that becomes a grenade, so the blast takes the
        // ground from under it.
        var (swaps, gem) = (0, board.board[3, 7]!);
        TQActionManager.Puzzle.OnGemSwapSuccess += () => swaps++;
        board.board[3, 2]!.gemType = GemType.GRENADE;
        board.board[3, 2]!.CheckDestroy();
        Robot.Wait(() => board.Puzzle.Stage == stage, "the blast");
        // Taken while the board is in the awaited stage, so the touch begins on the gem where it
        // is just then.
        var place = PlaceOf(gem);
        Mouse(TouchPhase.Began, place);
        Robot.Wait(() => board.CanMoveGems, "the board to rest");
        gem.b_PerformReturnSwapCheck = false;
        Mouse(TouchPhase.Moved, place + new Vector2(80, 0));
        Robot.Frames(30);
        Mouse(TouchPhase.Ended, place);
        Assert.Equal(0, swaps);
    }

    /// <summary>A fast hand is far away in one frame, and never quite straight.</summary>
    [Theory]
    [InlineData(3, 3, 40, 80, 3, 4), InlineData(3, 3, -90, -50, 2, 3), InlineData(7, 3, 80, -60, 7, 2), InlineData(0, 0, -80, 10, 0, 0)]
    public void A_flick_goes_where_it_is_pulled_most(int x, int y, float right, float up, int toX, int toY)
    {
        var board = Show("Board");
        var gem = board.board[x, y]!;
        var place = PlaceOf(gem);
        Mouse(TouchPhase.Began, place);
        Robot.Frames(1);
        // The longer part of the pull decides: (40, 80) goes up to 3-4 and (-90, -50) left to 2-3.
        // Where that way is off the board the other part is used, so (80, -60) from 7-3 goes down
        // to 7-2; with only 10 left over, the gem at 0-0 stays.
        Mouse(TouchPhase.Moved, place + new Vector2(right, up) * Screen.Scale);
        Robot.Frames(1);
        Assert.Equal((toX, toY), (gem.boardX, gem.boardY));
        Mouse(TouchPhase.Ended, place);
    }

    [Fact]
    public void One_pull_makes_one_swap()
    {
        var board = Show("Board");
        var swaps = 0;
        TQActionManager.Puzzle.OnDragFinished += () => swaps++;
        var place = PlaceOf(board.board[3, 3]!);
        Mouse(TouchPhase.Began, place);
        Robot.Frames(1);
        // The button stays down through 199 moves from side to side, beginning on the left. Only
        // the first may swap; the rest belong to the same pull.
        for (var i = 1; i < 200; i++)
        {
            Mouse(TouchPhase.Moved, place + new Vector2(i % 2 == 0 ? 80 : -80, 0));
            Robot.Frames(1);
        }
        Robot.Wait(() => board.CanMoveGems, "the board to rest");
        Assert.Equal(1, swaps);
    }
}
