/*
 * Plays random moves on the shipped boards with the puzzle rules alone and checks that each move
 * ends in a playable board. Player lays a layout, chooses a swap, advances the time until the
 * puzzle rests and then looks over the cells in Check. It is also the puzzle's watcher: Play
 * clears what was reported before a swap and judges it afterwards. A second test lets gravity fill
 * boards that have nothing but holes.
 */
using Brindlecove.Server;
using Com.Sorvik.Proto;

namespace Brindlecove.Tests;

/// <summary>Boards that are played without a picture.</summary>
public class PuzzleTests
{
    static readonly BoardLayoutProto[] layouts = [.. Content.Load(ServerOptions.ShippedContent).Data.Boards];

    /// <summary>
    /// Only the numbers go to the theories, and each test looks up its layout by number.
    /// </summary>
    public static TheoryData<int> Boards => [.. layouts.Select(layout => layout.BoardId)];

    /// <summary>Whatever the player does on any board: it comes to rest with every gem on the ground, nothing left to match and a move to make, and tells of each move once.</summary>
    [Theory, MemberData(nameof(Boards))]
    public void AnyMoveLeavesAPlayableBoard(int boardId)
    {
        var layout = Array.Find(layouts, layout => layout.BoardId == boardId)!;
        for (var seed = 0; seed < 12; seed++)
        {
            // The same dice choose the moves and serve the puzzle, so a failure comes again with
            // the same board and seed. That makes 12 games of 60 moves for each board.
            var dice = new Random(seed);
            var player = new Player(layout, dice);
            player.Check("at first");
            for (var move = 0; move < 60; move++) player.Play(move);
        }
    }

    /// <summary>Once its locks and clouds are gone, gems get everywhere.</summary>
    [Theory, MemberData(nameof(Boards))]
    public void NoSquareStaysEmptyForGood(int boardId)
    {
        var layout = Array.Find(layouts, layout => layout.BoardId == boardId)!;
        var cells = new Cells(layout.Width, layout.Height);
        // Only holes are placed; whatever else the layout lists is left out. A name that begins
        // with P makes a hole that gems pass.
        foreach (var hole in layout.Properties.Where(property => property.Name.EndsWith("HOLE"))) cells.Place(new Gem(0) { IsHole = true, IsPassable = hole.Name[0] == 'P' }, hole.PosX, hole.PosY);
        // The supply never runs out, so a square that is still empty is one that gravity cannot
        // reach.
        new Gravity(cells).Settle(_ => new Gem(0), []);
        Assert.DoesNotContain(null, cells.All.ToArray());
    }

    sealed class Player : IPuzzleWatcher
    {
        readonly Puzzle puzzle;
        readonly Random dice;
        readonly string where;
        int reports;
        bool isStuck;

        public Player(BoardLayoutProto layout, Random dice)
        {
            this.dice = dice;
            where = $"board {layout.BoardId}";
            // The puzzle gets its watcher before it is laid. If it reports being stuck while
            // laying, the first Check still knows, because only Play clears the flag.
            puzzle = new(layout.Width, layout.Height, this, dice: dice);
            puzzle.Lay(layout.Properties);
        }

        void IPuzzleWatcher.Moved(int[] broken, int combo, bool isFree) => reports++;

        void IPuzzleWatcher.Stuck() => isStuck = true;

        public void Play(int move)
        {
            // Drawn before the swap, since the cells change in place and a failure has to show the
            // board the move began with.
            var before = $"{where}, move {move}:\n{Picture()}";
            reports = 0;
            isStuck = false;
            var (moved, other) = Choose();
            Assert.True(puzzle.Swap(moved, other), before);
            var seconds = 0f;
            for (; !puzzle.IsResting; seconds += 0.1f)
            {
                // As long as the board moves, a further swap must be refused.
                Assert.False(puzzle.Swap(moved, other), "two moves at once");
                puzzle.Advance(0.1f);
                Assert.True(seconds < 120, $"{before}never ends\n{Picture()}");
            }
            // None is right as well: a swap that matches nothing has nothing to tell.
            Assert.True(reports <= 1, $"{before}told {reports} times");
            Check($"{before}{moved.X}-{moved.Y} with {other.X}-{other.Y}");
        }

        // Half of the moves are good ones; specials are tried whenever they touch something.
        (Gem, Gem) Choose()
        {
            var pairs = new List<(Gem, Gem)>();
            foreach (var gem in puzzle.Cells.All)
                foreach (var (x, y) in MoveFinder.Sides)
                    if (gem is { CanSwap: true } && puzzle.Cells.At(gem.X + x, gem.Y + y) is { CanSwap: true } other) pairs.Add((gem, other));
            // Both gems must be other than NORMAL. One beside a plain gem is only an ordinary
            // pair.
            var special = pairs.Where(pair => pair.Item1.Type != GemType.NORMAL && pair.Item2.Type != GemType.NORMAL).ToArray();
            if (special.Length > 0) return special[dice.Next(special.Length)];
            // One time in four the good moves are passed over and any pair may come. Otherwise a
            // matching pair is taken if there is one. At least one pair that can swap must exist,
            // or the last choice fails.
            var good = dice.Next(4) == 0 ? [] : pairs.Where(Matches).ToArray();
            return good.Length > 0 ? good[dice.Next(good.Length)] : pairs[dice.Next(pairs.Count)];
        }

        bool Matches((Gem, Gem) pair)
        {
            // The swap is tried on the real cells, because MakesRow reads them, and must be taken
            // back before returning, or choosing a move would change the board.
            puzzle.Cells.Swap(pair.Item1, pair.Item2);
            var matches = puzzle.MakesRow(pair.Item1) || puzzle.MakesRow(pair.Item2);
            puzzle.Cells.Swap(pair.Item1, pair.Item2);
            return matches;
        }

        public void Check(string what)
        {
            var cells = puzzle.Cells;
            // The full name is needed: within Player, Matches alone means the method above.
            Assert.False(Brindlecove.Matches.Exist(cells), $"{what}\nleaves a match\n{Picture()}");
            // A board without a move passes only if the puzzle has said that it is stuck and a
            // shuffle could not help either.
            Assert.True(MoveFinder.Find(cells) || isStuck && !puzzle.CanShuffleHelp(), $"{what}\nleaves no move\n{Picture()}");
            for (var x = 0; x < cells.Width; x++)
                for (var y = 0; y < cells.Height; y++)
                {
                    if (cells[x, y] is { } gem)
                    {
                        Assert.True(gem is { IsWaiting: false, IsTargeted: false } && (gem.X, gem.Y) == (x, y), $"{what}\nleaves {gem} at {x}-{y}");
                        continue;
                    }
                    // An empty square is right only if no loose gem is straight or diagonally
                    // above it: for 3-2 these are 3-3, 2-3 and 4-3. The top row may have no empty
                    // square at all.
                    Assert.False(Falls(x, y + 1) || Falls(x - 1, y + 1) || Falls(x + 1, y + 1) || y == cells.Height - 1, $"{what}\nleaves a gem in the air over {x}-{y}\n{Picture()}");
                }

            bool Falls(int x, int y) => cells.At(x, y) is { IsFixed: false };
        }

        string Picture()
        {
            var rows = new System.Text.StringBuilder();
            // Row 0 is the bottom one, so the picture is drawn from the highest row down.
            for (var y = puzzle.Cells.Height - 1; y >= 0; y--)
            {
                for (var x = 0; x < puzzle.Cells.Width; x++) rows.Append(Sign(puzzle.Cells[x, y]));
                rows.Append('\n');
            }
            return rows.ToString();
        }

        /// <summary>
        /// The first fitting case wins, so clouds hide the type of the gem below them. Signs are
        /// three characters wide to keep the columns in line.
        /// </summary>
        static string Sign(Gem? gem) => gem switch
        {
            null => "   ",
            { IsHole: true } => gem.IsPassable ? " o " : " O ",
            { Clouds: > 0 } => $"~{gem.Clouds}~",
            { Type: GemType.LOCKED } => $"[{gem.Color}]",
            { Type: GemType.VINE } => $"({gem.Color})",
            { Type: GemType.ROCKET } => gem.IsHorizontal ? $"-{gem.Color}-" : $"|{gem.Color}|",
            { Type: GemType.GRENADE } => $"*{gem.Color}*",
            { Type: GemType.MOLOTOV } => " M ",
            _ => $" {gem.Color} ",
        };
    }
}
