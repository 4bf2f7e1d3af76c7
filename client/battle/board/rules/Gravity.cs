namespace Brindlecove;

/// <summary>
/// Lets everything fall that can fall: straight down, through passable holes, and to a side where nothing comes from above. New gems enter
/// on top. One step moves all gems by one cell, so that none ever runs into another, and each remembers when it was where.
/// </summary>
public sealed class Gravity(Cells cells)
{
    /// <summary>Cells that gems from above the board can come to.</summary>
    readonly bool[,] isReached = new bool[cells.Width, cells.Height];
    readonly int[] spawnRows = [.. Enumerable.Repeat(cells.Height - 1, cells.Width)];

    /// <summary>How much later each row sets off than the one below it.</summary>
    const float Stagger = 0.32f;

    int lastStep;

    /// <summary>When the last gem arrives, counted in cells that have been fallen.</summary>
    public float End { get; private set; }

    /// <summary>New gems come out of this cell while what lies above it lets none through.</summary>
    public void SetSpawnRow(int x, int y)
    {
        if (cells.Contains(x, y)) spawnRows[x] = y;
    }

    /// <param name="enter">Gives a new gem for a column, or none.</param>
    /// <param name="moved">Gets everything that falls.</param>
    public void Settle(Func<int, Gem?> enter, List<Gem> moved)
    {
        foreach (var gem in moved) gem.Fall.Clear();
        moved.Clear();
        FindReached();
        lastStep = 0;
        for (var time = 0; Step(time, enter, moved) || time < lastStep; time++) { }
        SetDelays(moved);
    }

    void SetDelays(List<Gem> moved)
    {
        var lowest = cells.Height;
        foreach (var gem in moved) lowest = Math.Min(lowest, gem.Y);
        End = 0;
        foreach (var gem in moved)
        {
            gem.Fall.Delay = (gem.Y - lowest) * Stagger;
            End = Math.Max(End, gem.Fall.End + gem.Fall.Delay);
        }
    }

    bool Step(int time, Func<int, Gem?> enter, List<Gem> moved)
    {
        var any = false;
        for (var y = 0; y < cells.Height; y++)
            for (var x = 0; x < cells.Width; x++)
                if (cells[x, y] is null) any |= Fill(x, y, time, enter, moved);
        return any;
    }

    bool Fill(int x, int y, int time, Func<int, Gem?> enter, List<Gem> moved)
    {
        var above = Above(x, y);
        if (IsEntrance(x, y, above)) return enter(x) is { } fresh && Move(fresh, x, above, x, y, time, moved);
        if (cells.At(x, above) is { IsFixed: false } gem) return gem.Fall.End <= time && Move(gem, x, above, x, y, time, moved);
        if (WillBeFilled(x, above)) return false;
        // Between two gaps a gem goes to the right.
        return Slide(x - 1, x, y, time, moved) || !FillsFromSide(x + 2, y) && Slide(x + 1, x, y, time, moved);
    }

    /// <summary>Whether this cell is empty and nothing comes into it from above.</summary>
    bool FillsFromSide(int x, int y) =>
        cells.Contains(x, y) && cells[x, y] is null && Above(x, y) is var above && !IsEntrance(x, y, above) && !WillBeFilled(x, above);

    // Only what has come to rest slides.
    bool Slide(int fromX, int x, int y, int time, List<Gem> moved) =>
        cells.At(fromX, y + 1) is { IsFixed: false } gem && gem.Fall.End <= time && cells[fromX, y] is not null && Move(gem, fromX, y + 1, x, y, time, moved);

    bool Move(Gem gem, int fromX, int fromY, int x, int y, int time, List<Gem> moved)
    {
        if (cells.At(fromX, fromY) == gem) cells[fromX, fromY] = null;
        cells.Place(gem, x, y);
        if (gem.Fall.Count == 0) moved.Add(gem);
        var end = time + Math.Max(1, fromY - y);
        gem.Fall.AddToFallPath(fromX, fromY, x, y, time, end);
        lastStep = Math.Max(lastStep, end);
        return true;
    }

    /// <summary>The row from which a gem falls into this cell: the next one that is no passable hole.</summary>
    int Above(int x, int y)
    {
        for (y++; cells.At(x, y) is { IsHole: true, IsPassable: true }; y++) { }
        return y;
    }

    bool IsEntrance(int x, int y, int above) => above >= cells.Height || spawnRows[x] == y && cells[x, above] is { IsFixed: true };

    /// <summary>Whether something still comes down this column, from this row on.</summary>
    bool WillBeFilled(int x, int y)
    {
        for (; cells.Contains(x, y); y = Above(x, y))
        {
            if (cells[x, y] is { } gem) return !gem.IsFixed;
            if (isReached[x, y]) return true;
        }
        return false;
    }

    void FindReached()
    {
        for (var y = cells.Height - 1; y >= 0; y--)
            for (var x = 0; x < cells.Width; x++)
            {
                var above = Above(x, y);
                isReached[x, y] = cells[x, y] is not { IsFixed: true }
                    && (IsEntrance(x, y, above) || IsOpen(x, above) || IsOpen(x - 1, y + 1) || IsOpen(x + 1, y + 1));
            }
    }

    bool IsOpen(int x, int y) => cells.Contains(x, y) && isReached[x, y];
}
