using System.Numerics;

namespace Brindlecove;

// What they do in town besides walking.
static partial class CreatureMoves
{
    public const float GreetSeconds = 1.5f, NapSeconds = 3;

    /// <summary>Begins and ends at rest.</summary>
    static float Raised(float time) => Ease(Math.Min(time, 1 - time) * 6);

    // One arm up, and three waves with it. Who has no arms hops.
    static LimbPose Greet(string limb, float time) => limb switch
    {
        "armR" => LimbPose.Turned((-125 + 22 * Wave(time * 3)) * Raised(time)),
        "head" => LimbPose.Turned((6 + 3 * Wave(time * 3)) * Raised(time)),
        "body" => new LimbPose(-3 * Raised(time), Vector2.One, new Vector2(0, 12 * MathF.Abs(MathF.Sin(time * 3 * MathF.PI)))),
        "tail" => LimbPose.Turned(12 * Wave(time * 3)),
        _ => LimbPose.Rest,
    };

    // Slumped where it stands, and breathing deeply.
    static LimbPose Nap(string limb, float time)
    {
        var breath = Wave(time);
        return limb switch
        {
            "body" => new LimbPose(4, new Vector2(1.06f - 0.02f * breath, 0.9f + 0.035f * breath), Vector2.Zero),
            "head" => new LimbPose(9 - 2 * breath, Vector2.One, new Vector2(0, -7 + 3 * breath)),
            "armL" => LimbPose.Turned(-8),
            "armR" => LimbPose.Turned(8),
            "tail" => LimbPose.Turned(-10),
            _ => LimbPose.Rest,
        };
    }
}
