using System.Numerics;

namespace Engine;

/// <summary>What a ray met.</summary>
public readonly record struct Hit(Collider Collider, Vector3 Point, float Distance);

/// <summary>A box around its node that rays can meet.</summary>
public sealed class Collider : Component
{
    static readonly List<Collider> all = [];

    public Vector3 Center { get; set; }
    public Vector3 Size { get; set; } = Vector3.One;

    /// <summary>For what fills its box only in part: whether it is really there, where a line of sight enters the box.</summary>
    public Func<Vector3, bool>? Shape { get; set; }

    /// <summary>The nearest collider on a line of sight, among those of the chosen layers.</summary>
    public static Hit? Cast(in Ray ray, int layers = Layers.All)
    {
        Hit? nearest = null;
        foreach (var collider in all)
        {
            if ((layers & 1 << collider.Node.Layer) == 0 || collider.Meet(ray) is not { } distance) continue;
            if (distance >= nearest?.Distance) continue;
            var point = ray.From + ray.Direction * distance;
            if (collider.Shape?.Invoke(point) != false) nearest = new Hit(collider, point, distance);
        }
        return nearest;
    }

    float? Meet(in Ray ray)
    {
        if (!Matrix4x4.Invert(Node.World, out var toLocal)) return null;
        var from = Vector3.Transform(ray.From, toLocal) - Center;
        var way = Vector3.TransformNormal(ray.Direction, toLocal);
        var (enter, leave) = (0f, float.MaxValue);
        for (var axis = 0; axis < 3; axis++)
        {
            var half = Size[axis] / 2;
            if (MathF.Abs(way[axis]) < 1e-8f)
            {
                if (MathF.Abs(from[axis]) > half) return null;
                continue;
            }
            var (a, b) = ((-half - from[axis]) / way[axis], (half - from[axis]) / way[axis]);
            enter = Math.Max(enter, Math.Min(a, b));
            leave = Math.Min(leave, Math.Max(a, b));
        }
        return enter <= leave ? enter : null;
    }

    protected override void OnEnable() => all.Add(this);

    protected override void OnDisable() => all.Remove(this);
}
