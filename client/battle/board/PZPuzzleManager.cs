using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>The board of a battle. What happens on it is decided by its <see cref="Puzzle"/>; here it is shown, and told to the battle.</summary>
public sealed partial class PZPuzzleManager : Component, IUpdate
{
    public static PZPuzzleManager? instance;

    /// <summary>The side of a cell.</summary>
    public const int SPACE_SIZE = 65;

    public const int STANDARD_BOARD_WIDTH = 8, STANDARD_BOARD_HEIGHT = 8, PVP_BOARD_WIDTH = 9, PVP_BOARD_HEIGHT = 9;

    /// <summary>Faces of gems by the numbers of the gems; they are used again for every board.</summary>
    readonly List<PZGem> faces = [];
    readonly Surprises surprises = new();

    /// <summary>The rules, and the board as they see it.</summary>
    public Puzzle Puzzle { get; private set; }

    public int boardWidth => Puzzle.Cells.Width;
    public int boardHeight => Puzzle.Cells.Height;

    /// <summary>By column and row, the lowest row first; none where something is to fall in.</summary>
    public GemGrid board => new(this);

    public PZGemBackground?[,] boardBG { get; private set; } = new PZGemBackground?[0, 0];

    /// <summary>The board of this battle is complete. Whoever enters a battle takes it back.</summary>
    public bool setUpBoard { get; set; }

    // Who may move gems

    /// <summary>How many things forbid the player to move gems. What moves on the board by itself does not count.</summary>
    public int swapLock { get; set => field = Math.Max(value, 0); }

    /// <summary>Nothing forbids it, and nothing is moving.</summary>
    public bool CanMoveGems => swapLock == 0 && Puzzle.IsResting;

    /// <summary>Gems follow the player's hand.</summary>
    internal bool TakesPulls => CanMoveGems && setUpBoard && TCKControlManager.instance is not { IsRunning: true, TakeGemInput: false } && IsPlayersTurn;

    static bool IsPlayersTurn => PZCombatManager.instance is not { IsRunning: true, combatActive: true, activePlayer: { } player, activeEnemy: { } enemy }
        || player.alive && enemy.alive && PZCombatScheduler.instance?.GetCurrentMove() != CombatTurn.ENEMY;

    /// <summary>In the player's first battle only one gem can be moved, and only among those that are shown.</summary>
    public static bool MayMove(Gem gem, Gem other) => TQTutorialManager.instance is not { inTutorial: true, GemToMovePos: { } wanted }
        || (wanted == new Vector2Int(gem.X, gem.Y) || wanted == new Vector2Int(other.X, other.Y)) && instance!.Puzzle is { KeepsHint: true, Hint: var shown } && shown.Contains(gem) && shown.Contains(other);

    internal PZGem FaceOf(Gem gem) => faces[gem.Id];

    // Moves that are none of the player's hands

    /// <summary>Gives all gems new places. When that cannot lead to a move, the board says so and stays as it is.</summary>
    public bool Shuffle()
    {
        if (Puzzle.Shuffle(isWanted: true)) return true;
        if (Puzzle.IsResting) ShowMessage(NoMoves);
        return false;
    }

    /// <summary>Ends the move that an item has made.</summary>
    public void ForceCheckTurnEnd() => Puzzle.EndMove();

    void IUpdate.Update()
    {
        Puzzle.Advance(Time.Delta);
        Input.HasHand = false;
        foreach (var face in faces)
        {
            face.Animate(Puzzle, Time.Delta);
            Input.HasHand |= face.IsWithinReach;
        }
        Effects.Animate(Time.Delta);
        CountToHint(Time.Delta);
    }

    protected override void OnDisable() => Input.HasHand = false;

    protected override void Listen()
    {
        Hear(ref TQActionManager.Puzzle.OnTurnChange, OnTurnChange);
        Hear(ref TQActionManager.Scene.OnCity, OnCity);
        Hear(ref TQActionManager.BattleItems.OnBattleItemAnimate, MakeRoom);
    }

    void OnCity()
    {
        ShowMessage("");
        showGemHints = false;
        lastBoardSnapshot = null;
        swapLock = 0;
        TCKControlManager.instance?.TakeGemInput = true;
    }
}

/// <summary>The gems of a board by column and row.</summary>
public readonly struct GemGrid(PZPuzzleManager manager)
{
    public PZGem? this[int x, int y] => manager.Puzzle.Cells[x, y] is { } gem ? manager.FaceOf(gem) : null;
}
