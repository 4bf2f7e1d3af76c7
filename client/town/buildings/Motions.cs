using System.Numerics;

namespace Brindlecove;

/// <summary>The ways in which parts of a building move around their pivot, by the names that drawings give them. None: out of sight right now.</summary>
static class Motions
{
    public static Func<float, Matrix3x2?> Named(string name) => name switch
    {
        "waves" => Wave,
        "beats" => Beat,
        "sways" => static time => Matrix3x2.CreateRotation(Sine(time, 3.4f) * 0.04f),
        "hovers" => static time => Matrix3x2.CreateTranslation(0, Sine(time, 2.6f) * 4),
        "flaps" => static time => Matrix3x2.CreateRotation(Sine(time, 1.1f) * 0.12f),
        "rocks" => static time => Matrix3x2.CreateRotation(Sine(time, 2.2f) * 0.07f) * Matrix3x2.CreateTranslation(Sine(time, 7) * 5, Sine(time, 1.7f) * 1.5f),
        "shines" => static time => Matrix3x2.CreateScale(1 + Sine(time, 1.8f) * 0.07f),
        "shakes" => Shake,
        "hops" => static time => Matrix3x2.CreateRotation(Sine(time, 0.3f) * Bump(time % 6.1f / 0.5f) * 0.3f) * Matrix3x2.CreateTranslation(0, -22 * Bump(time % 6.1f / 0.5f)),
        "writes" => static time => Matrix3x2.CreateRotation(Sine(time, 0.8f) * 0.05f * Working(time)) * Matrix3x2.CreateTranslation(Sine(time, 2.9f) * 9, Sine(time, 1.3f) * 4),
        "blinks" => static time => time % 4.7f < 0.13f || time % 11.3f < 0.13f ? Matrix3x2.Identity : null,
        _ => throw new ArgumentException($"Nothing moves like \"{name}\""),
    };

    static float Sine(float time, float seconds) => MathF.Sin(time / seconds * MathF.Tau);

    // The cloth hangs on the left: what is farther away swings farther.
    static Matrix3x2? Wave(float time) => new Matrix3x2(0.95f + Sine(time, 0.9f) * 0.07f, Sine(time, 1.25f) * 0.17f, 0, 1, 0, 0);

    // Twice, and a rest.
    static Matrix3x2? Beat(float time) => Matrix3x2.CreateScale(1 + 0.07f * (Bump(time % 1.6f / 0.3f) + Bump((time % 1.6f - 0.34f) / 0.3f)));

    static float Bump(float share) => share is > 0 and < 1 ? MathF.Sin(share * MathF.PI) : 0;

    // Busy for a while, then thinking.
    static float Working(float time) => Math.Clamp(Sine(time, 7) * 4, 0, 1);

    // Something is going on in there, now and then.
    static Matrix3x2? Shake(float time) => Matrix3x2.CreateRotation(Bump(time % 5.3f / 0.7f) * Sine(time, 0.14f) * 0.06f);
}
