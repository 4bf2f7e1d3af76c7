using System.Numerics;
using System.Text;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>
/// The square grid of the town: what stands in each cell, and where cells, places of the world and points of the screen meet.
/// The grid lies along the world's x and z axes with its corner at the origin; the camera alone makes it look tilted.
/// </summary>
public sealed class TQGridManager : Component
{
    public static TQGridManager? instance;

    public const float GRID_OFFSET = 0.5f;
    public static readonly Plane GROUND_PLANE = new(Vector3.UnitY, 0);

    static readonly TQRoadSpace road = new();

    public Camera? cityCamera;
    public int gridSize = 26;
    public float worldSize = 25.23f;

    /// <summary>Each entry k makes the whole column k and the whole row k road.</summary>
    public List<int> roadLines = [];
    public List<Vector2> additionalRoadTiles = [];

    /// <summary>Where walkers may want to go.</summary>
    public readonly List<TQWalkableSpace> walkableSpaces = [];
    public readonly List<TQWalkableSpace> tempBlocks = [];

    TQITakesGridSpace?[,] _grid = new TQITakesGridSpace?[0, 0];
    float _space = float.NaN, _hypoton = float.NaN;

    /// <summary>The side of a cell in units of the world.</summary>
    public float spaceSize => float.IsNaN(_space) ? _space = worldSize / gridSize : _space;

    public float gridSpaceHypotenuse => float.IsNaN(_hypoton) ? _hypoton = MathF.Sqrt(2 * spaceSize * spaceSize) : _hypoton;

    /// <summary>The grid itself; readers must not change it.</summary>
    public TQITakesGridSpace?[,] ReadOnlyGrid => _grid;

    public TQGridNode randomWalkable => walkableSpaces[Chance.Range(0, walkableSpaces.Count - 1)].node;

    protected override void OnCreate()
    {
        instance = this;
        InitHome();
    }

    public void Init()
    {
        _grid = new TQITakesGridSpace?[gridSize, gridSize];
        walkableSpaces.Clear();
    }

    /// <summary>The player's town before anything is placed: free ground with its roads.</summary>
    public void InitHome()
    {
        Init();
        for (var x = 0; x < gridSize; x++)
            for (var y = 0; y < gridSize; y++) walkableSpaces.Add(new TQWalkableSpace(new Vector2(x, y)));
        foreach (var line in roadLines)
            for (var i = 0; i < gridSize; i++) _grid[line, i] = _grid[i, line] = road;
        foreach (var tile in additionalRoadTiles) _grid[(int)tile.X, (int)tile.Y] = road;
    }

    /// <summary>A place away from home, where only the marked cells of a map can be walked on.</summary>
    public void InitMission(string maptmx)
    {
        Init();
        using var cells = new BinaryReader(new TMXReader(maptmx).GetWalkableData()
            ?? throw new InvalidDataException($"The map {maptmx} does not tell where one can walk"));
        for (var x = gridSize - 1; x >= 0; x--)
            for (var y = gridSize - 1; y >= 0; y--)
            {
                if ((cells.ReadUInt32() & 1) == 0) continue;
                var space = new TQWalkableSpace(new Vector2(x, y));
                _grid[x, y] = space;
                walkableSpaces.Add(space);
            }
    }

    public void AddBuilding(TQBuilding building, int x, int y, int xLength, int yLength)
    {
        building.trans.Scale = new Vector3(0.82f);
        building.groundPos = new Vector2(x, y);
        for (var i = 0; i < xLength; i++)
            for (var j = 0; j < yLength; j++)
            {
                var cell = new Vector2(x + i, y + j);
                _grid[x + i, y + j] = building;
                walkableSpaces.RemoveAll(space => space.pos == cell);
            }
    }

    public void RemoveBuilding(TQBuilding building)
    {
        var (x, y) = ((int)building.groundPos.X, (int)building.groundPos.Y);
        if (!OnGrid(x, y) || _grid[x, y] != building) return;
        for (var i = x; i < x + building.width; i++)
            for (var j = y; j < y + building.length; j++)
            {
                if (!OnGrid(i, j) || _grid[i, j] != building) continue;
                _grid[i, j] = null;
                walkableSpaces.Add(new TQWalkableSpace(new Vector2(i, j)));
            }
    }

    public bool HasSpaceForBuilding(StructureInfoProto structure, TQGridNode node) => HasSpaceForBuilding(structure.Width, structure.Height, node);

    public bool HasSpaceForBuilding(int width, int height, TQGridNode node) => HasSpaceForBuilding(width, height, node.x, node.z);

    public bool HasSpaceForBuilding(int width, int height, int x, int y)
    {
        for (var i = 0; i < width; i++)
            for (var j = 0; j < height; j++)
                if (!IsOpen(x + i, y + j)) return false;
        return true;
    }

    /// <summary>Keeps a free cell for something that is on its way.</summary>
    public void BlockSpace(int x, int y)
    {
        if (!IsOpen(x, y)) return;
        var space = new TQWalkableSpace(new Vector2(x, y));
        _grid[x, y] = space;
        tempBlocks.Add(space);
    }

    public void ClearBlocks()
    {
        foreach (var block in tempBlocks) _grid[(int)block.pos.X, (int)block.pos.Y] = null;
        tempBlocks.Clear();
    }

    public bool OnGrid(int x, int y) => x >= 0 && y >= 0 && x < gridSize && y < gridSize;

    public bool IsOpen(int x, int y) => OnGrid(x, y) && _grid[x, y] is null;

    public bool IsOpen(Vector2 pos) => IsOpen((int)pos.X, (int)pos.Y);

    /// <summary>At home one walks wherever nothing stands; elsewhere only on what is marked.</summary>
    public bool IsWalkable(int x, int y) =>
        OnGrid(x, y) && (_grid[x, y]?.walkable ?? TQWhiteboard.currCityType == CityType.PLAYER);

    public bool IsWalkable(Vector2 pos) => IsWalkable((int)pos.X, (int)pos.Y);

    public bool CanWalkInDir(TQGridNode start, Vector2 dir) => IsWalkable(start.pos + dir);

    /// <summary>Whether a step to a cell beside or across can be made; across, both cells at the corner must be free.</summary>
    public bool CanMoveToNeighbor(TQGridNode start, TQGridNode end)
    {
        if (Math.Abs(start.x - end.x) > 1 || Math.Abs(start.z - end.z) > 1) TQUtil.LogWarning("Bad neighbor check!");
        if (!IsOpen(end.x, end.z)) return false;
        return start.x == end.x || start.z == end.z || (IsOpen(start.x, end.z) && IsOpen(end.x, start.z));
    }

    public Vector3 GridToWorld(Vector2 pos, bool gridOffset = false)
    {
        var offset = gridOffset ? GRID_OFFSET : 0;
        return new Vector3((pos.X + offset) * spaceSize, 0, (pos.Y + offset) * spaceSize);
    }

    public Vector2 PointToGridCoords(Vector3 point) => new(
        Math.Clamp((int)(point.X / spaceSize), 0, gridSize - 1),
        Math.Clamp((int)(point.Z / spaceSize), 0, gridSize - 1));

    /// <summary>The place on the ground under a point of the screen.</summary>
    public Vector3 ScreenToGround(Vector2 screenPos, bool withinGrid = false)
    {
        if (cityCamera?.Through(screenPos).Meet(GROUND_PLANE) is not { } point) return Vector3.Zero;
        return withinGrid ? new Vector3(SnapDimension(point.X, 0), point.Y, SnapDimension(point.Z, 0)) : point;
    }

    public TQGridNode ScreenToPoint(Vector2 screenPos) => new(PointToGridCoords(ScreenToGround(screenPos)));

    /// <summary>The nearest place where a footprint lies on whole cells.</summary>
    public Vector3 SnapPointToGrid(Vector3 point, int width, int length) =>
        new(SnapDimension(point.X, width), point.Y, SnapDimension(point.Z, length));

    public float SnapDimension(float dimension, int size)
    {
        var (space, half) = (spaceSize, 0.5f * size);
        if (dimension < half) return half * space;
        if (dimension > space * gridSize - half) return space * gridSize - half * space;
        return MathF.Round(dimension / space - half * space) * space + half * space;
    }

    public void DebugPrintGrid()
    {
        var text = new StringBuilder();
        for (var y = gridSize - 1; y >= 0; y--)
        {
            text.Append(y % 10).Append(' ');
            for (var x = 0; x < gridSize; x++) text.Append(_grid[x, y] switch { null => "0 ", TQBuilding => "B ", _ => "W " });
            text.Append('\n');
        }
        text.Append('x');
        for (var x = 0; x < gridSize; x++) text.Append(' ').Append(x % 10);
        TQUtil.Log(text.ToString());
    }
}
