/*
 * Shows the puzzle board without a battle and lets buttons put special gems on it. Make loads the
 * static data, builds the board and wires the buttons to one BoardPage, whose OnStart hooks Tell
 * to the board's moves and shows the first layout. Tell then does after each move what a battle
 * would do: it prints the result, ticks the bombs and announces the turn. The Lay methods change
 * gems that are already on the board, so they need a layout shown by Show.
 */
using Brindlecove.Server;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove.App;

/// <summary>The board alone, for every layout there is, and beside it what a battle would be told.</summary>
sealed class BoardPage : Component
{
    /// <summary>
    /// Loaded when a board page is first made and kept for later ones. Show also takes the number
    /// of boards from it.
    /// </summary>
    static readonly Lazy<StaticDataProto> data = new(() => Content.Load(ServerOptions.ShippedContent).Data);

    /// <summary>
    /// LayPair goes through these in order, the first of each pair on the left, and begins again
    /// after the last.
    /// </summary>
    static readonly (GemType, GemType)[] pairs =
    [
        (GemType.ROCKET, GemType.ROCKET), (GemType.ROCKET, GemType.GRENADE), (GemType.GRENADE, GemType.GRENADE), (GemType.MOLOTOV, GemType.NORMAL),
        (GemType.MOLOTOV, GemType.ROCKET), (GemType.MOLOTOV, GemType.GRENADE), (GemType.MOLOTOV, GemType.MOLOTOV),
    ];

    readonly PZPuzzleManager board;
    readonly Label name = new("", Styles.Title) { Left = 16, Top = 16 }, told = new("Pull at a gem.", Styles.White(22)) { Left = 16, Top = 90, Width = 220, Wraps = true };
    /// <summary>
    /// layout holds the number asked for until Show brings it into range. The others only count up:
    /// moves for the text, pair and five to choose what the next press lays.
    /// </summary>
    int layout, moves, pair, five;

    BoardPage(Node puzzle) => board = puzzle.Get<PZPuzzleManager>()!;

    /// <summary>
    /// The number in each Page is the layout that Make receives.
    /// </summary>
    [Page("Board", 1), Page("BoardHoles", 24), Page("BoardLocks", 23), Page("BoardClouds", 16), Page("BoardPassages", 7), Page("BoardPowers", 8), Page("BoardVines", 15)]
    public static Node Make(int layout)
    {
        TQDataManager.instance.LoadStaticData(data.Value);
        var puzzle = PZPuzzleManager.Make();
        var page = new BoardPage(puzzle) { layout = layout };
        return new Panel
        {
            Name = "Board", Components = { page },
            Children =
            {
                new ColorBox(Color.Hex(0x6cc3e8)) { Inset = 0 },
                new Widget { Right = 320, Name = "Place", Children = { puzzle } },
                page.name, page.told,
                new Stack
                {
                    Gap = 6, Left = 8, Bottom = 70,
                    Children = { page.Button("orange", "Bombs", page.LayBombs), page.Button("orange", "Swords", page.LaySwords), page.Button("orange", "Cakes", page.LayCakes) },
                },
                new Stack
                {
                    Gap = 6, Left = 8, Bottom = 8,
                    Children = { page.Button("green", "Next", () => page.Show(page.layout + 1)), page.Button("purple", "Play", () => BoardRobot.Move()), page.Button("purple", "Pair", page.LayPair), page.Button("purple", "Five", page.LayFive) },
                },
            },
        }.Node;
    }

    MenuButton Button(string color, string text, Action action) => new(color, text) { Width = 78, Height = 54, OnClick = action };

    protected override void OnStart()
    {
        // Tell is hooked up before the first layout is shown, so no move can go by untold.
        board.OnMove = Tell;
        Show(layout);
    }

    void Show(int id)
    {
        // Layouts count from 1, hence the step down and up around the remainder. With 10 boards,
        // 10 stays 10 and 11 becomes 1, so Next goes round without end.
        layout = (id - 1) % data.Value.Boards.Count + 1;
        board.InitBoard(new FullTaskProto { BoardId = layout });
        name.Text = $"Board {layout}";
        TQActionManager.Puzzle.OnTurnChange?.Invoke(3);
    }

    // As a battle does: the enemy's orbs count down with each move.
    void Tell(int[] broken, int combo, bool isFree)
    {
        // Needs at least six entries in broken, in the order printed here. The move is counted
        // inside the text itself.
        told.Text = $"Move {++moves}: combo {combo}{(isFree ? ", free" : "")}\nfire {broken[0]}  earth {broken[1]}  water {broken[2]}\nlight {broken[3]}  dark {broken[4]}  rock {broken[5]}";
        // Empty cells and gems without ticks left fail the pattern. An orb is turned back to
        // normal only when its BombTick returns true.
        for (var x = 0; x < board.boardWidth; x++)
            for (var y = 0; y < board.boardHeight; y++)
                if (board.board[x, y] is { bombTicks: > 0 } orb && orb.BombTick()) orb.specialGemChanger.ReturnBombsToNormal();
        TQActionManager.Puzzle.OnTurnChange?.Invoke(3);
    }

    /// <summary>Two special gems side by side in the middle, another pair each time.</summary>
    void LayPair()
    {
        var (left, right) = pairs[pair++ % pairs.Length];
        // On a board 8 by 8 this is column 3 of row 4, and the partner stands in column 4.
        var (x, y) = (board.boardWidth / 2 - 1, board.boardHeight / 2);
        foreach (var (gem, type) in new[] { (board.board[x, y], left), (board.board[x + 1, y], right) })
        {
            // A cell without a gem ends the method.
            if (gem is null) return;
            // A molotov belongs to no colour, so its colour is taken away along with the change of
            // type.
            if (type == GemType.MOLOTOV) gem.colorIndex = Gem.NoColor;
            gem.gemType = type;
        }
    }

    /// <summary>Makes a move with five in a row, and the next time one with four.</summary>
    void LayFive()
    {
        var (x, y) = (board.boardWidth / 2 - 2, board.boardHeight / 2);
        // Five on the first press, four on the second, and so on. The counter has already moved on
        // when the colours are chosen below, so each press takes another colour.
        var length = 5 - five++ % 2;
        // The third gem is coloured one row off, at y + 1, leaving a gap in the row. On a board 8
        // wide, the first press colours columns 2, 3, 5 and 6 of row 4 and column 4 of row 5.
        for (var i = 0; i < length; i++)
            if (board.board[x + i, i == 2 ? y + 1 : y] is { } gem) gem.colorIndex = five % Gem.Colors;
        // The gem in the gap gets the next colour, so that the row is not complete before the
        // swap.
        if (board.board[x + 2, y] is { } between) between.colorIndex = (five + 1) % Gem.Colors;
        // Swapping the two cells of the third column brings the missing gem into the row and
        // completes it as a real move.
        board.Puzzle.Swap(board.Puzzle.Cells[x + 2, y + 1]!, board.Puzzle.Cells[x + 2, y]!);
    }

    void LayBombs()
    {
        foreach (var gem in board.PickBombs(0, 3)) gem.specialGemChanger.MakeBomb(4);
    }

    void LaySwords()
    {
        // The drop icon is activated before the gems are picked, here as in LayCakes.
        board.ActivateDropIcon();
        foreach (var gem in board.PickGemsForDropable(3)) gem.specialGemChanger.MakeSword(5);
    }

    void LayCakes()
    {
        board.ActivateDropIcon();
        foreach (var gem in board.PickGemsForDropable(3)) gem.specialGemChanger.RunBecomeCake();
    }
}
