namespace Brindlecove;

/// <summary>The cells of a board by column and row, the lowest row first, each with its gem or none.</summary>
public sealed class Cells(int width, int height)
{
    readonly Gem?[] gems = new Gem?[width * height];

    public int Width => width;
    public int Height => height;

    public Gem? this[int x, int y]
    {
        get => gems[y * width + x];
        set => gems[y * width + x] = value;
    }

    public bool Contains(int x, int y) => x >= 0 && x < width && y >= 0 && y < height;

    /// <summary>The gem there; none outside the board.</summary>
    public Gem? At(int x, int y) => Contains(x, y) ? gems[y * width + x] : null;

    /// <summary>Puts a gem into a cell.</summary>
    public void Place(Gem gem, int x, int y)
    {
        (gem.X, gem.Y) = (x, y);
        this[x, y] = gem;
    }

    public void Swap(Gem a, Gem b)
    {
        var (x, y) = (a.X, a.Y);
        Place(a, b.X, b.Y);
        Place(b, x, y);
    }

    /// <summary>All cells, row by row from the bottom.</summary>
    public ReadOnlySpan<Gem?> All => gems;
}
