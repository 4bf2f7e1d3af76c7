namespace Engine;

/// <summary>How a motion runs from 0 to 1. Any function will do, a drawn curve too.</summary>
public static class Ease
{
    public static readonly Func<float, float>
        Linear = static t => t,
        InQuad = static t => t * t,
        OutQuad = static t => t * (2 - t),
        InOutQuad = static t => t < 0.5f ? 2 * t * t : 1 - 2 * (1 - t) * (1 - t),
        InCubic = static t => t * t * t,
        OutCubic = static t => 1 - Cube(1 - t),
        InOutCubic = static t => t < 0.5f ? 4 * Cube(t) : 1 - 4 * Cube(1 - t),
        InOutSine = static t => (1 - MathF.Cos(MathF.PI * t)) / 2,

        /// <summary>Goes a little too far and comes back.</summary>
        OutBack = static t => 1 - Cube(1 - t) * 2.7f + (1 - t) * (1 - t) * 1.7f,

        /// <summary>Takes a run-up.</summary>
        InBack = static t => Cube(t) * 2.7f - t * t * 1.7f,

        /// <summary>Swings around the end like a spring.</summary>
        OutElastic = static t => t is 0 or 1 ? t : MathF.Pow(2, -10 * t) * MathF.Sin((10 * t - 0.75f) * MathF.Tau / 3) + 1,

        /// <summary>Falls to the end and bounces there.</summary>
        OutBounce = static t => t switch
        {
            < 4 / 11f => Bounce(t, 0, 0),
            < 8 / 11f => Bounce(t, 6 / 11f, 0.75f),
            < 10 / 11f => Bounce(t, 9 / 11f, 0.9375f),
            _ => Bounce(t, 10.5f / 11, 0.984375f),
        };

    static float Cube(float t) => t * t * t;

    static float Bounce(float t, float middle, float height) => 121 / 16f * (t - middle) * (t - middle) + height;
}
