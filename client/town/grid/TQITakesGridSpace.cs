using System.Numerics;

namespace Brindlecove;

/// <summary>What may stand in a cell of the town's grid.</summary>
public interface TQITakesGridSpace
{
    /// <summary>Whether walkers may cross it.</summary>
    bool walkable { get; }
}

/// <summary>A cell that is kept free for something, or that a walker may choose as its goal.</summary>
public sealed class TQWalkableSpace(Vector2 pos) : TQITakesGridSpace
{
    public readonly Vector2 pos = pos;

    public bool walkable => true;
    public TQGridNode node => new(pos, TQValues.Direction.SOUTH);
}

/// <summary>A piece of road. One serves for all of them.</summary>
public sealed class TQRoadSpace : TQITakesGridSpace
{
    public bool walkable => true;
}
