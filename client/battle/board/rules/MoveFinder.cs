namespace Brindlecove;

/// <summary>Finds a move that the player has: two neighbours that make a row when they change places, or a molotov that can be used.</summary>
public static class MoveFinder
{
    /// <summary>Cells from the first gem: two more of its colour, and the two that change places.</summary>
    readonly record struct Pattern((int X, int Y) Second, (int X, int Y) Third, (int X, int Y) From, (int X, int Y) To);

    static readonly Pattern[] rows =
    [
        new((2, 0), (3, 0), (1, 0), (0, 0)), new((1, 0), (3, 0), (2, 0), (3, 0)),
        new((1, 0), (2, -1), (2, 0), (2, -1)), new((2, 0), (1, -1), (1, 0), (1, -1)), new((1, -1), (2, -1), (0, -1), (0, 0)),
        new((1, 0), (2, 1), (2, 0), (2, 1)), new((2, 0), (1, 1), (1, 0), (1, 1)), new((2, 1), (1, 1), (0, 1), (0, 0)),
    ];

    static readonly Pattern[] columns =
    [
        new((0, 2), (0, 3), (0, 1), (0, 0)), new((0, 1), (0, 3), (0, 2), (0, 3)),
        new((0, 1), (-1, 2), (0, 2), (-1, 2)), new((0, 2), (-1, 1), (0, 1), (-1, 1)), new((-1, 1), (-1, 2), (-1, 0), (0, 0)),
        new((0, 1), (1, 2), (0, 2), (1, 2)), new((0, 2), (1, 1), (0, 1), (1, 1)), new((1, 1), (1, 2), (1, 0), (0, 0)),
    ];

    /// <summary>The cells beside a cell.</summary>
    public static readonly (int X, int Y)[] Sides = [(1, 0), (-1, 0), (0, 1), (0, -1)];

    /// <param name="hint">Gets the gems that the move brings together.</param>
    public static bool Find(Cells cells, List<Gem>? hint = null)
    {
        hint?.Clear();
        for (var y = 0; y < cells.Height; y++)
            for (var x = 0; x < cells.Width; x++)
            {
                if (cells[x, y] is not { } gem) continue;
                if (gem.Type == GemType.MOLOTOV && IsUsable(cells, gem))
                {
                    hint?.Add(gem);
                    return true;
                }
                if (Fits(cells, gem, rows, hint)) return true;
            }
        for (var x = 0; x < cells.Width; x++)
            for (var y = 0; y < cells.Height; y++)
                if (cells[x, y] is { } gem && Fits(cells, gem, columns, hint)) return true;
        return false;
    }

    /// <summary>Whether a molotov has a neighbour to be swapped with.</summary>
    public static bool IsUsable(Cells cells, Gem molotov)
    {
        if (!molotov.CanSwap) return false;
        foreach (var (x, y) in Sides)
            if (cells.At(molotov.X + x, molotov.Y + y) is { CanSwap: true, IsDropable: false }) return true;
        return false;
    }

    static bool Fits(Cells cells, Gem gem, Pattern[] patterns, List<Gem>? hint)
    {
        if (gem.Type != GemType.NORMAL || !gem.HasColor) return false;
        foreach (ref readonly var pattern in patterns.AsSpan())
        {
            if (Same(pattern.Second) is not { } second || Same(pattern.Third) is not { } third) continue;
            if (!CanSwap(pattern.From) || !CanSwap(pattern.To)) continue;
            hint?.AddRange([gem, second, third]);
            return true;
        }
        return false;

        Gem? Same((int X, int Y) cell) => cells.At(gem.X + cell.X, gem.Y + cell.Y) is { HasColor: true } other && other.Color == gem.Color ? other : null;

        bool CanSwap((int X, int Y) cell) => cells.At(gem.X + cell.X, gem.Y + cell.Y) is { CanSwap: true };
    }
}
