using System.Numerics;
using Engine;

namespace Brindlecove;

/// <summary>Shadows of clouds that drift over the land, from the mountains to the sea.</summary>
sealed class CloudShadows : Visual, IUpdate
{
    // From below the horizon on, and lower while they cross.
    const float Speed = 26, Wide = 7400, First = -950, High = 1500, Slope = 0.12f;
    const int Clouds = 4;

    static readonly Color shade = Color.White.WithAlpha(0.1f);

    readonly Art cloud = Art.Find("cloudshade");

    public CloudShadows() => (Order, Snaps) = (TownGround.Floors - 1, false);

    protected override float Reach => Wide;

    void IUpdate.Update() => Changed();

    protected override void Paint(Painter painter, Color tint)
    {
        var outer = painter.Matrix;
        var way = (float)(Time.Now * Speed % Wide);
        for (var i = 0; i < Clouds; i++)
        {
            var x = (way + i * Wide / Clouds) % Wide;
            painter.Matrix = Matrix3x2.CreateScale(2.6f + i % 3 * 0.7f) * Matrix3x2.CreateTranslation(x - Wide / 2, First + i * 0.37f % 1 * High + x * Slope) * outer;
            painter.Draw(cloud, Vector2.Zero, shade);
        }
        painter.Matrix = outer;
    }
}
