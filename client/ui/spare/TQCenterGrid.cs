/*
 * Lays the gathered cells out around the grid's own place, then lets Finish end the layout.
 */
using System.Numerics;
using Engine;

namespace Brindlecove;

/// <summary>A grid whose line of children has its middle at the grid's place.</summary>
public sealed class TQCenterGrid : Grid
{
    public override void Reposition()
    {
        var cells = GatherCells();
        var isAcross = Arrangement == Arrangement.Horizontal;
        var (x, y) = (0, 0);
        foreach (var child in cells)
        {
            var middle = (cells.Count - 1) * 0.5f;
            // Three cells 100 wide have their middle at 1 and land at -100, 0 and 100. A vertical
            // line is centred only when unsorted; otherwise it runs down from 0.
            MoveTo(child, isAcross ? new Vector2(CellWidth * (x - middle), -CellHeight * y)
                : new Vector2(CellWidth * y, CellHeight * ((Sorting == GridSorting.None ? middle : 0) - x)));
            if (++x < MaxPerLine || MaxPerLine <= 0) continue;
            (x, y) = (0, y + 1);
        }
        Finish();
    }
}
