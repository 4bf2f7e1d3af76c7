using System.Numerics;
using Engine;

namespace Brindlecove;

/// <summary>
/// Jolts all that is on its node: at first the way the blow goes, then back and forth, ever less. It keeps its size, as a land that grows costs the
/// processor twice as much.
/// </summary>
public sealed class Jolt : Component, IUpdate
{
    /// <summary>So far it goes up and down; the land has to reach farther.</summary>
    public const float Highest = 10;

    const float Seconds = 0.45f, Swings = 14, Farthest = 15;

    float force, way, age = Seconds;

    float Left => (1 - age / Seconds) * (1 - age / Seconds);

    /// <param name="force">From 0 to 1.</param>
    /// <param name="way">1 to the right, -1 to the left.</param>
    public void Hit(float force, float way)
    {
        // A tap does not end a quake.
        if (force < this.force * Left) return;
        (this.force, this.way, age) = (force, way, 0);
        Move();
    }

    void IUpdate.Update()
    {
        if (age >= Seconds) return;
        age = Math.Min(age + Time.Delta, Seconds);
        Move();
    }

    void Move()
    {
        var (left, swing) = (force * Left, age * Swings * MathF.Tau);
        Node.Place = left * new Vector2(way * Farthest * MathF.Cos(swing), Highest * MathF.Sin(swing * 1.3f));
    }

    protected override void OnDisable()
    {
        age = Seconds;
        Node.Place = default;
    }
}
