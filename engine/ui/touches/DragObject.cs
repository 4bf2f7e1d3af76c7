using System.Numerics;

namespace Engine;

/// <summary>Lets a finger move its node, or another one.</summary>
public class DragObject : Component, IDrag
{
    /// <summary>What is moved; the own node without one.</summary>
    public Node? Target { get; set; }

    /// <summary>How much of the finger's way it follows to the side and up.</summary>
    public Vector2 Follows { get; set; } = Vector2.One;

    bool IDrag.KeepsDrag => true;

    public virtual void OnDrag(Vector2 delta)
    {
        var target = Target ?? Node;
        var scale = target.Parent is { } parent ? parent.World.M11 : 1;
        if (scale != 0) target.Place += delta * Follows / scale;
    }
}

/// <summary>
/// Something to drag onto something else. While it is dragged it is out of the finger's way, so that
/// <see cref="OnRelease"/> learns what lies under it; that node's <see cref="IDrop"/> listeners hear of it too.
/// </summary>
public abstract class DragDropItem : Component, IDrag
{
    readonly List<Widget> widgets = [];

    /// <summary>What follows the finger at the moment.</summary>
    protected Node? Dragged { get; private set; }

    bool IDrag.KeepsDrag => true;

    /// <summary>Gives what is to follow the finger: the own node, or a copy of it in a panel above the rest. None refuses the drag.</summary>
    protected abstract Node? TakeUp();

    /// <summary>It was let go over this node, or over nothing.</summary>
    protected abstract void OnRelease(Node dragged, Node? surface);

    void IDrag.OnDragStart()
    {
        Dragged = TakeUp();
        SetTouchable(false);
    }

    void IDrag.OnDrag(Vector2 delta)
    {
        if (Dragged is { IsDestroyed: false } dragged) dragged.WorldPosition = new Vector3(UiInput.CurrentPoint, 0);
    }

    void IDrag.OnDragEnd()
    {
        if (Dragged is not { IsDestroyed: false } dragged) return;
        var surface = Ui.TouchedAt(UiInput.CurrentPoint)?.Node;
        SetTouchable(true);
        Dragged = null;
        if (surface is not null) UiInput.Tell<IDrop, Node>(surface, dragged, static (listener, item) => listener.OnDrop(item));
        OnRelease(dragged, surface);
    }

    void SetTouchable(bool touchable)
    {
        if (!touchable) Dragged?.GetAllBelow(widgets);
        foreach (var widget in widgets) widget.Touchable = touchable;
        if (touchable) widgets.Clear();
    }
}
