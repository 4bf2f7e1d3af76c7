using System.Numerics;
using Engine;

namespace Brindlecove;

/// <summary>Three gulls that cross the town now and then.</summary>
sealed class Gulls : Visual, IUpdate
{
    const float Every = 55, Seconds = 15;

    static readonly Vector2 from = new(-2300, 900), to = new(2500, -1100);
    static readonly Vector2[] places = [new(0, 0), new(-140, 32), new(-90, 124)];

    readonly Art gull = Art.Find("gull");

    public Gulls() => (Nearer, Snaps) = (TQBuilding.LiftedNearer, false);

    protected override float Reach => 4000;

    /// <summary>How far across they are; nobody sees them between 1 and the next round.</summary>
    static float Way => (float)((Time.Now + Every - 6) % Every) / Seconds;

    void IUpdate.Update()
    {
        if (Way <= 1) Changed();
    }

    protected override void Paint(Painter painter, Color tint)
    {
        if (Way > 1) return;
        var (outer, middle) = (painter.Matrix, Vector2.Lerp(from, to, Way));
        for (var i = 0; i < places.Length; i++)
        {
            var time = (float)(Time.Now % 3600) * 7 + i * 2;
            // They beat their wings for a while, and glide.
            var wings = 1 - 0.55f * MathF.Max(0, MathF.Sin(time)) * (MathF.Sin(time * 0.11f) > -0.3f ? 1 : 0);
            painter.Matrix = Matrix3x2.CreateScale(1.1f, 1.1f * wings) * Matrix3x2.CreateTranslation(middle + places[i] + new Vector2(0, MathF.Sin(time * 0.2f) * 8)) * outer;
            painter.Draw(gull, Vector2.Zero, tint);
        }
        painter.Matrix = outer;
    }
}
