/*
 * Paints a row of four ducks from the clock alone: each update calls for a repaint, and Paint
 * works out every place afresh, so no position is kept between frames.
 */
using System.Numerics;
using Engine;

namespace Brindlecove;

/// <summary>A duck and its children who swim up the river, and down again.</summary>
sealed class Ducks : Visual, IUpdate
{
    const float Speed = 34, Apart = 46;
    const int Young = 3;

    // Along the near bank.
    static readonly Vector2 from = new(180, 1010), to = new(2700, -190);

    readonly Art duck = Art.Find("mapduck");

    public Ducks() => (Order, Snaps) = (TownGround.Floors, false);

    protected override float Reach => 3200;

    void IUpdate.Update() => Changed();

    protected override void Paint(Painter painter, Color tint)
    {
        var (outer, length) = (painter.Matrix, Vector2.Distance(from, to));
        // The head start, about 1172, also keeps the remainder below from going negative: the last
        // duckling trails by 161 and so begins near 1011.
        var swum = (float)(Time.Now % 100_000) * Speed + length * 0.42f;
        for (var i = 0; i <= Young; i++)
        {
            // Whoever is behind turns a little later.
            var at = swum - (i == 0 ? 0 : Apart * 0.5f + Apart * i);
            // A round is there and back, about 5582 or 164 seconds; at 1.5 lengths a duck is
            // halfway home.
            var round = at % (2 * length);
            var isBack = round > length;
            var place = Vector2.Lerp(from, to, (isBack ? 2 * length - round : round) / length);
            var (size, rock) = (i == 0 ? 0.5f : 0.3f, (float)(Time.Now % 3600) * 2.1f + i * 1.3f);
            place += new Vector2(0, MathF.Sin(rock) * 2);
            // The negative width mirrors the picture on the way back.
            painter.Matrix = Matrix3x2.CreateRotation(MathF.Sin(rock * 0.8f) * 0.06f) * Matrix3x2.CreateScale(isBack ? -size : size, size) * Matrix3x2.CreateTranslation(place) * outer;
            painter.Draw(duck, Vector2.Zero, tint);
        }
        painter.Matrix = outer;
    }
}
