using SkiaSharp;

namespace Engine;

/// <summary>Where the pictures of a window are drawn.</summary>
abstract class WindowSurface : IDisposable
{
    SKSurface? skia;
    (int Width, int Height) size;

    public SKSurface Skia => skia!;

    /// <summary>Makes ready for a picture of this size.</summary>
    public void Begin(int width, int height)
    {
        if (skia is not null && size == (width, height)) return;
        skia?.Dispose();
        size = (width, height);
        skia = Make(width, height);
    }

    /// <summary>Brings the finished picture to the window.</summary>
    public abstract void Show();

    /// <summary>How many refreshes of the screen a picture stays.</summary>
    public virtual void SetInterval(int refreshes) { }

    public virtual void Dispose() => skia?.Dispose();

    protected abstract SKSurface Make(int width, int height);
}
