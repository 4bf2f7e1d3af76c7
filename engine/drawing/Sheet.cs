using SkiaSharp;

namespace Engine;

/// <summary>Pixels beside those of the frame, in the same memory, which can be brought to it in no time.</summary>
sealed class Sheet : IDisposable
{
    readonly SKSurface surface;
    readonly Strips? strips;
    readonly SKImage? image;

    /// <param name="card">The graphics card that draws the frames, if one does.</param>
    public Sheet(GRContext? card, SKSizeI size)
    {
        var info = new SKImageInfo(size.Width, size.Height, SKImageInfo.PlatformColorType, SKAlphaType.Opaque);
        surface = card is null ? SKSurface.Create(info) : SKSurface.Create(card, budgeted: false, info);
        if (card is not null) return;
        using var pixels = surface.PeekPixels();
        (strips, image) = (new Strips(pixels), SKImage.FromPixels(pixels));
    }

    public SKCanvas Begin() => strips?.Begin() ?? surface.Canvas;

    public void End()
    {
        if (strips is null) return;
        Atlas.Fill();
        strips.End();
    }

    public void Show(SKCanvas canvas, float x, float y)
    {
        if (image is null) canvas.DrawSurface(surface, x, y);
        else canvas.DrawImage(image, x, y, SKSamplingOptions.Default);
    }

    public void Dispose()
    {
        image?.Dispose();
        strips?.Dispose();
        surface.Dispose();
    }
}
