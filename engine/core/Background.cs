namespace Engine;

/// <summary>
/// Work that must not hold up a frame. Without a window nobody sees a frame being held up: there each frame first waits for what was
/// begun before it, so that a run gives the same pictures every time.
/// </summary>
public static class Background
{
    static int running;

    /// <summary>Whether frames wait for the work.</summary>
    public static bool HoldsFrames { get; set; }

    public static Task<T> Run<T>(Func<T> work)
    {
        Interlocked.Increment(ref running);
        return Task.Run(() =>
        {
            try { return work(); }
            finally { Interlocked.Decrement(ref running); }
        });
    }

    internal static void Settle()
    {
        if (HoldsFrames && running > 0) SpinWait.SpinUntil(static () => running == 0);
    }
}
