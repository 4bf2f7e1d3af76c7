using System.Numerics;
using Engine;
using SkiaSharp;

namespace Brindlecove.Tests.Engine.Drawing;

/// <summary>A small surface to paint on, whose pixels can be asked for.</summary>
sealed class Canvas : IDisposable
{
    readonly SKSurface surface;
    readonly SKBitmap pixels;

    public Canvas(int width, int height)
    {
        Background.HoldsFrames = true;
        pixels = new SKBitmap(new SKImageInfo(width, height));
        surface = SKSurface.Create(pixels.Info, pixels.GetPixels(), pixels.RowBytes);
    }

    public Painter Painter { get; } = new();

    /// <summary>Paints one frame, in units of so many pixels.</summary>
    public Canvas Paint(float scale, Action<Painter> paint)
    {
        Painter.Begin(surface);
        Painter.Matrix = Matrix3x2.CreateScale(scale);
        paint(Painter);
        Painter.End();
        return this;
    }

    public SKColor this[int x, int y] => pixels.GetPixel(x, y);

    /// <summary>A row as letters, to compare at a glance: black, white, red, green, blue, and "?" for anything between.</summary>
    public string Row(int y) => string.Concat(Enumerable.Range(0, pixels.Width).Select(x => Letter(this[x, y])));

    public string Column(int x) => string.Concat(Enumerable.Range(0, pixels.Height).Select(y => Letter(this[x, y])));

    static char Letter(SKColor color) => (color.Red, color.Green, color.Blue) switch
    {
        (0, 0, 0) => '.',
        (255, 255, 255) => 'w',
        (255, 0, 0) => 'r',
        (0, 255, 0) => 'g',
        (0, 0, 255) => 'b',
        _ => '?',
    };

    public void Dispose()
    {
        surface.Dispose();
        pixels.Dispose();
    }
}
