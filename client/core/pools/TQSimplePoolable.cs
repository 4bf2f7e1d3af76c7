using Engine;

namespace Brindlecove;

/// <summary>Stands on every copy that came out of a pool and knows the way back.</summary>
public sealed class TQSimplePoolable : Component
{
    public TQPrefab? prefab { get; init; }

    public Node gObj => Node;
    public Node transf => Node;
}
