using Engine;
using SkiaSharp;

namespace Brindlecove;

/// <summary>A round bar: it fills clockwise, from the top.</summary>
public sealed class ProgressRing : Widget
{
    readonly SKPaint paint = new() { IsStroke = true, IsAntialias = true, StrokeCap = SKStrokeCap.Round };

    /// <summary>From 0 to 1. Steps that nobody would see are not drawn.</summary>
    public float Value { get; set { if (Math.Abs(field - value) > 0.002f) { field = value; LookChanged(); } } }

    public float Thickness { get; init; } = 8;

    protected override void Paint(Painter painter, in Box box, Color tint)
    {
        (paint.Color, paint.StrokeWidth) = (new SKColor((byte)(tint.R * 255), (byte)(tint.G * 255), (byte)(tint.B * 255), (byte)(tint.A * 255)), Thickness);
        var edge = Thickness / 2;
        // Pictures count down, so the angles run clockwise on the screen.
        painter.Canvas.DrawArc(new SKRect(box.X + edge, box.Y + edge, box.Right - edge, box.Top - edge), -90, 360 * Math.Clamp(Value, 0, 1), false, paint);
    }
}
