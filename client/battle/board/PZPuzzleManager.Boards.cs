using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

// Where boards come from.
public sealed partial class PZPuzzleManager
{
    /// <summary>The board as it was last kept, by column and row.</summary>
    public GemSaveData?[][]? lastBoardSnapshot { get; private set; }

    /// <summary>Lays out the board of a task.</summary>
    /// <param name="boardFile">Rows of colours to begin with; empty for random ones.</param>
    public void InitBoard(FullTaskProto task, string boardFile = "")
    {
        var layout = LayoutOf(task);
        Begin(layout?.Width ?? STANDARD_BOARD_WIDTH, layout?.Height ?? STANDARD_BOARD_HEIGHT);
        Puzzle.Lay(layout?.Properties ?? [], layout is null ? "" : $"{layout.OrbElements}", RowsOf(boardFile));
        Present();
        PZCombatManager.instance?.View?.SlideBoardIn();
    }

    /// <summary>The board of the player's first battle.</summary>
    public void InitBoard(int width, int height, string boardFile)
    {
        Begin(width, height);
        Puzzle.Lay([], "", RowsOf(boardFile));
        Present();
    }

    public void InitPvPBoard(List<BoardPropertyProto> obstacles)
    {
        Begin(PVP_BOARD_WIDTH, PVP_BOARD_HEIGHT);
        Puzzle.Lay(obstacles);
        Present();
    }

    public void InitBoardFromSave(PZCombatSave save, MinimumUserTaskProto task)
    {
        var layout = LayoutOf(TQDataManager.instance.Get<FullTaskProto>(task.TaskId));
        Begin(layout?.Width ?? STANDARD_BOARD_WIDTH, layout?.Height ?? STANDARD_BOARD_HEIGHT);
        Puzzle.Load(save.board!);
        Present();
        PZCombatManager.instance?.View?.SlideBoardIn();
        TellOfOrbs();
        if (save.skillSave is { } skills) PZSkillManagerNew.Instance?.savedState = skills;
    }

    /// <summary>Lets the gems of a board that has just been laid out fall into their places.</summary>
    /// <param name="after">Seconds in which nobody could see it.</param>
    public void PourIn(float after)
    {
        foreach (var gem in Puzzle.Gems) FaceOf(gem).PourIn(after);
    }

    public void ClearBoard()
    {
        Begin(boardWidth, boardHeight);
        setUpBoard = false;
    }

    /// <summary>Keeps the board as it is. While gems move it stays as it was kept before.</summary>
    public void BoardSnapshot()
    {
        var fits = lastBoardSnapshot is { } last && last.Length == boardWidth && last[0].Length == boardHeight;
        if (fits && !Puzzle.IsSettled) return;
        var table = new GemSaveData?[boardWidth][];
        for (var x = 0; x < boardWidth; x++) table[x] = new GemSaveData?[boardHeight];
        Puzzle.Save(table);
        lastBoardSnapshot = table;
    }

    void Begin(int width, int height)
    {
        Puzzle = new Puzzle(width, height, this, surprises, new Random(Chance.Range(0, int.MaxValue))) { IsTutorial = TQTutorialManager.IsOn };
        while (faces.Count < Puzzle.Gems.Length) AddFace();
        for (var i = 0; i < faces.Count; i++) faces[i].Become(i < Puzzle.Gems.Length ? Puzzle.Gems[i] : Spare(i));
        cakes.Clear();
        ShowMessage("");
        Effects.Clear();
        showGemHints = false;
    }

    void Present()
    {
        foreach (var gem in Puzzle.Gems) FaceOf(gem).Become(gem);
        MakeTiles();
        setUpBoard = true;
        Puzzle.EnsureMove();
    }

    /// <summary>The battle counts down the bombs that fell in by themselves. Orbs of a skill are counted by that skill, or they would run out twice as fast.</summary>
    static bool IsCountedByBattle(Gem gem) => gem is { Type: GemType.BOMB, Damage: > 0 };

    void TellOfOrbs()
    {
        var bombs = PZCombatManager.instance?.bombs;
        bombs?.Clear();
        foreach (var gem in Puzzle.Gems)
        {
            if (gem.IsWaiting) continue;
            if (gem.Type == GemType.CAKE) cakes.Add(FaceOf(gem));
            if (IsCountedByBattle(gem)) bombs?.Add(FaceOf(gem));
        }
        if (Array.Exists(Puzzle.Gems, static gem => gem is { DropsOut: true, IsWaiting: false })) ActivateDropIcon();
    }

    static BoardLayoutProto? LayoutOf(FullTaskProto? task) =>
        task is null ? null : TQDataManager.instance.GetAll<BoardLayoutProto>().GetValueOrDefault(task.BoardId);

    static string[] RowsOf(string boardFile)
    {
        if (boardFile.Length == 0) return [];
        var text = Resources.Text(boardFile);
        if (text is null) TQUtil.LogError($"Problem opening file: {boardFile}");
        return text?.Split('\n') ?? [];
    }
}
