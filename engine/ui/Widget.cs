using System.Numerics;

namespace Engine;

/// <summary>Which side follows when a widget keeps its proportions.</summary>
public enum Aspect { Free, ByWidth, ByHeight }

/// <summary>Something with a colour that a tween can change.</summary>
public interface IColored
{
    Color Color { get; set; }
}

/// <summary>
/// A rectangle of the interface. A plain widget shows nothing: it gives room, takes touches and fades what is below it.
/// Widgets are drawn by <see cref="Depth"/>, equal depths as they are written.
/// </summary>
public partial class Widget : Control, IColored
{
    Vector2 size, pivot = new(0.5f, 0.5f);
    float? wantedWidth, wantedHeight;
    float ratio = 1;
    Aspect aspect;
    Color color = Color.White;
    int depth;
    bool measured, hasNewSize;

    /// <summary>Without a width of its own, a widget is as wide as what it shows.</summary>
    public float Width { get => Size.X; set => Want(value, wantedHeight); }

    public float Height { get => Size.Y; set => Want(wantedWidth, value); }

    public Vector2 Size
    {
        get
        {
            if (measured) return size;
            measured = true;
            size = Measure(wantedWidth, wantedHeight);
            if (aspect == Aspect.ByWidth) size.Y = size.X / ratio;
            if (aspect == Aspect.ByHeight) size.X = size.Y * ratio;
            return size;
        }
        set => Want(value.X, value.Y);
    }

    /// <summary>Where the node's place lies in the rectangle: (0, 0) is its lower left corner, (1, 1) its upper right.</summary>
    public Vector2 Pivot
    {
        get => pivot;
        set { if (pivot != value) { pivot = value; SizeChanged(); } }
    }

    /// <summary>Holds the proportions that the widget has at this moment.</summary>
    public Aspect Aspect
    {
        get => aspect;
        set
        {
            if (value != Aspect.Free && Size is { X: > 0, Y: > 0 } now) ratio = now.X / now.Y;
            aspect = value;
            SizeChanged();
        }
    }

    public Color Color
    {
        get => color;
        set
        {
            if (color == value) return;
            color = value;
            LookChanged();
        }
    }

    /// <summary>The opacity of this widget and, with it, of all below its node.</summary>
    public float Alpha { get => color.A; set => Color = color.WithAlpha(value); }

    /// <summary>The opacity it is seen with, all above it considered.</summary>
    public float SeenAlpha
    {
        get
        {
            var alpha = 1f;
            for (var widget = this; widget is not null && alpha > 0; widget = widget.Above) alpha *= widget.color.A;
            return alpha;
        }
    }

    /// <summary>Higher ones are drawn later, among the widgets of their panel.</summary>
    public int Depth
    {
        get => depth;
        set
        {
            if (depth == value) return;
            depth = value;
            if (HasNode) Node.ShapeChanged();
            LookChanged();
        }
    }

    /// <summary>The rectangle around the node's own place.</summary>
    public virtual Box Area => new(-pivot.X * Width, -pivot.Y * Height, Width, Height);

    /// <summary>Gives the widget just this rectangle around its node.</summary>
    public void Cover(in Box box)
    {
        if (box is { Width: > 0, Height: > 0 }) Pivot = new Vector2(-box.X / box.Width, -box.Y / box.Height);
        Size = box.Size;
    }

    /// <summary>Back to the size of what it shows.</summary>
    public void MakePixelPerfect() => Want(null, null);

    /// <summary>The corners in the world: lower left, upper left, upper right, lower right.</summary>
    public virtual Corners WorldCorners => Corners.Of(Area, Node);

    /// <summary>The nearest widget over this one in the tree, on the same node or further up.</summary>
    public Widget? Above { get; private set; }

    /// <summary>The panel that shows this widget.</summary>
    public Panel? Panel { get; private set; }

    /// <summary>The size of what it shows, given the sides that are fixed already.</summary>
    protected virtual Vector2 Measure(float? fixedWidth, float? fixedHeight) => new(fixedWidth ?? 0, fixedHeight ?? 0);

    /// <summary>Draws the widget into its box, y down; the tint has its colour and all opacity in it.</summary>
    protected internal virtual void Paint(Painter painter, in Box box, Color tint) { }

    /// <summary>Whether a side was given at all.</summary>
    protected bool HasOwnSize => (wantedWidth ?? wantedHeight) is not null;

    /// <summary>Whether both sides were given, so that what it shows cannot change its size.</summary>
    protected bool HasFixedSize => wantedWidth is not null && wantedHeight is not null;

    /// <summary>To call when the look changes but not the size.</summary>
    protected void LookChanged()
    {
        if (IsRunning) Frame.Changed(Node);
    }

    /// <summary>To call when the size may have changed; it is measured again when somebody asks.</summary>
    protected void SizeChanged()
    {
        measured = false;
        hasNewSize = true;
        if (!HasNode || !Node.IsLive) return;
        Frame.Changed(Node);
        if (IsAnchored) UpdateAnchors();
        else Resized();
    }

    /// <summary>Called when the widget is live and its rectangle may have changed.</summary>
    protected virtual void OnResize() { }

    void Want(float? width, float? height)
    {
        if (width == wantedWidth && height == wantedHeight) return;
        (wantedWidth, wantedHeight) = (width, height);
        SizeChanged();
    }

    internal void Join(Panel? panel, Widget? above)
    {
        Panel = panel;
        if (Above == above) return;
        Above = above;
        if (IsAnchored) UpdateAnchors();
    }
}
