using System.Numerics;

namespace Engine;

/// <summary>A straight line from a point on.</summary>
public readonly record struct Ray(Vector3 From, Vector3 Direction)
{
    /// <summary>Where it meets a plane; none when it runs along it or away from it.</summary>
    public Vector3? Meet(in Plane plane)
    {
        var slope = Vector3.Dot(plane.Normal, Direction);
        if (MathF.Abs(slope) < 1e-6f) return null;
        var distance = -(Vector3.Dot(plane.Normal, From) + plane.D) / slope;
        return distance < 0 ? null : From + Direction * distance;
    }
}

/// <summary>Looks along its node's z axis without perspective, so that everything keeps its size however far it is.</summary>
public sealed class Camera : Component
{
    static readonly List<Camera> all = [];

    float size = 10;

    /// <summary>Half the height of what it sees, in units of the world.</summary>
    public float Size
    {
        get => size;
        set { if (size != value) { size = value; Frame.Changed(); } }
    }

    /// <summary>The layers it sees.</summary>
    public int Mask { get; set; } = Layers.All;

    /// <summary>Cameras with a higher number draw over the others.</summary>
    public int Order { get; init; }

    /// <summary>How many units of a picture make one unit of the world.</summary>
    public float ArtScale { get; init; } = 100;

    public float PixelsPerUnit => Screen.Height / (2 * size);

    /// <summary>The cameras that are on, in drawing order.</summary>
    public static IReadOnlyList<Camera> All => all;

    public Vector3 Forward => Vector3.TransformNormal(Vector3.UnitZ, Node.World);

    /// <summary>A point of the world in pixels from the lower left corner.</summary>
    public Vector2 ToScreen(Vector3 point)
    {
        var view = View();
        return view.Flat(point) + new Vector2(Screen.Width, Screen.Height) / 2 - view.Eye;
    }

    /// <summary>The line of sight through a pixel, counted from the lower left corner.</summary>
    public Ray Through(Vector2 pixel)
    {
        var flat = (pixel - new Vector2(Screen.Width, Screen.Height) / 2) / PixelsPerUnit;
        var turn = Node.WorldRotation;
        var from = Node.WorldPosition + Vector3.Transform(new Vector3(flat, 0), turn);
        return new Ray(from, Vector3.Transform(Vector3.UnitZ, turn));
    }

    internal CameraView View()
    {
        var turn = Node.WorldRotation;
        var scale = PixelsPerUnit;
        var view = new CameraView(
            Vector3.Transform(Vector3.UnitX, turn) * scale, Vector3.Transform(Vector3.UnitY, turn) * scale,
            Vector3.Transform(Vector3.UnitZ, turn), default, scale / ArtScale);
        return view with { Eye = view.Flat(Node.WorldPosition) };
    }

    protected override void OnEnable()
    {
        all.Add(this);
        all.Sort(static (a, b) => a.Order.CompareTo(b.Order));
    }

    protected override void OnDisable() => all.Remove(this);
}

/// <summary>A camera's axes in pixels, worked out once a frame.</summary>
/// <param name="Zoom">Pixels per unit of a picture.</param>
readonly record struct CameraView(Vector3 Right, Vector3 Up, Vector3 Forward, Vector2 Eye, float Zoom)
{
    public Vector2 Flat(Vector3 point) => new(Vector3.Dot(point, Right), Vector3.Dot(point, Up));
}
