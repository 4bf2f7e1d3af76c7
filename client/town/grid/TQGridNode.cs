using System.Numerics;
using Com.Sorvik.Proto;
using Direction = Brindlecove.TQValues.Direction;

namespace Brindlecove;

/// <summary>A cell as the search for ways and for room sees it.</summary>
public sealed class TQGridNode : IComparable
{
    public static readonly IReadOnlyList<(Direction Direction, Vector2 Step)> dirDict =
        [(Direction.NORTH, new(0, 1)), (Direction.SOUTH, new(0, -1)), (Direction.EAST, new(1, 0)), (Direction.WEST, new(-1, 0))];

    public static readonly IReadOnlyList<Vector2> moveDirs =
        [new(0, 1), new(1, 1), new(1, 0), new(0, -1), new(-1, -1), new(-1, 0), new(-1, 1), new(1, -1)];

    public Dictionary<Direction, TQGridNode> neighs => field ??= [];

    /// <summary>The node before this one on a way.</summary>
    public TQGridNode? parent;
    public int z;

    /// <summary>As it was given. Places between cells keep their fractions here.</summary>
    public Vector2 coords;

    /// <summary>The distance that is probably left, and the steps from the start.</summary>
    public float heur, dist;
    public Direction direction = Direction.NONE;

    public TQGridNode() { }

    public TQGridNode(float x, float y, Direction direction = Direction.SOUTH) : this(new Vector2(x, y), direction) { }

    public TQGridNode(Vector2 pos, Direction direction = Direction.SOUTH) => (coords, z, this.direction) = (pos, (int)pos.Y, direction);

    public int x { get => (int)coords.X; set => coords.X = value; }

    public Vector2 pos
    {
        get => new(x, z);
        set => (coords.X, z) = ((int)value.X, (int)value.Y);
    }

    /// <summary>The cell's low corner in the world.</summary>
    public Vector3 worldPos => new Vector3(coords.X, 0, coords.Y) * TQGridManager.instance!.spaceSize;

    public float cost => dist + heur;

    /// <summary>The cell as records and requests have it.</summary>
    public CoordinateProto ToCoordinates() => new() { X = x, Y = z };

    public void SetHeur(TQGridNode destination) => heur = Math.Abs(destination.x - x) + Math.Abs(destination.z - z);

    /// <summary>The cells next to this one that can be walked on.</summary>
    public Dictionary<Direction, TQGridNode> GetNeighs()
    {
        neighs.Clear();
        foreach (var (way, step) in dirDict)
            if (TQGridManager.instance!.CanWalkInDir(this, step))
                neighs[way] = new TQGridNode(pos + step, way) { dist = dist + 1, parent = this };
        return neighs;
    }

    /// <summary>The same with the corners; a step across one counts like any other.</summary>
    public List<TQGridNode> GetNeighbors()
    {
        var found = new List<TQGridNode>();
        foreach (var step in moveDirs)
            if (TQGridManager.instance!.CanWalkInDir(this, step)) found.Add(new TQGridNode(pos + step) { dist = dist + 1, parent = this });
        return found;
    }

    public int CompareTo(object? other)
    {
        if (other is TQGridNode node) return cost.CompareTo(node.cost);
        TQUtil.LogWarning("Cannot compare grid nodes to other types");
        return -1;
    }

    public static implicit operator Vector2(TQGridNode node) => node.pos;
    public static implicit operator TQGridNode(Vector2 pos) => new(pos);
    public static TQGridNode operator +(TQGridNode a, TQGridNode b) => new(a.pos + b.pos);

    public override string ToString() => $"[TQGridNode: pos={pos}, worldPos={worldPos}], direction={direction}";
}
