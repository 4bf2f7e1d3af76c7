/*
 * Lets a drag move the node freely, then pulls it back between min and max.
 */
using System.Numerics;
using Engine;

namespace Brindlecove;

/// <summary>Can be dragged within a rectangle.</summary>
public sealed class TQDragDropLimited : DragObject
{
    /// <summary>
    /// Corners in the node's own position units; min must not exceed max on either axis.
    /// </summary>
    public Vector2 min, max;
    public bool minOnEnable;

    public void GoToMin() => Node.Position = new(min, 0);

    public void GoToMax() => Node.Position = new(max, 0);

    protected override void OnEnable()
    {
        if (minOnEnable) GoToMin();
    }

    public override void OnDrag(Vector2 delta)
    {
        base.OnDrag(delta);
        // Runs after the base has moved the node, or the last step could leave the rectangle.
        Node.Position = new(Vector2.Clamp(Node.Place, min, max), 0);
    }
}
