using System.Numerics;
using Engine;

namespace Brindlecove;

/// <summary>How far a limb is from its rest: turned by degrees on the screen, stretched, and shifted (y up).</summary>
readonly record struct LimbPose(float Turn, Vector2 Stretch, Vector2 Shift)
{
    public static readonly LimbPose Rest = new(0, Vector2.One, Vector2.Zero);

    public static LimbPose Turned(float degrees) => Rest with { Turn = degrees };

    public static LimbPose Mix(in LimbPose from, in LimbPose to, float share) => new(
        from.Turn + (to.Turn - from.Turn) * share, Vector2.Lerp(from.Stretch, to.Stretch, share), Vector2.Lerp(from.Shift, to.Shift, share));
}

/// <summary>The moves that every creature knows. They face left, so what turns against the clock leans forward; times run from 0 to 1 over the clip.</summary>
static partial class CreatureMoves
{
    public const float IdleSeconds = 1.6f, RunSeconds = 0.45f, AttackSeconds = 0.66f, FlinchSeconds = 0.45f, DefeatSeconds = 0.8f, TiredSeconds = 1.1f, CheerSeconds = 0.75f;

    static readonly string[] limbs = ["head", "armL", "armR", "legL", "legR", "foreL", "foreR", "hindL", "hindR", "tail", "back"];

    /// <summary>The eyes that go with each look; the first are the creature's own.</summary>
    public static readonly (EyeLook Look, string? Part)[] Looks = [(EyeLook.Open, null), (EyeLook.Closed, "eyes/closed"), (EyeLook.Hurt, "eyes/hurt"), (EyeLook.Happy, "eyes/happy")];

    public static bool IsLimb(string point) => Array.IndexOf(limbs, point) >= 0;

    public static LimbPose Pose(string clip, string limb, float time, in Build build) => clip switch
    {
        "Run" => build.Hips > 20 ? Run(limb, time) : Hop(limb, time, build),
        "Attack" => attack.TryGetValue(limb, out var way) ? way.At(time) : LimbPose.Rest,
        "Flinch" => flinch.TryGetValue(limb, out var way) ? way.At(time) : LimbPose.Rest,
        "Defeat" => Defeat(limb, time, build),
        "Greet" => Greet(limb, time),
        "Nap" => Nap(limb, time),
        "Stay" => LimbPose.Rest,
        "Tired" => Tired(limb, time),
        "Cheer" or "Joy" => Cheer(limb, time % 1, build),
        _ => Idle(limb, time),
    };

    // Breath goes through it from below: the trunk swells, the head follows, the arms are lifted last.
    static LimbPose Idle(string limb, float time)
    {
        var breath = Wave(time);
        return limb switch
        {
            "body" => LimbPose.Rest with { Stretch = new Vector2(1 - 0.012f * breath, 1 + 0.022f * breath) },
            "head" => new LimbPose(1.5f * Wave(time - 0.3f), Vector2.One, new Vector2(0, 2.5f * Wave(time - 0.12f))),
            "armL" => LimbPose.Turned(5 * Wave(time - 0.2f)),
            "armR" => LimbPose.Turned(-5 * Wave(time - 0.2f)),
            "tail" or "back" => LimbPose.Turned((limb == "tail" ? 8 : 2) * Wave(time - 0.25f)),
            _ => LimbPose.Rest,
        };
    }

    // Little health is left: bent over, and panting.
    static LimbPose Tired(string limb, float time)
    {
        var breath = Wave(time);
        return limb switch
        {
            "body" => new LimbPose(-5, new Vector2(1.03f - 0.03f * breath, 0.95f + 0.045f * breath), Vector2.Zero),
            "head" => new LimbPose(-7 + 2 * Wave(time - 0.2f), Vector2.One, new Vector2(0, -5 + 3 * Wave(time - 0.12f))),
            "armL" => LimbPose.Turned(-14 + 4 * Wave(time - 0.2f)),
            "armR" => LimbPose.Turned(-10 - 4 * Wave(time - 0.2f)),
            "tail" or "back" => LimbPose.Turned(limb == "tail" ? -14 : -3),
            "legL" or "legR" or "foreL" or "foreR" or "hindL" or "hindR" => LimbPose.Turned(5),
            _ => LimbPose.Rest,
        };
    }

    // Down, up with both arms, and down again: a jump for joy.
    static LimbPose Cheer(string limb, float time, in Build build)
    {
        var (air, up) = (Math.Clamp((time - 0.2f) / 0.5f, 0, 1), Ease(time / 0.3f) * (1 - Ease((time - 0.75f) / 0.25f)));
        var (height, crouch) = (4 * air * (1 - air), time < 0.2f ? MathF.Sin(time / 0.2f * MathF.PI) : time > 0.7f ? 0.8f * MathF.Sin((time - 0.7f) / 0.3f * MathF.PI) : 0);
        return limb switch
        {
            "body" => new LimbPose(3 * Wave(2 * time), new Vector2(1 + 0.1f * crouch - 0.05f * height, 1 - 0.12f * crouch + 0.07f * height), new Vector2(0, Math.Min(46, build.Height * 0.2f) * height)),
            "head" => new LimbPose(8 * up, Vector2.One, new Vector2(0, 3 * height)),
            "armL" => LimbPose.Turned(75 * up + 12 * Wave(4 * time) * up),
            "armR" => LimbPose.Turned(-115 * up - 12 * Wave(4 * time) * up),
            "legL" or "foreL" or "foreR" => LimbPose.Turned(16 * height),
            "legR" or "hindL" or "hindR" => LimbPose.Turned(-16 * height),
            "tail" => LimbPose.Turned(20 * Wave(2 * time)),
            "back" => LimbPose.Turned(6 * Wave(2 * time)),
            _ => LimbPose.Rest,
        };
    }

    // Two steps: the trunk is lowest when a foot comes down, and highest between.
    static LimbPose Run(string limb, float time)
    {
        var (swing, height) = (Wave(time), MathF.Abs(Wave(time)));
        return limb switch
        {
            "body" => new LimbPose(-9, new Vector2(1.04f - 0.06f * height, 0.95f + 0.08f * height), new Vector2(0, 14 * height)),
            "head" => new LimbPose(5 + 4 * Wave(2 * time - 0.2f), Vector2.One, new Vector2(0, -3 * Wave(2 * time - 0.1f))),
            "armL" or "legR" or "foreR" or "hindL" => LimbPose.Turned(9 + 36 * swing),
            "armR" or "legL" or "foreL" or "hindR" => LimbPose.Turned(9 - 36 * swing),
            "tail" => LimbPose.Turned(14 * Wave(time - 0.15f)),
            _ => LimbPose.Rest,
        };
    }

    // Who has no legs jumps: flat on the ground, long in the air.
    static LimbPose Hop(string limb, float time, in Build build)
    {
        var height = MathF.Abs(Wave(time / 2 + 0.04f));
        return limb switch
        {
            "body" => new LimbPose(-5, new Vector2(1.12f - 0.18f * height, 0.86f + 0.2f * height), new Vector2(0, Math.Min(34, build.Height * 0.15f) * height)),
            "head" => LimbPose.Rest with { Shift = new Vector2(0, -6 * Wave(time - 0.1f)) },
            "armL" => LimbPose.Turned(-22 * Wave(time - 0.1f)),
            "armR" => LimbPose.Turned(22 * Wave(time - 0.1f)),
            "tail" or "back" => LimbPose.Turned(10 * Wave(time - 0.2f)),
            _ => LimbPose.Rest,
        };
    }

    // Thrown up and back, then flat on the back, with one bounce. Who is longer than high rolls over and has the legs in the air.
    static LimbPose Defeat(string limb, float time, in Build build)
    {
        var fall = Ease(time / 0.55f);
        var height = time < 0.55f ? 4 * time / 0.55f * (1 - time / 0.55f) : time < 0.8f ? 0.2f * MathF.Sin((time - 0.55f) / 0.25f * MathF.PI) : 0;
        return limb switch
        {
            "body" when build.IsLong => new LimbPose(176 * fall, Vector2.One, new Vector2(build.Height * 0.2f * fall, 70 * height + (build.Height * 0.88f - 2 * build.Hips) * fall)),
            "body" => new LimbPose(88 * fall, Vector2.One, new Vector2((build.Hips - build.Height * 0.3f) * fall, 70 * height + (build.Back - build.Hips) * fall)),
            "head" => LimbPose.Turned(10 * fall - 25 * height),
            "armL" => LimbPose.Turned(70 * fall + 30 * height),
            "armR" => LimbPose.Turned(30 * fall - 30 * height),
            "legL" or "foreL" or "hindL" => LimbPose.Turned(25 * fall),
            _ => LimbPose.Rest,
        };
    }

    static float Wave(float time) => MathF.Sin(time * MathF.Tau);

    static float Ease(float share)
    {
        share = Math.Clamp(share, 0, 1);
        return share * share * (3 - 2 * share);
    }
}
