using System.Numerics;
using Engine;

namespace Brindlecove;

// Where there is room.
public sealed partial class TQBuildingManager
{
    static TQGridNode CellInView => grid.ScreenToPoint(new Vector2(Screen.Width, Screen.Height) / 2);

    /// <summary>The nearest place with free cells all around it, so that a town grows tidily by itself; any place once there is none.</summary>
    static TQGridNode? FindYard(int width, int height, TQGridNode start) =>
        FindSpaceInRange(width + 2, height + 2, new(start.x - 1, start.z - 1)) is { } yard ? new TQGridNode(yard.x + 1, yard.z + 1) : FindSpaceInRange(width, height, start);

    /// <summary>The nearest place with room for a footprint around a cell; none when there is no such place on the whole grid.</summary>
    /// <param name="firstRing">How far from the cell the search begins.</param>
    public static TQGridNode? FindSpaceInRange(int width, int height, TQGridNode start, int firstRing = 0)
    {
        for (var ring = firstRing; ring < grid.gridSize; ring++)
            for (var i = 0; i <= ring; i++)
                foreach (var (x, z) in (ReadOnlySpan<(int, int)>)[(ring, i), (i, ring), (-ring, i), (i, -ring), (ring, -i), (-i, ring), (-ring, -i), (-i, -ring)])
                    if (grid.HasSpaceForBuilding(width, height, start.x + x, start.z + z)) return new TQGridNode(start.x + x, start.z + z);
        return null;
    }
}
