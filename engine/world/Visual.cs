using System.Numerics;

namespace Engine;

/// <summary>
/// Something that stands in the world and always faces the camera: farther things are drawn first, unless <see cref="Order"/> says otherwise.
/// Below a panel it belongs to the interface: it is drawn among the panel's widgets, in their order.
/// </summary>
public abstract class Visual : Control, IColored
{
    // How the world is seen right now: by how many pixels to the right and up a step in it leads.
    static (Vector3 Right, Vector3 Up) sight;

    Color color = Color.White;
    int order;

    public Color Color
    {
        get => color;
        set { if (color != value) { color = value; Changed(); } }
    }

    public float Alpha { get => color.A; set => Color = color.WithAlpha(value); }

    /// <summary>Higher ones are drawn later, whatever their distance; in a panel it counts with the depths of the widgets.</summary>
    public int Order
    {
        get => order;
        set
        {
            if (order == value) return;
            order = value;
            if (IsInPanel) Node.ShapeChanged();
            Changed();
        }
    }

    /// <summary>Brings it nearer to the camera for the order of drawing only.</summary>
    public float Nearer { get; set; }

    /// <summary>Turned on the screen, in degrees, counter-clockwise.</summary>
    public float Turn
    {
        get;
        set { if (field != value) { field = value; Changed(); } }
    }

    /// <summary>Stands on whole pixels, which keeps still things sharp; what moves slowly is smoother without.</summary>
    public bool Snaps { get; set; } = true;

    /// <summary>How far it reaches from its place, in units of its picture; nothing farther off the screen is drawn.</summary>
    protected abstract float Reach { get; }

    /// <summary>Paints it around the origin, in units of its picture, y down.</summary>
    protected abstract void Paint(Painter painter, Color tint);

    protected void Changed()
    {
        if (IsRunning) Frame.Changed(Node);
    }

    /// <summary>How far another point of the world is seen from this one, in pixels, y down. To ask while it is painted.</summary>
    protected static Vector2 Away(Vector3 from, Vector3 to) => new(Vector3.Dot(to - from, sight.Right), -Vector3.Dot(to - from, sight.Up));

    protected override void OnEnable()
    {
        IsInPanel = Node.GetAbove<Panel>() is not null;
        if (!IsInPanel) World.Join(this);
    }

    protected override void OnDisable()
    {
        if (!IsInPanel) World.Leave(this);
        IsInPanel = false;
    }

    internal bool IsInPanel { get; private set; }

    internal float Distance;

    /// <summary>Draws it in a panel, of which this box can be seen.</summary>
    internal void Draw(Painter painter, in Sight panel, in Box visible, float alpha)
    {
        var place = panel.Of(Node);
        if (!Box.Around(Vector2.Zero, new Vector2(Reach * 2)).Through(place).Meets(visible)) return;
        sight = panel.Axes;
        Show(painter, Ui.ToPainter(place), alpha);
    }

    internal void Draw(Painter painter, in CameraView view, Vector2 middle)
    {
        if (color.A <= 0) return;
        ref readonly var world = ref Node.World;
        var place = view.Flat(world.Translation);
        // The camera's place and the thing's are rounded apart, or things would jump against each other while panning.
        var eye = new Vector2(MathF.Round(view.Eye.X), MathF.Round(view.Eye.Y));
        if (Snaps) place = new Vector2(MathF.Round(place.X), MathF.Round(place.Y));
        place -= eye;
        place = new Vector2(middle.X + place.X, middle.Y - place.Y);

        var width = new Vector3(world.M11, world.M12, world.M13).Length() * view.Zoom;
        var height = new Vector3(world.M21, world.M22, world.M23).Length() * view.Zoom;
        var reach = Reach * Math.Max(width, height);
        if (place.X + reach < 0 || place.Y + reach < 0 || place.X - reach > middle.X * 2 || place.Y - reach > middle.Y * 2) return;

        if (world.GetDeterminant() < 0) width = -width;
        sight = (view.Right, view.Up);
        Show(painter, Matrix3x2.CreateScale(width, height) with { Translation = place }, color.A);
    }

    void Show(Painter painter, Matrix3x2 matrix, float alpha)
    {
        if (Turn != 0) matrix = (matrix with { Translation = default }) * Matrix3x2.CreateRotation(-Turn * MathF.PI / 180) with { Translation = matrix.Translation };
        (painter.Matrix, painter.Snaps) = (matrix, Snaps);
        try { Paint(painter, color.WithAlpha(alpha)); }
        catch (Exception error)
        {
            Log.Error($"{GetType().Name} on {Node} could not be drawn and is switched off", error);
            Enabled = false;
        }
    }
}
