using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>The board of a battle.</summary>
[Pending("the board")]
public sealed class PZPuzzleManager : Component
{
    public static PZPuzzleManager? instance;

    /// <summary>The side of a cell.</summary>
    public const int SPACE_SIZE = 65;

    /// <summary>All that is seen of the board, around the middle of its node.</summary>
    public static Node Make() => new("Puzzle") { Components = { new PZPuzzleManager() } };

    public int boardWidth { get; private set; } = 8;
    public int boardHeight { get; private set; } = 8;

    /// <summary>By column and row, the lowest row first; what falls in waits above.</summary>
    public PZGem?[,] board { get; private set; } = new PZGem?[8, 8];
    public PZGemBackground?[,] boardBG { get; private set; } = new PZGemBackground?[8, 8];

    /// <summary>Where the gems are; cell (x, y) is at 65 times that.</summary>
    public Node puzzleParent { get; } = new("Gems");

    /// <summary>The board of this battle is complete. Whoever enters a battle takes it back.</summary>
    public bool setUpBoard { get; set; }

    // Who may move gems

    /// <summary>How many things forbid the player to move gems.</summary>
    public int swapLock { get; set => field = Math.Max(value, 0); }

    /// <summary>The player may move gems, and nothing is moving.</summary>
    public bool CanMoveGems => swapLock == 0;

    // The enemy's doings

    public readonly List<PZGem> cakes = [];
    public int maxCakes;

    /// <summary>How likely a gem that falls in is a cake, from 0 to 1.</summary>
    public float currCakeChance;

    /// <summary>Bombs among the gems that fall in: how many there are at least and at most, and how likely it is in between.</summary>
    public bool canSpawnBombs;
    public int minBombs, maxBombs, bombColor, bombTicks, bombDamage;
    public float bombChance;

    // Boards

    /// <summary>Lays out the board of a task.</summary>
    /// <param name="boardFile">Rows of colours to begin with; empty for random ones.</param>
    public void InitBoard(FullTaskProto task, string boardFile = "")
    {
        setUpBoard = true;
        PZCombatManager.instance?.View.SlideBoardIn();
    }

    /// <summary>The board of the player's first battle.</summary>
    public void InitBoard(int width, int height, string boardFile) => setUpBoard = true;

    public void InitPvPBoard(List<BoardPropertyProto> obstacles) => setUpBoard = true;

    public void InitBoardFromSave(PZCombatSave save, MinimumUserTaskProto task) => setUpBoard = true;

    public void ClearBoard() { }

    /// <summary>Makes what a cascade needs, a few things in each frame.</summary>
    public Routine WarmUpBoardObjects() => Run(Nothing());

    /// <summary>The board as it was last kept, by column and row.</summary>
    public GemSaveData?[][]? lastBoardSnapshot { get; private set; }

    public void BoardSnapshot() => lastBoardSnapshot = [.. Enumerable.Range(0, 8).Select(_ => Enumerable.Range(0, 8).Select(_ => new GemSaveData()).ToArray())];

    // Orbs

    /// <summary>Plain gems of a colour; others are given the colour if there are too few.</summary>
    public List<PZGem> PickBombs(int colorIndex, int count) => [];

    /// <summary>Plain gems from which something can fall out of the board, of its upper half if there are enough.</summary>
    public List<PZGem> PickGemsForDropable(int count) => [];

    /// <summary>All cakes become gems, and no more are baked.</summary>
    public void ResetCakes() { }

    /// <summary>Shows the columns through which orbs leave the board.</summary>
    public void ActivateDropIcon() { }

    public void DeActivateDropIcon() { }

    // Moves

    public void Shuffle() { }

    /// <summary>Ends a move that was none of the player's hands.</summary>
    public void ForceCheckTurnEnd() { }

    /// <summary>The holes have changed.</summary>
    public void ReDrawAllBoundries() { }

    // Hints

    public void StartHint() { }

    public void StopHint() { }

    public void CustomHintGems(List<Vector2Int> cells) { }

    // Looks

    /// <summary>Darkens the board.</summary>
    public void FadeInAllGems() { }

    public void FadeOutAllGems() { }

    public void FadeOutAndOffAllGems() { }

    /// <summary>Makes the board dark or bright at once.</summary>
    public void ResetAlphaAllGems(bool dark) { }

    /// <summary>Covers all gems but those of some cells, which alone can be moved until the next match.</summary>
    public void BlockBoard(List<Vector2Int>? exceptSpaces, float tweenTime) { }

    public void UnblockBoard() { }

    protected override void OnCreate() => instance = this;

    static IEnumerator<Wait> Nothing() { yield break; }
}
