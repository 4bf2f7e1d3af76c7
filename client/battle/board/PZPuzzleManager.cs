using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>The board of a battle.</summary>
[Pending("the board")]
public sealed class PZPuzzleManager : Component
{
    public static PZPuzzleManager? instance;

    public int boardWidth, boardHeight;

    /// <summary>By column and row, the lowest row first; what falls in waits above.</summary>
    public PZGem?[,] board = new PZGem?[0, 0];

    /// <summary>How many things forbid the player to move gems.</summary>
    public int swapLock { get; set => field = Math.Max(value, 0); }

    public readonly List<PZGem> cakes = [];
    public int maxCakes;

    /// <summary>How likely a gem that falls in is a cake, from 0 to 1.</summary>
    public float currCakeChance;

    /// <summary>Plain gems of a colour; others are given the colour if there are too few.</summary>
    public List<PZGem> PickBombs(int colorIndex, int count) => [];

    /// <summary>Plain gems from which something can fall out of the board, of its upper half if there are enough.</summary>
    public List<PZGem> PickGemsForDropable(int count) => [];

    /// <summary>Shows the columns through which orbs leave the board.</summary>
    public void ActivateDropIcon() { }

    public void DeActivateDropIcon() { }

    /// <summary>The board of this battle is complete. Whoever enters a battle takes it back.</summary>
    public bool setUpBoard;

    /// <summary>The board as it was last kept, by column and row.</summary>
    public GemSaveData?[][]? lastBoardSnapshot { get; private set; }

    public void InitBoard(FullTaskProto task)
    {
        setUpBoard = true;
        PZCombatManager.instance?.View.SlideBoardIn();
    }

    public void InitPvPBoard(List<BoardPropertyProto> obstacles) => setUpBoard = true;

    public void InitBoardFromSave(PZCombatSave save, MinimumUserTaskProto task) => setUpBoard = true;

    public void BoardSnapshot() => lastBoardSnapshot = [.. Enumerable.Range(0, 8).Select(_ => Enumerable.Range(0, 8).Select(_ => new GemSaveData()).ToArray())];

    public void ClearBoard() { }

    public void ResetCakes() { }

    public void StopHint() { }

    /// <summary>Darkens the board.</summary>
    public void FadeInAllGems() { }

    public void FadeOutAndOffAllGems() { }

    protected override void OnCreate() => instance = this;
}
