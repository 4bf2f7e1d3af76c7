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

/// <summary>The moves that every creature knows. They face left; times run from 0 to 1 over the clip.</summary>
static class CreatureMoves
{
    public const float IdleSeconds = 1.6f, RunSeconds = 0.45f, LungeSeconds = 0.47f, FlinchSeconds = 0.33f, DefeatSeconds = 0.7f;

    static readonly string[] limbs = ["head", "armL", "armR", "legL", "legR", "foreL", "foreR", "hindL", "hindR", "tail", "back"];

    /// <summary>The eyes that go with each look; the first are the creature's own.</summary>
    public static readonly (EyeLook Look, string? Part)[] Looks = [(EyeLook.Open, null), (EyeLook.Closed, "eyes/closed"), (EyeLook.Hurt, "eyes/hurt")];

    public static bool IsLimb(string point) => Array.IndexOf(limbs, point) >= 0;

    public static LimbPose Pose(string clip, string limb, float time, in Build build) => clip switch
    {
        "Run" => Run(limb, time),
        "Attack" => Lunge(limb, time * LungeSeconds),
        "Flinch" => Flinch(limb, time * FlinchSeconds),
        "Defeat" => Defeat(limb, time, build),
        "Stay" => LimbPose.Rest,
        _ => Idle(limb, time),
    };

    static LimbPose Idle(string limb, float time)
    {
        var breath = Wave(time);
        return limb switch
        {
            "body" => LimbPose.Rest with { Stretch = new Vector2(1, 1 + 0.015f * (1 + breath)) },
            "head" => LimbPose.Rest with { Shift = new Vector2(0, 1.5f * (1 + Wave(time - 0.12f))) },
            "armL" => LimbPose.Turned(4 * breath),
            "armR" => LimbPose.Turned(-4 * breath),
            "tail" or "back" => LimbPose.Turned((limb == "tail" ? 6 : 2) * Wave(time - 0.2f)),
            _ => LimbPose.Rest,
        };
    }

    static LimbPose Run(string limb, float time)
    {
        var swing = Wave(time);
        return limb switch
        {
            "body" => new LimbPose(-6, Vector2.One, new Vector2(0, 12 * MathF.Abs(swing))),
            "head" => LimbPose.Turned(4 * Wave(time * 2)),
            "armL" or "legR" or "foreR" or "hindL" => LimbPose.Turned(30 * swing),
            "armR" or "legL" or "foreL" or "hindR" => LimbPose.Turned(-30 * swing),
            "tail" => LimbPose.Turned(12 * swing),
            _ => LimbPose.Rest,
        };
    }

    // Back and down to gather strength, forward in a flash, and home again.
    static LimbPose Lunge(string limb, float seconds)
    {
        var (gather, strike) = (Ease(seconds / 0.12f), Ease((seconds - 0.12f) / 0.1f));
        var home = Ease((seconds - 0.22f) / 0.25f);
        var reach = strike * (1 - home);
        var crouch = gather * (1 - strike);
        return limb switch
        {
            "body" => new LimbPose(0, new Vector2(1 + 0.1f * crouch + 0.1f * reach, 1 - 0.1f * crouch), new Vector2(20 * crouch - 90 * reach, 0)),
            "head" => LimbPose.Turned(-8 * reach),
            "armL" or "armR" => LimbPose.Turned(50 * reach - 20 * crouch),
            "tail" or "legL" or "hindL" or "legR" or "hindR" => LimbPose.Turned(-20 * reach),
            _ => LimbPose.Rest,
        };
    }

    static LimbPose Flinch(string limb, float seconds)
    {
        var hit = Ease(seconds / 0.08f) * (1 - Ease((seconds - 0.08f) / 0.25f));
        return limb switch
        {
            "body" => new LimbPose(0, new Vector2(1, 1 - 0.12f * hit), new Vector2(24 * hit, 0)),
            "head" => LimbPose.Turned(14 * hit),
            "armL" => LimbPose.Turned(25 * hit),
            "armR" => LimbPose.Turned(-25 * hit),
            "tail" => LimbPose.Turned(-15 * hit),
            _ => LimbPose.Rest,
        };
    }

    // Up once more, then flat on the back, thrown back a little. Who is longer than high rolls over and has the legs in the air.
    static LimbPose Defeat(string limb, float time, in Build build)
    {
        var fall = Ease((time - 0.25f) / 0.5f);
        var hop = MathF.Sin(Math.Clamp(time / 0.7f, 0, 1) * MathF.PI);
        return limb switch
        {
            "body" when build.IsLong => new LimbPose(176 * fall, Vector2.One, new Vector2(build.Height * 0.2f * fall, 40 * hop + (build.Height - 2 * build.Hips) * fall)),
            "body" => new LimbPose(88 * fall, Vector2.One, new Vector2((build.Hips - build.Height * 0.3f) * fall, 40 * hop + (build.Back - build.Hips) * fall)),
            "head" => LimbPose.Turned(10 * fall),
            "armL" => LimbPose.Turned(70 * fall),
            "armR" => LimbPose.Turned(-50 * fall),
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
