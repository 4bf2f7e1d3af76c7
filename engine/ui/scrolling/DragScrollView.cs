namespace Engine;

/// <summary>
/// Names the scroll view that drags on this node move. Without it that is the nearest one around the node that scrolls the
/// way the finger goes.
/// </summary>
public sealed class DragScrollView : Component
{
    public ScrollView? Target { get; set; }
}
