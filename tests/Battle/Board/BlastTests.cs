/*
 * Tests the rules of the puzzle board without the game around it. The class is itself the watcher
 * of its puzzle and writes down what it is told: the gems that break, their colours, the counts of
 * the last move and the order of the reports. A test usually starts from a board without matches,
 * paints cells in a sixth colour or makes special gems, and plays with Swap, which stops before
 * anything falls. Finish then runs the board until it rests, and the notes are compared.
 */
using Com.Sorvik.Proto;

namespace Brindlecove.Tests;

/// <summary>What one move does, on a board that is the same each time.</summary>
public class BlastTests : IPuzzleWatcher
{
    readonly Puzzle puzzle;
    readonly List<string> told = [];
    readonly List<Gem> gone = [];
    /// <summary>
    /// The colour is noted at the moment of breaking, because the gem may have another one by the
    /// time a test looks.
    /// </summary>
    readonly List<int> colors = [];
    int[] broken = [];

    public BlastTests()
    {
        puzzle = Lay();
    }

    void IPuzzleWatcher.Broken(Gem gem)
    {
        gone.Add(gem);
        colors.Add(gem.Color);
    }

    void IPuzzleWatcher.Moved(int[] broken, int combo, bool isFree)
    {
        // A copy, so that the counts stay as they were when the move was told. The parameter hides
        // the field, hence the "this".
        this.broken = [.. broken];
        told.Add(isFree ? "free" : $"combo {combo}");
    }

    void IPuzzleWatcher.Stuck() => told.Add("stuck");

    void IPuzzleWatcher.CakesEaten() => told.Add("eaten");

    void IPuzzleWatcher.DroppedOut(Gem orb) => told.Add("dropped");

    /// <summary>Five colours, no two of them together; what is to match gets the sixth.</summary>
    Puzzle Lay(params BoardPropertyProto[] properties)
    {
        var puzzle = new Puzzle(8, 8, this, dice: new Random(1));
        puzzle.Lay(properties);
        // Colours change by 1 from column to column and by 2 from row to row, so gems one or two
        // cells apart in a line differ, and no single swap of these five colours makes a match.
        // (0,0) is 0, (1,0) is 1 and (0,1) is 2. Colour 5 does not occur.
        foreach (var gem in puzzle.Gems)
            if (gem.HasColor) gem.Color = (gem.X + 2 * gem.Y) % 5;
        return puzzle;
    }

    /// <summary>
    /// Gives the gem that is in the cell now. After a fall it may be another one, so a test that
    /// follows a gem has to keep the gem itself.
    /// </summary>
    Gem At(int x, int y) => puzzle.Cells[x, y]!;

    void Paint(int color, params (int X, int Y)[] cells)
    {
        foreach (var (x, y) in cells) At(x, y).Color = color;
    }

    void Make(int x, int y, GemType type, bool isHorizontal = false)
    {
        (At(x, y).Type, At(x, y).IsHorizontal) = (type, isHorizontal);
        // A molotov made by hand would otherwise keep the colour of its cell and could be matched
        // by it.
        if (type == GemType.MOLOTOV) At(x, y).Color = Gem.NoColor;
    }

    /// <summary>Plays a move until just before anything falls.</summary>
    void Swap((int X, int Y) from, (int X, int Y) to)
    {
        // Swapping back and resting end the loop too, since a move may match nothing or leave
        // nothing to fall. The steps are small so that the falling stage is not passed over
        // unseen.
        Assert.True(puzzle.Swap(At(from.X, from.Y), At(to.X, to.Y)));
        while (puzzle.Stage is not (PuzzleStage.Falling or PuzzleStage.Resting or PuzzleStage.SwappingBack)) puzzle.Advance(0.01f);
    }

    void Finish()
    {
        for (var i = 0; !puzzle.IsResting; i++)
        {
            // After 5000 steps, or 250 seconds of the board's time, the test fails instead of
            // hanging.
            Assert.True(i < 5000, "It never ends");
            puzzle.Advance(0.05f);
        }
    }

    /// <summary>The gem that comes from <paramref name="from"/> completes the cells to a match.</summary>
    [Theory]
    [InlineData("4-0 5-0", "2-0", "3-0", GemType.NORMAL, false)]
    [InlineData("1-0 2-0 4-0", "3-1", "3-0", GemType.ROCKET, false)]
    [InlineData("3-2 3-3 3-4", "2-1", "3-1", GemType.ROCKET, true)]
    [InlineData("1-0 2-0 4-0 5-0", "3-1", "3-0", GemType.MOLOTOV, false)]
    [InlineData("4-0 5-0 3-1 3-2", "2-0", "3-0", GemType.GRENADE, false)]
    public void What_a_match_leaves_stands_where_the_player_moved(string cells, string from, string to, GemType made, bool isHorizontal)
    {
        // The moving gem is painted as well. In the first case 4-0, 5-0 and 2-0 get colour 5, and
        // the step to 3-0 closes the row from 3 to 5.
        Paint(5, [.. cells.Split(' ').Append(from).Select(Cell)]);
        var moved = At(Cell(from).X, Cell(from).Y);
        Swap(Cell(from), Cell(to));
        // In a plain match of three the moved gem breaks with the others; in a larger one it stays
        // and becomes the special gem.
        Assert.Equal(made == GemType.NORMAL, gone.Contains(moved));
        Assert.Equal(made, moved.Type);
        // The rocket points across the line that made it: four in a row give a vertical one, four
        // in a column a horizontal one.
        if (made == GemType.ROCKET) Assert.Equal(isHorizontal, moved.IsHorizontal);
        Assert.Equal(made != GemType.MOLOTOV, moved.HasColor);

        // Reads one digit on each side of the dash, which is enough for cells 0 to 7.
        static (int X, int Y) Cell(string text) => (text[0] - '0', text[2] - '0');
    }

    [Theory]
    [InlineData(GemType.ROCKET, GemType.ROCKET, 15)]
    [InlineData(GemType.ROCKET, GemType.GRENADE, 24)]
    [InlineData(GemType.GRENADE, GemType.GRENADE, 21)]
    [InlineData(GemType.MOLOTOV, GemType.MOLOTOV, 64)]
    [InlineData(GemType.MOLOTOV, GemType.NORMAL, 14)]
    public void Two_special_gems_do_more_together(GemType left, GemType right, int cells)
    {
        Make(3, 4, left);
        Make(4, 4, right);
        Swap((3, 4), (4, 4));
        // Two rockets clear a row and a column that share a cell: 8 + 8 - 1 = 15. A molotov with a
        // plain gem takes the 13 gems of that gem's colour, here 2, and itself: 14.
        Assert.Equal(cells, gone.Distinct().Count());
        // Where two blasts overlap, a gem may still be reported only once.
        Assert.Equal(gone.Count, gone.Distinct().Count());
        Finish();
        Assert.Single(told, line => line.StartsWith("combo"));
    }

    /// <summary>A molotov has no colour, so its end counts for none.</summary>
    [Fact]
    public void A_swapped_molotov_counts_nothing()
    {
        Make(3, 4, GemType.MOLOTOV);
        Swap((3, 4), (4, 4));
        Finish();
        Assert.Single(colors, Gem.NoColor);
        // There is one count for each colour from 0 to 5. The notes run on until the board rests,
        // so the counts told must include what broke in the falls that followed.
        Assert.Equal(Enumerable.Range(0, 6).Select(color => colors.Count(gone => gone == color)), broken);
    }

    [Fact]
    public void A_rocket_that_is_hit_turns_and_flies_across()
    {
        Make(1, 4, GemType.ROCKET, isHorizontal: true);
        Make(6, 4, GemType.ROCKET, isHorizontal: true);
        Assert.True(puzzle.Break(At(1, 4)));
        while (puzzle.Stage != PuzzleStage.Falling) puzzle.Advance(0.01f);
        // The first rocket clears its row of 8 and hits the second, which lies the same way. That
        // one turns and clears its column, of which 7 cells are still there.
        Assert.Equal(8 + 7, gone.Count);
        // Ids run along the rows, so the remainder by 8 is the column. Column 6 must be gone
        // entirely, with the cell where it crosses the row.
        Assert.Equal(8, gone.Count(gem => gem == puzzle.Gems[6] || gem.Id % 8 == 6));
    }

    /// <summary>What holds the gem breaks, as in any match, and the special gem is free.</summary>
    [Fact]
    public void A_special_gem_is_never_made_inside_a_lock()
    {
        foreach (var held in (GemType[])[GemType.LOCKED, GemType.VINE])
        {
            var locked = At(0, 0);
            (locked.IsLocked, locked.Type) = (true, held);
            Paint(5, (0, 0), (1, 0), (2, 0), (3, 1));
            // Not the moved gem, but the first of the row gets it when no gem is marked.
            puzzle.Cells.Swap(At(3, 1), At(3, 0));
            // The gems changed places directly and not by a move, so the board has no moved gem to
            // turn into the rocket.
            Assert.True(puzzle.EndMove());
            while (puzzle.Stage != PuzzleStage.Breaking) puzzle.Advance(0.01f);
            Assert.Equal((GemType.ROCKET, false), (locked.Type, locked.IsLocked));
            Finish();
            (locked.Type, locked.IsLocked) = (GemType.NORMAL, false);
            // The second round uses the same board, so it is painted anew, without matches, after
            // the gems have fallen.
            foreach (var gem in puzzle.Gems) gem.Color = (gem.X + 2 * gem.Y) % 5;
        }
    }

    [Fact]
    public void Clouds_lose_a_layer_to_what_breaks_beside_them_and_cakes_survive_everything()
    {
        var cloud = At(6, 0);
        (cloud.Type, cloud.Clouds, cloud.Color) = (GemType.CLOUD, 2, 900);
        Paint(5, (3, 1), (4, 0), (5, 0));
        Swap((3, 1), (3, 0));
        // Of the three gems that break, only the one at (5,0) touches the cloud, so it loses one
        // layer of two.
        Assert.Equal(1, cloud.Clouds);
        Finish();
        var cake = At(3, 5);
        (cake.Type, cake.Color) = (GemType.CAKE, Gem.NoColor);
        Make(3, 4, GemType.GRENADE);
        Make(4, 4, GemType.GRENADE);
        // Forgets the first half of the test, so that only the two grenades are judged.
        gone.Clear();
        Swap((3, 4), (4, 4));
        Assert.DoesNotContain(cake, gone);
    }

    [Fact]
    public void What_reaches_the_bottom_leaves_before_the_move_is_told()
    {
        // Cake and orb lie right above the cells that will break, so they fall to row 0, the
        // bottom, and leave there.
        puzzle.Turn(At(3, 1), GemType.CAKE, 0);
        puzzle.Turn(At(4, 1), GemType.SWORD_ORB, 5);
        Paint(5, (2, 1), (3, 0), (4, 0));
        Swap((2, 1), (2, 0));
        Finish();
        Assert.Equal("dropped", told[0]);
        Assert.Equal("eaten", told[1]);
        Assert.StartsWith("combo", told[2]);
    }

    /// <summary>Under locks nothing can fall after the blast; the battle still hears of the move once.</summary>
    [Fact]
    public void A_blast_after_which_nothing_falls_is_told_once()
    {
        for (var x = 0; x < 8; x++) (At(x, 3).IsLocked, At(x, 3).Type) = (true, GemType.LOCKED);
        Paint(5, (3, 1), (4, 0), (5, 0));
        // A grenade keeps its colour, so the gem at (4,0) still belongs to the match and goes off
        // with it.
        Make(4, 0, GemType.GRENADE);
        Swap((3, 1), (3, 0));
        Finish();
        Assert.Single(told, line => line.StartsWith("combo"));
    }

    [Fact]
    public void An_item_breaks_a_gem_without_a_move()
    {
        Assert.True(puzzle.Break(At(3, 3)));
        // The break before has set the board in motion, and until it rests another one is turned
        // down.
        Assert.False(puzzle.Break(At(3, 4)), "the board was not at rest");
        Finish();
        Assert.Equal("free", told[0]);
        // One gem was broken on purpose, but those that fall in may match and add to the count.
        Assert.True(broken.Sum() >= 1);
    }

    /// <summary>Three cakes count as three gems, and three gems may be kept apart: then the board says that it is stuck.</summary>
    [Fact]
    public void A_shuffle_that_cannot_help_ends()
    {
        foreach (var gem in puzzle.Gems)
        {
            gem.Color = gem.Id % 6;
            // Only the gems at 0, 3 and 6 of the bottom row stay free, all of colour 5. Shuffling
            // can only exchange them with each other, so they never come together.
            if (gem.Y > 0 || gem.X % 3 != 0) (gem.IsLocked, gem.Type) = (true, GemType.LOCKED);
            else gem.Color = 5;
        }
        // Counting says that a shuffle could help, so it is EnsureMove that has to give up by
        // itself and report it once.
        Assert.True(puzzle.CanShuffleHelp());
        puzzle.EnsureMove();
        Assert.Equal(["stuck"], told);
        Assert.True(puzzle.IsResting);
    }

    [Fact]
    public void A_layout_without_a_move_or_with_too_few_colors_is_still_a_board()
    {
        // Holes as on a chessboard leave no two gems side by side, so nothing can be swapped.
        var holes = from x in Enumerable.Range(0, 8) from y in Enumerable.Range(0, 8) where (x + y) % 2 == 0 select new BoardPropertyProto { Name = "HOLE", PosX = x, PosY = y };
        var cut = new Puzzle(8, 8, this);
        cut.Lay([.. holes]);
        cut.EnsureMove();
        Assert.Equal(["stuck"], told);

        var narrow = new Puzzle(8, 8, this);
        // Each digit stands for a colour and a 1 allows it, so only colours 0 and 1 may appear.
        narrow.Lay([], colors: "110000");
        Assert.All(narrow.Gems, gem => Assert.InRange(gem.Color, 0, 1));
    }

    /// <summary>Inside a lock a molotov has the colour of its cell, and so can be freed; on its own it has none.</summary>
    [Fact]
    public void A_molotov_of_a_layout_has_no_color_once_it_is_free()
    {
        BoardPropertyProto Property(string name, int x, int value = 0) => new() { Name = name, PosX = x, PosY = 2, Value = value };
        var board = Lay(Property("ORB_POWERUP", 1, 4), Property("ORB_LOCKED", 5), Property("ORB_POWERUP", 5, 4));
        var (free, locked) = (board.Cells[1, 2]!, board.Cells[5, 2]!);
        Assert.Equal((GemType.MOLOTOV, false), (free.Type, free.HasColor));
        Assert.Equal((GemType.LOCKED, true), (locked.Type, locked.HasColor));
        // Breaking the lock does not remove the gem: the same one turns into the molotov it held
        // and loses its colour.
        Assert.True(board.Break(locked));
        Assert.Equal((GemType.MOLOTOV, false), (locked.Type, locked.HasColor));
    }

    [Fact]
    public void A_saved_board_comes_back_as_it_was()
    {
        (At(1, 1).Type, At(1, 1).Ticks, At(1, 1).Damage) = (GemType.BOMB, 2, 40);
        Make(2, 2, GemType.ROCKET, isHorizontal: true);
        (At(3, 3).Type, At(3, 3).Clouds, At(3, 3).Color) = (GemType.CLOUD, 2, 900);
        (At(4, 4).Type, At(4, 4).IsLocked, At(4, 4).Inner) = (GemType.VINE, true, new() { gemType = GemType.GRENADE, colorIndex = 3 });
        var table = Enumerable.Range(0, 8).Select(_ => new GemSaveData?[8]).ToArray();
        puzzle.Save(table);
        // Packed and unpacked as well, so that a value lost on that way is noticed and not only
        // one that Save leaves out.
        var packed = TQUtil.ZipObject(table);
        var copy = new Puzzle(8, 8, this);
        // The copy is never laid, so what it holds can come only from the saved table.
        copy.Load(TQUtil.UnZipObject<GemSaveData?[][]>(packed)!);
        foreach (var gem in puzzle.Gems)
        {
            var other = copy.Cells[gem.X, gem.Y]!;
            Assert.Equal((gem.Type, gem.Color, gem.IsHorizontal, gem.Ticks, gem.Damage, gem.Clouds, gem.IsLocked), (other.Type, other.Color, other.IsHorizontal, other.Ticks, other.Damage, other.Clouds, other.IsLocked));
            Assert.Equal(gem.Inner?.gemType, other.Inner?.gemType);
        }
    }
}
