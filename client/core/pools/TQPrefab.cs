using Engine;
using System.Numerics;

namespace Brindlecove;

/// <summary>
/// The template of objects that are used again and again: a function that makes one. There is one template for all copies, so it is kept
/// in a static place: <c>static readonly TQPrefab Card = new(() => new Node("Card") { Components = { new TQCard() } });</c>
/// </summary>
public sealed class TQPrefab(Func<Node> make)
{
    /// <summary>A new copy, which knows its template.</summary>
    public TQSimplePoolable Make(Vector3 position)
    {
        var node = make();
        node.WorldPosition = position;
        return node.Add(new TQSimplePoolable { prefab = this });
    }
}
