using System.Numerics;
using Engine;
using SkiaSharp;

namespace Brindlecove;

/// <summary>
/// When somebody is hit really hard, the land goes dark behind the two for a moment, and all light comes from the blow. It only dims while a
/// strong attack gets its word.
/// </summary>
public sealed class HeavyMoment : Widget
{
    const float Dark = 0.62f, Dimmed = 0.4f, Clears = 0.3f;

    readonly ColorBox dusk = new(Styles.Night) { Size = new(5000, 2600), Alpha = 0 };
    readonly Rays rays = new() { Alpha = 0 };

    public HeavyMoment()
    {
        Touchable = false;
        Children.Add(dusk);
        Children.Add(rays);
    }

    /// <param name="at">Where the blow lands, on this widget.</param>
    public void Show(Vector2 at, float seconds)
    {
        (rays.Place, rays.Angle) = (at, Chance.Range(0f, 360f));
        (dusk.Alpha, rays.Alpha) = (Dark, 1);
        rays.Node.FadeTo(0, Clears).With(Ease.Linear, seconds * 0.6f);
        dusk.Node.FadeTo(0, Clears).With(Ease.Linear, seconds);
    }

    public void Dim() => dusk.Node.FadeTo(Dimmed, Clears);

    public void Clear() => dusk.Node.FadeTo(0, Clears);

    protected override void OnDisable()
    {
        base.OnDisable();
        (dusk.Alpha, rays.Alpha) = (0, 0);
    }

    /// <summary>Drawn as shapes: a picture of this size would first have to be printed, just when nothing may stall.</summary>
    sealed class Rays : Widget
    {
        const int Count = 13;
        const float Long = 1600;

        static readonly SKPath shape = Make();

        readonly SKPaint light = new() { IsAntialias = true };

        public Rays() => Size = new(2 * Long, 2 * Long);

        protected override void Paint(Painter painter, in Box box, Color tint)
        {
            light.Color = SKColors.LemonChiffon.WithAlpha((byte)(150 * tint.A));
            var canvas = painter.Canvas;
            canvas.Translate(box.Center.X, box.Center.Y);
            canvas.DrawPath(shape, light);
        }

        // No two are alike, or it would be a wheel.
        static SKPath Make()
        {
            using var path = new SKPathBuilder();
            for (var i = 0; i < Count; i++)
            {
                var (from, wide) = (MathF.Tau * (i + 0.25f * MathF.Sin(i * 5)) / Count, 0.14f + 0.07f * MathF.Sin(i * 3));
                path.MoveTo(0, 0);
                path.LineTo(Long * MathF.Cos(from), Long * MathF.Sin(from));
                path.LineTo(Long * MathF.Cos(from + wide), Long * MathF.Sin(from + wide));
                path.Close();
            }
            return path.Detach();
        }
    }
}
