using System.Numerics;
using Engine;

namespace Brindlecove;

/// <summary>Writes the numbers of its cell on each piece of road, for those who lay them.</summary>
public sealed class DrawRoadLines : Component
{
    /// <summary>Makes the mark of a cell, with a label somewhere in it.</summary>
    public required Func<Node> template { get; init; }

    public void DrawRoad()
    {
        var (grid, cell) = (TQGridManager.instance!.ReadOnlyGrid, TQGridManager.instance.spaceSize);
        for (var i = 0; i < grid.GetLength(0); i++)
            for (var j = 0; j < grid.GetLength(1); j++)
            {
                if (grid[i, j] is not TQRoadSpace) continue;
                var mark = template();
                mark.Position = new Vector3(i, 0, j) * cell;
                mark.GetBelow<Label>()!.Text = $"{i},{j}";
                Node.Children.Add(mark);
            }
    }
}
