namespace Brindlecove;

public enum PuzzleStage { Resting, Swapping, SwappingBack, Breaking, Flying, Falling, Eating, Ending, Shuffling }

/// <summary>
/// A board in play: one move at a time, from the swap to the last gem that lands. It knows no picture and no frame; whoever owns it lets
/// time pass with <see cref="Advance"/>.
/// </summary>
public sealed partial class Puzzle
{
    public readonly Cells Cells;

    /// <summary>Every gem, also those that wait above the board.</summary>
    public readonly Gem[] Gems;

    /// <summary>What may fall in besides plain gems.</summary>
    public readonly Surprises Surprises;

    /// <summary>The gems of a move that the player has, or those that the tutorial shows.</summary>
    public readonly List<Gem> Hint = [];

    readonly IPuzzleWatcher watcher;
    readonly Random dice;
    readonly Gravity gravity;
    readonly List<Gem> waiting, falling = [];
    readonly Func<int, Gem?> enter;
    readonly Matches matches = new(), blasts = new();
    readonly int[] broken = new int[Gem.Colors];
    (Gem Moved, Gem Other) swapped;
    double now, due, fallStart;
    bool isFree, isSwap;

    public Puzzle(int width, int height, IPuzzleWatcher watcher, Surprises? surprises = null, Random? dice = null)
    {
        (this.watcher, this.dice) = (watcher, dice ?? new Random());
        Surprises = surprises ?? new();
        Cells = new(width, height);
        gravity = new(Cells);
        Gems = new Gem[width * height];
        for (var i = 0; i < Gems.Length; i++) Gems[i] = new(i) { IsWaiting = true };
        waiting = [.. Gems];
        rigged = new Stack<int>[width];
        for (var x = 0; x < width; x++) rigged[x] = new();
        enter = Enter;
    }

    public PuzzleStage Stage { get; private set; }

    public bool IsResting => Stage == PuzzleStage.Resting;

    /// <summary>All gems are where they will stay, though they may still be on their way there.</summary>
    public bool IsSettled => Stage is PuzzleStage.Resting or PuzzleStage.Ending or PuzzleStage.Shuffling;

    /// <summary>Matches of this move.</summary>
    public int Combo { get; private set; }

    /// <summary>The falling gems have come this far on their ways.</summary>
    public float FallTime => PZGemAnimationUtil.WayOfFall((float)(now - fallStart));

    /// <summary>Lets time pass.</summary>
    public void Advance(float seconds)
    {
        if (IsResting) return;
        var end = now + seconds;
        while (!IsResting && due <= end)
        {
            now = Math.Max(now, due);
            Next();
        }
        now = end;
    }

    /// <summary>Changes two neighbours, if the player can do that now.</summary>
    public bool Swap(Gem moved, Gem other)
    {
        if (!IsResting || !moved.CanSwap || !other.CanSwap || Math.Abs(moved.X - other.X) + Math.Abs(moved.Y - other.Y) != 1) return false;
        (swapped, isSwap) = ((moved, other), true);
        if (Combine(moved, other)) return true;
        Cells.Swap(moved, other);
        moved.IsMarked = other.IsMarked = true;
        watcher.Swapping(moved, other);
        Wait(PuzzleStage.Swapping, PZGemAnimationUtil.SwapTime);
        return true;
    }

    /// <summary>Breaks a gem without a move, if the board is at rest.</summary>
    public bool Break(Gem gem)
    {
        if (!IsResting || gem.IsHole || gem.IsWaiting) return false;
        BeginFree();
        Destroy(gem);
        LetBreak();
        return true;
    }

    /// <summary>Turns a hole into a cell, into which gems can fall.</summary>
    public bool Fill(Gem hole)
    {
        if (!IsResting || !hole.IsHole) return false;
        BeginFree();
        (hole.IsHole, hole.IsPassable) = (false, false);
        TakeOff(hole, detonates: false);
        LetBreak();
        return true;
    }

    /// <summary>Ends a move that an item has made.</summary>
    public bool EndMove()
    {
        if (!IsResting) return false;
        SetCombo(1);
        Fall();
        return true;
    }

    void BeginFree()
    {
        isFree = true;
        SetCombo(1);
    }

    void Wait(PuzzleStage stage, float seconds) => (Stage, due) = (stage, now + seconds);

    void Next()
    {
        switch (Stage)
        {
            case PuzzleStage.Swapping: FinishSwap(); break;
            case PuzzleStage.SwappingBack: Rest(stays: false); break;
            case PuzzleStage.Breaking: Fall(); break;
            case PuzzleStage.Flying: Fly(); break;
            case PuzzleStage.Falling: Land(); break;
            case PuzzleStage.Eating: FinishEating(); break;
            case PuzzleStage.Shuffling: Rest(stays: true); break;
        }
    }

    void FinishSwap()
    {
        var (moved, other) = swapped;
        if (Ignite(moved, other) || Match()) LetBreak();
        else if (moved.SwapsFreely) Rest(stays: true);
        else
        {
            Cells.Swap(moved, other);
            watcher.SwappingBack(moved, other);
            Wait(PuzzleStage.SwappingBack, PZGemAnimationUtil.SwapTime);
        }
    }

    /// <summary>Looks at the whole board, and breaks what matches.</summary>
    bool Match()
    {
        matches.Clear();
        matches.Find(Cells);
        if (matches.Count == 0) return false;
        watcher.Matched();
        SetOffSpecials();
        for (var i = 0; i < matches.Count; i++) CountCombo(matches[i]);
        for (var i = 0; i < matches.Count; i++) Break(matches[i]);
        matches.Clear();
        return true;
    }

    void Break(PZMatch match)
    {
        if (match.gems.Count == 0) return;
        var heart = match.Makes == GemType.NORMAL ? null : match.Heart;
        if (heart is not null) Make(heart, match.Makes, isHorizontal: !match.isHorizontal);
        foreach (var gem in match.gems)
            if (gem != heart) Destroy(gem);
    }

    /// <summary>After something broke: what flies has to arrive before anything falls.</summary>
    void LetBreak()
    {
        if (!IsFlying) Wait(PuzzleStage.Breaking, PZGemAnimationUtil.PopTime);
        else Wait(PuzzleStage.Flying, 0);
    }

    void Fall()
    {
        blasts.Clear();
        gravity.Settle(enter, falling);
        if (falling.Count == 0)
        {
            Land();
            return;
        }
        fallStart = now;
        watcher.Falling(falling);
        Wait(PuzzleStage.Falling, PZGemAnimationUtil.TimeOfFall(gravity.End) + PZGemAnimationUtil.Beat);
    }

    void Land()
    {
        if (DropOut() | Match()) LetBreak();
        else if (!EatCakes()) Finish();
    }

    void Finish()
    {
        if (!isFree) GrowVine();
        // Whoever hears of it may already keep the board.
        Stage = PuzzleStage.Ending;
        if (Combo > 0) watcher.Moved(broken, Combo, isFree);
        Rest(stays: true);
    }

    void Rest(bool stays)
    {
        Stage = PuzzleStage.Resting;
        var hasSwapped = isSwap && stays;
        isFree = isSwap = false;
        foreach (var gem in Gems) gem.IsMarked = gem.SwapsFreely = false;
        Array.Clear(broken);
        SetCombo(0);
        watcher.Rested(hasSwapped);
        if (stays) EnsureMove();
    }

    void SetCombo(int combo)
    {
        if (Combo == combo) return;
        Combo = combo;
        watcher.ComboChanged(combo);
    }

    void CountCombo(PZMatch match)
    {
        if (match.gems.Count > 0) SetCombo(Combo + 1);
    }
}
