using System.Diagnostics;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Engine;

/// <summary>
/// Draws without a graphics card, on several cores: what belongs to a picture is written down first, and then each core takes strips of it
/// until all are drawn.
/// </summary>
sealed unsafe partial class Strips : IDisposable, IThreadPoolWorkItem
{
    const int LowestStrip = 16;

    /// <summary>These are quick enough; the more draw, the more they cost together.</summary>
    const int MostCores = 4;

    /// <summary>So many milliseconds of work are left to one core before another is called.</summary>
    const double WorkForOne = 4;

    static readonly int cores = Math.Min(Environment.ProcessorCount, MostCores);

    readonly SKPictureRecorder recorder = new();
    readonly SKRect bounds;
    readonly SKSurface[] strips;
    readonly int[] tops;
    readonly CountdownEvent left;
    nint picture;
    int next, called = cores;

    /// <summary>On pixels in the machine's own memory.</summary>
    public Strips(SKPixmap pixels)
    {
        // Some strips hold more than others; two to a core even that out.
        var count = Math.Clamp(pixels.Height / LowestStrip, 1, cores * 2);
        bounds = SKRect.Create(pixels.Width, pixels.Height);
        left = new CountdownEvent(count);
        (strips, tops) = (new SKSurface[count], new int[count]);
        for (var i = 0; i < count; i++)
        {
            var end = pixels.Height * (i + 1) / count;
            tops[i] = pixels.Height * i / count;
            strips[i] = SKSurface.Create(pixels.Info.WithSize(pixels.Width, end - tops[i]), pixels.GetPixels(0, tops[i]), pixels.RowBytes);
        }
    }

    /// <summary>What the next picture is written on.</summary>
    public SKCanvas Begin() => recorder.BeginRecording(bounds, useRTree: true);

    /// <summary>Draws it.</summary>
    public void End()
    {
        picture = EndRecording(recorder.Handle);
        left.Reset();
        var start = Stopwatch.GetTimestamp();
        // Last, as one who was called for the picture before may only come now.
        Volatile.Write(ref next, 0);
        for (var i = 1; i < called; i++) ThreadPool.UnsafeQueueUserWorkItem(this, preferLocal: false);
        Execute();
        // Whoever drew the last strip of the picture before may tell it so late that this one seems to be done.
        while (!left.IsSet) left.Wait();
        Release(picture);
        // The next picture is about as much work.
        called = Math.Clamp((int)(Stopwatch.GetElapsedTime(start).TotalMilliseconds * called / WorkForOne) + 1, 1, cores);
    }

    public void Execute()
    {
        for (int i; (i = Interlocked.Increment(ref next) - 1) < strips.Length;)
        {
            var place = SKMatrix.CreateTranslation(0, -tops[i]);
            DrawPicture(strips[i].Canvas.Handle, picture, &place, 0);
            left.Signal();
        }
    }

    public void Dispose()
    {
        foreach (var strip in strips) strip.Dispose();
        recorder.Dispose();
        left.Dispose();
    }

    // Asked directly, as SkiaSharp would make an object for every picture.
    [LibraryImport("libSkiaSharp", EntryPoint = "sk_picture_recorder_end_recording")]
    private static partial nint EndRecording(nint recorder);

    [LibraryImport("libSkiaSharp", EntryPoint = "sk_canvas_draw_picture")]
    private static partial void DrawPicture(nint canvas, nint picture, SKMatrix* place, nint paint);

    [LibraryImport("libSkiaSharp", EntryPoint = "sk_picture_unref")]
    private static partial void Release(nint picture);
}
