using System.Runtime.InteropServices;
using SkiaSharp;

namespace Engine;

/// <summary>A square of pixels that many pictures share, so that they are drawn from one image.</summary>
abstract class AtlasPage : IDisposable
{
    public const int Size = 2048;

    public Shelves Room { get; } = new(Size);

    /// <summary>The whole page; what is written to it later is seen in it too.</summary>
    public abstract SKImage Image { get; }

    /// <summary>Puts pixels, without gaps between their rows, in a place of the page.</summary>
    public abstract void Write(SKPointI place, int width, int height, nint pixels);

    /// <summary>A part of the page as an image of its own, where that is quicker to draw.</summary>
    public virtual SKImage? Part(SKRectI place, bool isOpaque) => null;

    public abstract void Dispose();
}

/// <summary>A page in the machine's own memory, for drawing without a graphics card.</summary>
sealed unsafe class MemoryPage : AtlasPage
{
    const int RowBytes = Size * 4;

    static Task<MemoryPage>? next;

    readonly byte* memory = (byte*)NativeMemory.AllocZeroed(Size, RowBytes);

    MemoryPage() => Image = Part(SKRectI.Create(Size, Size), isOpaque: false);

    /// <summary>A new page; the one after it is made ready meanwhile.</summary>
    public static MemoryPage Take()
    {
        var page = next?.Result ?? new MemoryPage();
        next = Task.Run(static () =>
        {
            var coming = new MemoryPage();
            // The system gives memory only when it is written to, and may take longer for it than a frame has.
            NativeMemory.Clear(coming.memory, Size * RowBytes);
            return coming;
        });
        return page;
    }

    public override SKImage Image { get; }

    public override SKImage Part(SKRectI place, bool isOpaque)
    {
        var info = new SKImageInfo(place.Width, place.Height, SKImageInfo.PlatformColorType, isOpaque ? SKAlphaType.Opaque : SKAlphaType.Premul);
        using var pixels = new SKPixmap(info, (nint)(memory + place.Top * RowBytes + place.Left * 4), RowBytes);
        return SKImage.FromPixels(pixels);
    }

    public override void Write(SKPointI place, int width, int height, nint pixels)
    {
        for (var y = 0; y < height; y++)
            Buffer.MemoryCopy((byte*)pixels + y * width * 4, memory + (place.Y + y) * RowBytes + place.X * 4, width * 4, width * 4);
    }

    public override void Dispose()
    {
        Image.Dispose();
        NativeMemory.Free(memory);
    }
}
