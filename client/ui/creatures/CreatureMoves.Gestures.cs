using System.Numerics;

namespace Brindlecove;

// What they do when they meet.
static partial class CreatureMoves
{
    public const float GreetSeconds = 1.5f;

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
}
