using Engine;

namespace Brindlecove;

// Whoever hesitates is shown a move; and what the board has to say.
public sealed partial class PZPuzzleManager
{
    const string Shuffled = "No more moves!\nShuffling...", NoMoves = "No possible moves!\nUse an item to continue";

    const float timeBetweenCycles = 5;

    float hintTime;

    /// <summary>Whether moves are shown to those who wait.</summary>
    public bool showGemHints
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            hintTime = 0;
            if (!value) foreach (var gem in Puzzle.Hint) FaceOf(gem).CancelHintAnimation();
        }
    }

    public void StartHint() => showGemHints = true;

    public void StopHint() => showGemHints = false;

    /// <summary>Chooses what is shown when hints are switched on next.</summary>
    public void CustomHintGems(List<Vector2Int> cells)
    {
        showGemHints = false;
        Puzzle.Hint.Clear();
        foreach (var (x, y) in cells)
        {
            if (Puzzle.Cells.At(x, y) is { } gem) Puzzle.Hint.Add(gem);
            else TQUtil.LogWarning($"invalid gem position was given in CustomHintGems. Position: [{x},{y}].");
        }
        Puzzle.KeepsHint = Puzzle.Hint.Count > 0;
    }

    void CountToHint(float seconds)
    {
        if (!showGemHints || !CanMoveGems) return;
        hintTime += seconds;
        if (hintTime < timeBetweenCycles) return;
        hintTime = 0;
        // Something else may have changed the gems meanwhile.
        Puzzle.EnsureMove();
        if (Puzzle.IsResting) foreach (var gem in Puzzle.Hint) FaceOf(gem).HintAnimation();
    }

    /// <summary>The player has found a move, and something breaks.</summary>
    void TellOfMatch()
    {
        showGemHints = false;
        Puzzle.KeepsHint = false;
        UnblockBoard();
        TQActionManager.Puzzle.OnGemMatch?.Invoke();
    }

    /// <summary>A turn begins or a move has ended.</summary>
    void OnTurnChange(int turnsLeft)
    {
        if (!IsPlayersTurn) return;
        if (setUpBoard) Puzzle.EnsureMove();
        if (!TQTutorialManager.IsOn) showGemHints = turnsLeft > 0;
    }

    // Covered gems

    /// <summary>Covers all gems but those of some cells, which alone can be moved until the next match.</summary>
    public void BlockBoard(List<Vector2Int>? exceptSpaces, float tweenTime)
    {
        foreach (var gem in Puzzle.Cells.All)
            if (gem is { IsHole: false } && exceptSpaces?.Contains(new(gem.X, gem.Y)) != true) FaceOf(gem).Block(tweenTime);
    }

    public void UnblockBoard()
    {
        foreach (var face in faces) face.Unblock(0);
    }

    // What it says

    /// <summary>Whoever uses an item has to see the gems.</summary>
    void MakeRoom(UserBattleItem item) => ShowMessage("");

    void ShowMessage(string text)
    {
        if (text.Length > 0) shuffleLabelText.Text = text;
        shuffleLabel.Node.FadeTo(text.Length > 0 ? 1 : 0, 0.25f);
    }
}
