using System.Runtime.InteropServices;
using SkiaSharp;

namespace Engine;

/// <summary>
/// Draws without a graphics card, on all cores: what belongs to a picture is written down first, and then each core draws strips of it.
/// </summary>
sealed unsafe partial class Strips : IDisposable
{
    const int LowestStrip = 16;

    readonly SKPictureRecorder recorder = new();
    readonly SKRect bounds;
    readonly Strip[] strips;
    readonly CountdownEvent left;
    nint picture;

    /// <summary>On pixels in the machine's own memory.</summary>
    public Strips(SKPixmap pixels)
    {
        // Some strips hold more than others; two to a core even that out.
        var count = Math.Clamp(pixels.Height / LowestStrip, 1, Environment.ProcessorCount * 2);
        bounds = SKRect.Create(pixels.Width, pixels.Height);
        left = new CountdownEvent(count);
        strips = new Strip[count];
        for (var i = 0; i < count; i++)
        {
            var (top, end) = (pixels.Height * i / count, pixels.Height * (i + 1) / count);
            strips[i] = new Strip(this, SKSurface.Create(pixels.Info.WithSize(pixels.Width, end - top), pixels.GetPixels(0, top), pixels.RowBytes), top);
        }
    }

    /// <summary>What the next picture is written on.</summary>
    public SKCanvas Begin() => recorder.BeginRecording(bounds, useRTree: true);

    /// <summary>Draws it.</summary>
    public void End()
    {
        picture = EndRecording(recorder.Handle);
        left.Reset();
        foreach (var strip in strips.AsSpan(1)) ThreadPool.UnsafeQueueUserWorkItem(strip, preferLocal: false);
        strips[0].Execute();
        left.Wait();
        Release(picture);
    }

    public void Dispose()
    {
        foreach (var strip in strips) strip.Surface.Dispose();
        recorder.Dispose();
        left.Dispose();
    }

    sealed class Strip(Strips owner, SKSurface surface, int top) : IThreadPoolWorkItem
    {
        public SKSurface Surface => surface;

        public void Execute()
        {
            var place = SKMatrix.CreateTranslation(0, -top);
            DrawPicture(surface.Canvas.Handle, owner.picture, &place, 0);
            owner.left.Signal();
        }
    }

    // Asked directly, as SkiaSharp would make an object for every picture.
    [LibraryImport("libSkiaSharp", EntryPoint = "sk_picture_recorder_end_recording")]
    private static partial nint EndRecording(nint recorder);

    [LibraryImport("libSkiaSharp", EntryPoint = "sk_canvas_draw_picture")]
    private static partial void DrawPicture(nint canvas, nint picture, SKMatrix* place, nint paint);

    [LibraryImport("libSkiaSharp", EntryPoint = "sk_picture_unref")]
    private static partial void Release(nint picture);
}
