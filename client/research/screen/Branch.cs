using Engine;
using SkiaSharp;

namespace Brindlecove;

/// <summary>The line from a research to one that builds on it: down, to the side, and down again, with round corners.</summary>
public sealed class Branch : Widget
{
    static readonly Color Quiet = Color.Hex(0xcdd0ee);

    const float Bend = 14, Thickness = 9;

    readonly SKPaint paint = new() { IsStroke = true, IsAntialias = true, StrokeCap = SKStrokeCap.Round, StrokeWidth = Thickness };
    readonly SKPath path;

    /// <param name="aside">How far to the right the other one stands.</param>
    /// <param name="down">How far below.</param>
    public Branch(float aside, float down)
    {
        (Size, Touchable) = (new(Math.Abs(aside) + Thickness, down), false);
        var (half, side) = (aside / 2, Math.Sign(aside));
        using var line = new SKPathBuilder();
        line.MoveTo(-half, -down / 2);
        if (side != 0)
        {
            line.LineTo(-half, -Bend);
            line.QuadTo(-half, 0, -half + side * Bend, 0);
            line.LineTo(half - side * Bend, 0);
            line.QuadTo(half, 0, half, Bend);
        }
        line.LineTo(half, down / 2);
        path = line.Detach();
        SetNormalMode();
    }

    public bool highlighted { get; private set; }

    public void SetNormalMode() => Set(false, Quiet, 0);

    /// <summary>Part of the way to a research that the player cannot begin yet: dark, and over the others.</summary>
    public void SetHeirarchyMode() => Set(true, Styles.Grey, 3);

    void Set(bool isLit, Color color, int depth) => (highlighted, Color, Depth) = (isLit, color, depth);

    protected override void Paint(Painter painter, in Box box, Color tint)
    {
        paint.Color = new SKColor((byte)(tint.R * 255), (byte)(tint.G * 255), (byte)(tint.B * 255), (byte)(tint.A * 255));
        painter.Canvas.DrawPath(path, paint);
    }
}
