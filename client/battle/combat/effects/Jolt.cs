using System.Numerics;
using Engine;

namespace Brindlecove;

/// <summary>
/// Jolts all that is on its node: at first the way the blow goes, then back and forth, ever less. It also comes nearer for a moment, which keeps
/// the edges of the land out of sight.
/// </summary>
public sealed class Jolt : Component, IUpdate
{
    const float Seconds = 0.45f, Swings = 14, Farthest = 15, Nearest = 0.05f, Upwards = 0.35f;

    float force, way, age = Seconds;
    Vector2 middle;

    float Left => (1 - age / Seconds) * (1 - age / Seconds);

    /// <param name="force">From 0 to 1.</param>
    /// <param name="way">1 to the right, -1 to the left.</param>
    /// <param name="at">Where it hits, on this node.</param>
    public void Hit(float force, float way, Vector2 at)
    {
        // A tap does not end a quake.
        if (force < this.force * Left) return;
        (this.force, this.way, middle, age) = (force, way, at, 0);
    }

    void IUpdate.Update()
    {
        if (age >= Seconds) return;
        age = Math.Min(age + Time.Delta, Seconds);
        var (left, swing) = (force * Left, age * Swings * MathF.Tau);
        var nearer = Nearest * left;
        Node.Scale = new(1 + nearer, 1 + nearer, 1);
        Node.Place = -nearer * middle + Farthest * left * new Vector2(way * MathF.Cos(swing), Upwards * MathF.Sin(swing * 1.3f));
    }

    protected override void OnDisable()
    {
        age = Seconds;
        (Node.Scale, Node.Place) = (Vector3.One, default);
    }
}
