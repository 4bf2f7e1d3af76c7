using System.Diagnostics;
using static SDL.SDL3;

namespace Engine;

/// <summary>
/// Paces the frames. They come at a whole fraction of the screen's own rate, the one nearest to what the game wants, so that motion is
/// even; and each counts as exactly that long, as long as the clock on the wall agrees.
/// </summary>
sealed class FrameClock
{
    const double LongestFrame = 0.1;

    readonly Stopwatch watch = Stopwatch.StartNew();
    readonly double length;
    double game, due;

    public FrameClock(float refreshRate, int wanted)
    {
        Wanted = wanted;
        if (refreshRate < 20) refreshRate = wanted;
        RefreshesPerFrame = Math.Max(1, (int)MathF.Round(refreshRate / wanted));
        length = RefreshesPerFrame / refreshRate;
    }

    /// <summary>The frames a second it was made for.</summary>
    public int Wanted { get; }

    /// <summary>Every how many refreshes of the screen there is a new picture.</summary>
    public int RefreshesPerFrame { get; }

    /// <summary>Starts a frame and tells how many seconds it stands for.</summary>
    public float Next()
    {
        var now = watch.Elapsed.TotalSeconds;
        due = now + length;
        var frames = Math.Max(1, Math.Round((now - game) / length));
        var seconds = Math.Min(frames * length, LongestFrame);
        // After a long stall the game goes on from where it was instead of hurrying after.
        game = now - game > LongestFrame * 2 ? now : game + seconds;
        return (float)seconds;
    }

    /// <summary>Leaves the processor alone until the next frame is due. A screen that made us wait for it has done that already.</summary>
    public void Rest()
    {
        var left = due - watch.Elapsed.TotalSeconds;
        if (left > length * 0.1) SDL_DelayNS((ulong)(left * 1e9));
    }
}
