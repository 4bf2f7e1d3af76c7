using SkiaSharp;

namespace Brindlecove;

/// <summary>The line around the cells of a board and around each of its holes, with round corners.</summary>
static class BoardOutline
{
    /// <summary>Corners of the board, and those of holes, which a frame that reaches inwards makes smaller.</summary>
    const float Round = 8, HoleRound = 25;

    /// <param name="place">Where a corner of the cells lies; corner (0, 0) is the lower left one of cell (0, 0).</param>
    public static SKPath Trace(int width, int height, Func<int, int, bool> isHole, Func<int, int, SKPoint> place)
    {
        // Each edge by where it begins, with the board on its left.
        var edges = new HashSet<(int X, int Y, int StepX, int StepY)>();
        for (var x = 0; x < width; x++)
            for (var y = 0; y < height; y++)
            {
                if (!IsBoard(x, y)) continue;
                if (!IsBoard(x, y - 1)) edges.Add((x, y, 1, 0));
                if (!IsBoard(x + 1, y)) edges.Add((x + 1, y, 0, 1));
                if (!IsBoard(x, y + 1)) edges.Add((x + 1, y + 1, -1, 0));
                if (!IsBoard(x - 1, y)) edges.Add((x, y + 1, 0, -1));
            }
        using var path = new SKPathBuilder();
        while (edges.Count > 0) Follow(edges, path, place);
        return path.Detach();

        bool IsBoard(int x, int y) => x >= 0 && x < width && y >= 0 && y < height && !isHole(x, y);
    }

    static void Follow(HashSet<(int X, int Y, int StepX, int StepY)> edges, SKPathBuilder path, Func<int, int, SKPoint> place)
    {
        var corners = new List<(SKPoint At, float Radius)>();
        var first = edges.First();
        var (x, y, stepX, stepY) = first;
        do
        {
            edges.Remove((x, y, stepX, stepY));
            (x, y) = (x + stepX, y + stepY);
            var (left, right, ahead) = ((x, y, -stepY, stepX), (x, y, stepY, -stepX), (x, y, stepX, stepY));
            if (ahead != first && edges.Contains(ahead) || ahead == first) continue;
            // Where two holes touch, each has a line of its own.
            var turnsLeft = right != first && !edges.Contains(right);
            corners.Add((place(x, y), turnsLeft ? Round : HoleRound));
            (_, _, stepX, stepY) = turnsLeft ? left : right;
        }
        while ((x, y, stepX, stepY) != first);

        var start = Middle(corners[^1].At, corners[0].At);
        path.MoveTo(start);
        for (var i = 0; i < corners.Count; i++)
            path.ArcTo(corners[i].At, i + 1 < corners.Count ? corners[i + 1].At : start, corners[i].Radius);
        path.Close();
    }

    static SKPoint Middle(SKPoint a, SKPoint b) => new((a.X + b.X) / 2, (a.Y + b.Y) / 2);
}
