using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// Shows the widgets below it as one layer: clipped together if wanted, faded together, and drawn together at the panel's
/// own place. All widgets live below some panel. Inside another panel it is drawn by <see cref="Widget.Depth"/> first,
/// then as written; panels without one above are drawn in the same order over the whole screen.
/// Without a size it fills the area above.
/// </summary>
public class Panel : Widget
{
    readonly List<Item> items = [];
    Vector2 clipOffset;
    bool clips;
    int shape = -1;

    /// <summary>Hides what is outside the panel's rectangle.</summary>
    public bool Clips
    {
        get => clips;
        set { if (clips != value) { clips = value; LookChanged(); } }
    }

    /// <summary>How far the visible region is moved from the panel's own place. A scrolled panel moves one way and its region the other.</summary>
    public Vector2 ClipOffset
    {
        get => clipOffset;
        set
        {
            if (clipOffset == value) return;
            clipOffset = value;
            LookChanged();
            UiInput.LookAgain();
            OnClipMove?.Invoke(this);
        }
    }

    /// <summary>Takes every touch in its area and tells nobody: for something that is on its way out.</summary>
    public bool Deaf { get; set; }

    /// <summary>Called whenever the visible region moves over the content.</summary>
    public Action<Panel>? OnClipMove { get; set; }

    /// <summary>What is visible, around the panel's node.</summary>
    public Box View => clips ? Area with { X = Area.X + clipOffset.X, Y = Area.Y + clipOffset.Y } : Area;

    /// <summary>What a panel that clips lets through.</summary>
    private protected virtual Box Window => View;

    /// <summary>The corners of what is visible.</summary>
    public override Corners WorldCorners => Corners.Of(View, Node);

    /// <summary>
    /// Hangs the panel in the world, where this camera sees it: its node has a place there, and what is below it is laid out in
    /// the units of the pictures around. Such panels lie under all others.
    /// </summary>
    public Camera? Camera { get; set { field = value; if (HasNode) Node.ShapeChanged(); } }

    public override Box Area => HasOwnSize || IsAnchored || !HasNode ? base.Area : AreaAbove;

    protected override Vector2 Home
    {
        get => base.Home + clipOffset;
        set => base.Home = value - clipOffset;
    }

    protected override Vector2 Measure(float? fixedWidth, float? fixedHeight)
    {
        if (fixedWidth is { } width && fixedHeight is { } height) return new Vector2(width, height);
        var area = HasNode ? AreaAbove : Ui.Screen;
        return new Vector2(fixedWidth ?? area.Width, fixedHeight ?? area.Height);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        Ui.Join(this);
    }

    protected override void OnDisable() => Ui.Leave(this);

    private protected override Box TouchArea => View;

    internal override void AreaAboveChanged()
    {
        if (HasFixedSize) UpdateAnchors();
        else SizeChanged();
    }

    /// <summary>Draws what the panel holds. The box is the part of the screen still visible.</summary>
    internal void Draw(Painter painter, in Sight sight, in Box visible)
    {
        if (SeenAlpha < Ui.Unseen) return;
        Arrange();
        if (!clips)
        {
            DrawItems(painter, sight, visible);
            return;
        }
        var place = sight.Of(Node);
        var window = Window;
        var seen = window.Through(place).Overlap(visible);
        if (seen is not { Width: > 0, Height: > 0 }) return;
        painter.Matrix = Ui.ToPainter(place);
        painter.PushClip(Ui.Down(window));
        DrawItems(painter, sight.Steady(Node), seen);
        painter.PopClip();
    }

    void DrawItems(Painter painter, in Sight sight, in Box visible)
    {
        foreach (ref readonly var item in CollectionsMarshal.AsSpan(items))
        {
            if (item.Visual is { } visual) DrawVisual(visual, item.Above, painter, sight, visible);
            else if (item.Widget is Panel panel) panel.Draw(painter, sight, visible);
            else DrawWidget(item.Widget!, painter, sight, visible);
        }
    }

    static void DrawVisual(Visual visual, Widget above, Painter painter, in Sight sight, in Box visible)
    {
        var alpha = visual.Alpha * above.SeenAlpha;
        if (alpha < Ui.Unseen) return;
        visual.Draw(painter, sight, visible, alpha);
        painter.Snaps = true;
    }

    static void DrawWidget(Widget widget, Painter painter, in Sight sight, in Box visible)
    {
        var alpha = widget.SeenAlpha;
        if (alpha < Ui.Unseen) return;
        var place = sight.Of(widget.Node);
        // Outlines and shadows reach a little over the edge.
        if (!widget.Area.Through(place).Grow(Ui.Overhang).Meets(visible)) return;
        painter.Matrix = Ui.ToPainter(place);
        try { widget.Paint(painter, Ui.Down(widget.Area), widget.Color.WithAlpha(alpha)); }
        catch (Exception error)
        {
            Log.Error($"{widget.GetType().Name} on {widget.Node} could not be drawn and is switched off", error);
            widget.Enabled = false;
        }
    }

    /// <summary>The topmost widget that takes a touch at this place of the screen.</summary>
    internal Widget? Touched(Vector2 point, in Sight sight)
    {
        if (SeenAlpha < Ui.Unseen) return null;
        Arrange();
        if (clips && !View.Contains(sight.Local(Node, point))) return null;
        if (Deaf) return this;
        for (var i = items.Count - 1; i >= 0; i--)
        {
            if (items[i].Widget is not { } widget) continue;
            if (widget is Panel panel)
            {
                if (panel.Touched(point, sight) is { } found) return found;
            }
            else if (widget.IsTouchedAt(point, sight)) return widget;
        }
        return IsTouchedAt(point, sight) ? this : null;
    }

    /// <summary>Gathers and sorts the panel's widgets when something below has changed.</summary>
    internal void Arrange()
    {
        if (shape == Node.Shape) return;
        shape = Node.Shape;
        items.Clear();
        Gather(Node, this);
        items.Sort(static (a, b) => a.Order.CompareTo(b.Order));
    }

    void Gather(Node node, Widget above)
    {
        if (node != Node && node.RunningPanel() is { } inner)
        {
            inner.Join(this, above);
            items.Add(new Item(inner, null, above, (inner.Depth, 0, items.Count)));
            return;
        }
        foreach (var component in node.Components)
        {
            if (component is Visual { IsInPanel: true } visual) items.Add(new Item(null, visual, above, (0, visual.Order, items.Count)));
            if (component is not Widget { IsRunning: true } widget || widget is Panel) continue;
            widget.Join(this, above);
            items.Add(new Item(widget, null, above, (0, widget.Depth, items.Count)));
            above = widget;
        }
        foreach (var child in node.Children)
            if (child.IsLive) Gather(child, above);
    }

    /// <summary>A widget or something that would stand in the world otherwise.</summary>
    /// <param name="Above">The widget that it fades with.</param>
    /// <param name="Order">Panels count first, then depths, then who was written first.</param>
    readonly record struct Item(Widget? Widget, Visual? Visual, Widget Above, (int, int, int) Order);
}
