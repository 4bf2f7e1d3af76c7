using System.Numerics;

namespace Engine;

/// <summary>
/// Lays its children out one after the other, each with the room it takes: side by side with their middles level, or below one another
/// and lined up on the side where the pivot is. It is as large as they are together, and does it again when one of them comes, goes or
/// changes its size.
/// </summary>
public class Stack : Widget, ILateUpdate
{
    int shape = -1;

    public Stack(Arrangement arrangement = Arrangement.Horizontal) => IsUpright = arrangement == Arrangement.Vertical;

    public bool IsUpright { get; }

    public float Gap { get; set; } = 8;

    /// <summary>Draws everything smaller where it would be wider than this; 0 for no limit.</summary>
    public float MaxWidth { get; set { if (field != value) { field = value; Shrink(); } } }

    public void Reposition()
    {
        shape = Node.Shape;
        var size = Measure();
        var at = new Vector2(-size.X * Pivot.X, IsUpright ? size.Y * (1 - Pivot.Y) : size.Y * (0.5f - Pivot.Y));
        foreach (var child in Node.Children)
        {
            if (RoomOf(child) is not { } room) continue;
            var corner = IsUpright ? at + new Vector2((size.X - room.Width) * Pivot.X, -room.Height) : at - new Vector2(0, room.Height / 2);
            child.Place += corner - new Vector2(room.X, room.Y);
            at += IsUpright ? new Vector2(0, -room.Height - Gap) : new Vector2(room.Width + Gap, 0);
        }
        Size = size;
        Shrink();
    }

    protected override void OnEnable()
    {
        Reposition();
        base.OnEnable();
    }

    void ILateUpdate.LateUpdate()
    {
        if (shape != Node.Shape) Reposition();
    }

    Vector2 Measure()
    {
        var (length, breadth) = (-Gap, 0f);
        foreach (var child in Node.Children)
        {
            if (RoomOf(child) is not { } room) continue;
            length += Gap + (IsUpright ? room.Height : room.Width);
            breadth = Math.Max(breadth, IsUpright ? room.Width : room.Height);
        }
        length = Math.Max(0, length);
        return IsUpright ? new Vector2(breadth, length) : new Vector2(length, breadth);
    }

    // What sticks out of a widget, such as a badge on its corner, takes no room.
    static Box? RoomOf(Node child)
    {
        if (!child.Active) return null;
        var box = child.Get<Widget>() is { } widget and not Engine.Panel ? widget.Area : child.BoundsOfWidgets();
        return box is { Width: > 0 } room ? room.Through(child.Local()) : null;
    }

    void Shrink()
    {
        if (MaxWidth > 0) Scale = Math.Min(1, MaxWidth / Math.Max(1, Width));
    }
}
