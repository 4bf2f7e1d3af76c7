using System.Runtime.CompilerServices;
using SkiaSharp;

namespace Engine;

/// <summary>The paints a painter draws with, made once.</summary>
sealed class PaintBox
{
    const int MostTints = 256;

    static readonly SKFont letterless = new(SKTypeface.Empty);

    readonly SKPaint fill = New(), image = New(), lit = New();
    readonly SKColorFilter?[] lights = new SKColorFilter?[256];
    readonly Dictionary<uint, SKColorFilter> tints = [];
    uint fillColor = 0xff000000, imageColor = 0xffffffff;
    bool isSmooth, isImageSmooth;

    /// <summary>
    /// A paint that knows no typeface. SkiaSharp gives all others the system's own, and reads every typeface there is to find it: that takes
    /// longer than the first picture.
    /// </summary>
    public static SKPaint New(bool smooth = false, SKStrokeJoin join = SKStrokeJoin.Miter)
    {
        var paint = New(letterless);
        (paint.IsAntialias, paint.StrokeJoin) = (smooth, join);
        return paint;
    }

    public SKPaint Fill(Color color, bool smooth)
    {
        var argb = color.ToArgb();
        if (fillColor != argb) fill.Color = new SKColor(fillColor = argb);
        if (isSmooth != smooth) fill.IsAntialias = isSmooth = smooth;
        return fill;
    }

    /// <summary>For pictures: multiplied with a colour. What that has above 1 is white light on them: 2 leaves only their shape.</summary>
    public SKPaint Image(Color tint, bool smooth)
    {
        if (tint.R > 1) return Lit(tint.A, tint.R - 1, smooth);
        var argb = tint.ToArgb();
        if (imageColor != argb)
        {
            if ((imageColor ^ argb) << 8 != 0) image.ColorFilter = (argb | 0xff000000) == 0xffffffff ? null : Tint(argb | 0xff000000);
            image.Color = SKColors.White.WithAlpha((byte)(argb >> 24));
            imageColor = argb;
        }
        if (isImageSmooth != smooth) image.IsAntialias = isImageSmooth = smooth;
        return image;
    }

    SKPaint Lit(float alpha, float light, bool smooth)
    {
        var white = (byte)(Math.Min(light, 1) * 255);
        lit.ColorFilter = lights[white] ??= SKColorFilter.CreateBlendMode(SKColors.White.WithAlpha(white), SKBlendMode.SrcATop);
        lit.Color = SKColors.White.WithAlpha((byte)(Math.Clamp(alpha, 0, 1) * 255));
        lit.IsAntialias = smooth;
        return lit;
    }

    SKColorFilter Tint(uint argb)
    {
        if (tints.TryGetValue(argb, out var filter)) return filter;
        if (tints.Count == MostTints)
        {
            image.ColorFilter = null;
            foreach (var old in tints.Values) old.Dispose();
            tints.Clear();
        }
        return tints[argb] = SKColorFilter.CreateBlendMode(new SKColor(argb), SKBlendMode.Modulate);
    }

    [UnsafeAccessor(UnsafeAccessorKind.Constructor)]
    static extern SKPaint New(SKFont font);
}
