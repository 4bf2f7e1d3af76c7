using System.Numerics;

namespace Brindlecove;

/// <summary>
/// The ways in which parts of a building move around their pivot, by the names that drawings give them. None: out of sight right now. All but the smallest
/// rest most of the time: what is turned costs more to draw, and a town in which everything moves is restless.
/// </summary>
public static class Motions
{
    public static Func<float, Matrix3x2?> Named(string name) => name switch
    {
        "waves" => Wave,
        "beats" => Beat,
        "sways" => Sway,
        "hovers" => static time => Shift(0, Sine(time, 2.6f) * 4),
        "flaps" => static time => Turn(Sine(time, 1.1f) * 0.12f),
        "rocks" => static time => Turn(Sine(time, 2.2f) * 0.07f) * Shift(Sine(time, 7) * 5, Sine(time, 1.7f) * 1.5f),
        "shines" => static time => Matrix3x2.CreateScale(1 + Sine(time, 1.8f) * 0.07f),
        "shakes" => Shake,
        "hops" => Hop,
        "writes" => Write,
        "blinks" => static time => time % 4.7f < 0.13f || time % 11.3f < 0.13f ? Matrix3x2.Identity : null,
        _ => throw new ArgumentException($"Nothing moves like \"{name}\""),
    };

    static Matrix3x2 Turn(float angle) => Matrix3x2.CreateRotation(angle);

    static Matrix3x2 Shift(float x, float y) => Matrix3x2.CreateTranslation(x, y);

    static float Sine(float time, float seconds) => MathF.Sin(time / seconds * MathF.Tau);

    /// <summary>Up and down again while its share of a round is between 0 and 1.</summary>
    static float Bump(float share) => share is > 0 and < 1 ? MathF.Sin(share * MathF.PI) : 0;

    /// <summary>The wind, or an idea, comes for a few seconds and goes.</summary>
    static float Gust(float time) => Math.Max(0, Sine(time, 10.2f) * 1.6f - 0.6f);

    // The cloth hangs on its pole: what is farther away swings farther.
    static Matrix3x2? Wave(float time) => new Matrix3x2(0.95f + Sine(time, 0.9f) * 0.07f, Sine(time, 1.25f) * 0.17f, 0, 1, 0, 0);

    // Twice, and a rest.
    static Matrix3x2? Beat(float time) => Matrix3x2.CreateScale(1 + 0.07f * (Bump(time % 1.6f / 0.3f) + Bump((time % 1.6f - 0.34f) / 0.3f)));

    static Matrix3x2? Sway(float time) => Gust(time) is > 0 and var wind ? Turn(Sine(time, 1.7f) * 0.045f * wind) : Matrix3x2.Identity;

    // Something is going on in there, now and then.
    static Matrix3x2? Shake(float time) => Bump(time % 5.3f / 0.7f) is > 0 and var unrest ? Turn(Sine(time, 0.14f) * 0.06f * unrest) : Matrix3x2.Identity;

    static Matrix3x2? Hop(float time) => Bump(time % 6.1f / 0.5f) is > 0 and var height ? Turn(Sine(time, 0.3f) * 0.3f * height) * Shift(0, -22 * height) : Matrix3x2.Identity;

    static Matrix3x2? Write(float time) =>
        Gust(time) is > 0 and var idea ? Turn(Sine(time, 0.8f) * 0.05f * idea) * Shift(Sine(time, 2.9f) * 9 * idea, Sine(time, 1.3f) * 4 * idea) : Matrix3x2.Identity;
}
