using System.Numerics;
using Engine;

namespace Brindlecove;

// Where there is room.
public sealed partial class TQBuildingManager
{
    static TQGridNode CellInView => grid.ScreenToPoint(new Vector2(Screen.Width, Screen.Height) / 2);

    /// <summary>
    /// The nearest place where a new building stands by itself, so that a town grows tidily: in the middle of free ground, then at least off
    /// other buildings, and anywhere once there is no such place.
    /// </summary>
    static TQGridNode? FindYard(int width, int height, TQGridNode start) =>
        Nearest(start, 0, (x, z) => grid.HasSpaceForBuilding(width + 2, height + 2, x - 1, z - 1))
            ?? Nearest(start, 0, (x, z) => grid.HasSpaceForBuilding(width, height, x, z) && !HasNeighbour(width, height, x, z))
            ?? FindSpaceInRange(width, height, start);

    /// <summary>The nearest place with room for a footprint around a cell; none when there is no such place on the whole grid.</summary>
    /// <param name="firstRing">How far from the cell the search begins.</param>
    public static TQGridNode? FindSpaceInRange(int width, int height, TQGridNode start, int firstRing = 0) =>
        Nearest(start, firstRing, (x, z) => grid.HasSpaceForBuilding(width, height, x, z));

    static TQGridNode? Nearest(TQGridNode start, int firstRing, Func<int, int, bool> fits)
    {
        for (var ring = firstRing; ring < grid.gridSize; ring++)
            for (var i = 0; i <= ring; i++)
                foreach (var (x, z) in (ReadOnlySpan<(int, int)>)[(ring, i), (i, ring), (-ring, i), (i, -ring), (ring, -i), (-i, ring), (-ring, -i), (-i, -ring)])
                    if (fits(start.x + x, start.z + z)) return new TQGridNode(start.x + x, start.z + z);
        return null;
    }

    static bool HasNeighbour(int width, int height, int x, int z)
    {
        for (var i = x - 1; i <= x + width; i++)
            for (var j = z - 1; j <= z + height; j++)
                if (grid.OnGrid(i, j) && grid.ReadOnlyGrid[i, j] is TQBuilding { obstacle: null }) return true;
        return false;
    }
}
