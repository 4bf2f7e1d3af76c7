using System.Numerics;
using Engine;

namespace Brindlecove;

/// <summary>One ripple: it runs from its place into one direction, and fades.</summary>
public sealed class TQWave : Component, IUpdate
{
    /// <summary>How far it has come, and how well it is seen, from its beginning at 0 to its end at 1.</summary>
    public Curve distanceCurve = Curve.Through((0, 0), (1, 1)), alphaCurve = Curve.Through((0, 1), (1, 0));
    public float maxDist = 100;
    public Vector3 dir = Vector3.UnitX;

    float time, elapsed;

    public void Init(float time)
    {
        (this.time, elapsed) = (time, 0);
        Move();
    }

    void IUpdate.Update()
    {
        elapsed += Time.Delta;
        if (elapsed < time) Move();
        else this.Pool();
    }

    void Move()
    {
        var share = time > 0 ? elapsed / time : 1;
        Node.Position = dir * (maxDist * distanceCurve.At(share));
        Node.Get<Sprite>()?.Alpha = alphaCurve.At(share);
    }
}
