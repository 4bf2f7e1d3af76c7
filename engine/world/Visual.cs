using System.Numerics;

namespace Engine;

/// <summary>
/// Something that stands in the world and always faces the camera. Farther things are drawn first, unless <see cref="Order"/> says otherwise.
/// </summary>
public abstract class Visual : Component, IColored
{
    Color color = Color.White;
    int order;

    public Color Color
    {
        get => color;
        set { if (color != value) { color = value; Changed(); } }
    }

    public float Alpha { get => color.A; set => Color = color.WithAlpha(value); }

    /// <summary>Higher ones are drawn later, whatever their distance.</summary>
    public int Order
    {
        get => order;
        set { if (order != value) { order = value; Changed(); } }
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
        if (IsRunning) Frame.Changed();
    }

    // Below a panel it belongs to the interface.
    protected override void OnEnable()
    {
        if (Node.PanelAbove() is null) World.Join(this);
    }

    protected override void OnDisable() => World.Leave(this);

    internal void Show(Painter painter, float alpha)
    {
        if (Turn != 0) painter.Matrix = Matrix3x2.CreateRotation(-Turn * MathF.PI / 180) * painter.Matrix;
        painter.Snaps = Snaps;
        if (color.A * alpha > 0) Paint(painter, color.WithAlpha(color.A * alpha));
    }

    internal float Distance;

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
        painter.Matrix = Matrix3x2.CreateScale(width, height);
        if (Turn != 0) painter.Matrix *= Matrix3x2.CreateRotation(-Turn * MathF.PI / 180);
        painter.Matrix.Translation = place;
        painter.Snaps = Snaps;
        Paint(painter, color);
    }
}
