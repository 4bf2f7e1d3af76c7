/*
 * Finds rows and columns of one colour and keeps them as PZMatch objects, which Clear empties and
 * Add hands out again. Find only adds, so without Clear the matches of the last look stay. Exist
 * answers yes or no without touching the lists.
 */
namespace Brindlecove;

/// <summary>The matches of one look at the board. They are used again for the next one.</summary>
public sealed class Matches
{
    readonly List<PZMatch> all = [], spare = [];

    public int Count => all.Count;

    public PZMatch this[int index] => all[index];

    /// <summary>
    /// A match that is kept past Clear may come back from here as another one.
    /// </summary>
    public PZMatch Add(bool special = false)
    {
        var match = spare.Count > 0 ? spare[^1] : new PZMatch();
        spare.Remove(match);
        (match.special, match.multi) = (special, 0);
        all.Add(match);
        return match;
    }

    public void Clear()
    {
        foreach (var match in all) match.gems.Clear();
        spare.AddRange(all);
        all.Clear();
    }

    /// <summary>Whether one of them holds the gem.</summary>
    public bool Holds(Gem gem)
    {
        foreach (var match in all)
            if (match.gems.Contains(gem)) return true;
        return false;
    }

    /// <summary>Adds every row and column of three or more of one colour; those that cross become one.</summary>
    public void Find(Cells cells)
    {
        for (var x = 0; x < cells.Width; x++) FindRuns(cells, x, 0, 0, 1);
        for (var y = 0; y < cells.Height; y++) FindRuns(cells, 0, y, 1, 0);
        // A column, found first, takes up the row that crosses it: three and three give 5 gems,
        // multi 1, and the shared one is marked. The row stays in the list, but empty.
        for (var i = 0; i < all.Count; i++)
            for (var j = 0; j < all.Count; j++)
                if (i != j) all[i].CheckAgainst(all[j]);
    }

    /// <summary>Whether there is any.</summary>
    public static bool Exist(Cells cells)
    {
        for (var y = 0; y < cells.Height; y++)
            for (var x = 0; x < cells.Width; x++)
                if (cells[x, y] is { HasColor: true } gem && (Run(cells, gem, 1, 0) >= 3 || Run(cells, gem, 0, 1) >= 3)) return true;
        return false;
    }

    void FindRuns(Cells cells, int x, int y, int stepX, int stepY)
    {
        while (cells.Contains(x, y))
        {
            // A cell without colour counts as 1, so the walk goes on. For colours 2 2 2 2 5 the
            // run is 4 long and the next look is at the 5, so no run is found twice.
            var length = cells[x, y] is { HasColor: true } first ? Run(cells, first, stepX, stepY) : 1;
            if (length >= 3)
            {
                var match = Add();
                for (var i = 0; i < length; i++) match.gems.Add(cells[x + i * stepX, y + i * stepY]!);
            }
            x += length * stepX;
            y += length * stepY;
        }
    }

    /// <summary>
    /// Goes by the gem's own X and Y, which must agree with its cell.
    /// </summary>
    static int Run(Cells cells, Gem first, int stepX, int stepY)
    {
        var length = 1;
        while (cells.At(first.X + length * stepX, first.Y + length * stepY) is { HasColor: true } next && next.Color == first.Color) length++;
        return length;
    }
}
