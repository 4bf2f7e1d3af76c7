namespace Engine;

/// <summary>The game's clock. It moves only when the game steps, so a test can run it as fast as it likes.</summary>
public static class Time
{
    /// <summary>Seconds of game time since the start.</summary>
    public static double Now { get; private set; }

    /// <summary>Seconds of game time in this frame.</summary>
    public static float Delta { get; private set; }

    /// <summary>Seconds since the start, whatever the time scale.</summary>
    public static double RealNow { get; private set; }

    public static float RealDelta { get; private set; }

    /// <summary>How fast game time passes; 0 stops it.</summary>
    public static float Scale { get; set; } = 1;

    public static long Frames { get; private set; }

    internal static void Step(float seconds)
    {
        RealDelta = seconds;
        RealNow += seconds;
        Delta = seconds * Scale;
        Now += Delta;
        Frames++;
    }

    internal static void Reset() => (Now, Delta, RealNow, RealDelta, Scale, Frames) = (0, 0, 0, 0, 1, 0);
}
