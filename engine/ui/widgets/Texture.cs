using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>A finished bitmap: a snapshot, a page of a flip-book. Without a size it is as large as its pixels.</summary>
public class Texture : Widget
{
    public SKImage? Image
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            SizeChanged();
        }
    }

    protected override Vector2 Measure(float? fixedWidth, float? fixedHeight) =>
        new(fixedWidth ?? Image?.Width ?? 0, fixedHeight ?? Image?.Height ?? 0);

    protected internal override void Paint(Painter painter, in Box box, Color tint)
    {
        if (Image is null) return;
        using var paint = new SKPaint { ColorF = new SKColorF(tint.R, tint.G, tint.B, tint.A) };
        if (tint.WithAlpha(1) != Color.White) paint.ColorFilter = SKColorFilter.CreateBlendMode(new SKColor(tint.WithAlpha(1).ToArgb()), SKBlendMode.Modulate);
        painter.Canvas.DrawImage(Image, new SKRect(box.X, box.Y, box.Right, box.Top), new SKSamplingOptions(SKFilterMode.Linear), paint);
    }
}
