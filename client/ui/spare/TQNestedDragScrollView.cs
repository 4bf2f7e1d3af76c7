using System.Numerics;
using Engine;

namespace Brindlecove;

/// <summary>Sends a drag to one scroll view when it goes across, and to another when it goes up or down.</summary>
public sealed class TQNestedDragScrollView : Component, IDrag
{
    public ScrollView? horizontalScrollView, verticalScrollView;
    DragScrollView? dragScrollView;

    public void SetScrollViews(ScrollView? horizontal, ScrollView? vertical) => (horizontalScrollView, verticalScrollView) = (horizontal, vertical);

    public void OnDrag(Vector2 delta)
    {
        var target = MathF.Abs(delta.X) > MathF.Abs(delta.Y) ? horizontalScrollView : verticalScrollView;
        if (target is not null) dragScrollView?.Target = target;
    }

    protected override void OnCreate() => dragScrollView = Node.GetOrAdd<DragScrollView>();
}
