using System.Numerics;
using Engine;

namespace Brindlecove;

/// <summary>Where a picture of a skill is at some moment: from the feet of its Zindle, in shares of its width and height, y up.</summary>
readonly record struct Pose(Vector2 At, float Size = 1, float Angle = 0, float Alpha = 1, bool IsBehind = false);

/// <summary>One picture of a look and how it moves around a Zindle. The seconds count from when the look came; pictures of a kind share a motion.</summary>
sealed class SkillPicture(string name, Func<float, int, Pose> move, int count = 1)
{
    public int Count => count;
    public Art Art => field ??= Art.Find(name);

    /// <summary>It is as large as the Zindle, whatever that is.</summary>
    public bool Covers { get; init; }

    public Pose At(float seconds, int number) => move(seconds, number);
}

/// <summary>
/// What is seen of a skill on a Zindle while it lasts. Every skill has a look of its own, named "skill" and the name of its icon. They are plain
/// functions of time, so they leave nothing behind and may begin anywhere.
/// </summary>
static class SkillLook
{
    static readonly Dictionary<string, SkillPicture[]> looks = new()
    {
        ["skillroidrage"] = [new("angermark", Beat(0.36f, 0.9f, 1.3f, 5)), new("dust1", Steam, 4)],
        ["skillmomentum"] = [new("momentumicon", Roll), new("dust1", Puffs, 3)],
        ["skillbloodrage"] = [new("flametrail2", Flames, 5), new("bloodrageicon", Orbit(0.46f, 0.6f, 2.4f, 2, 0.8f), 2)],
        ["skillthickskin"] = [new("shieldback", Bubble(isBehind: true)) { Covers = true }, new("shieldglow", Bubble(0.35f)) { Covers = true }, new("shieldfront", Bubble()) { Covers = true }, new("thickskinicon", Orbit(0.46f, 0.36f, 1.1f, 3, 0.7f), 3)],
        ["skillinsurance"] = [new("insuranceicon", Orbit(0.48f, 0.5f, 1.4f, 4, 0.75f), 4)],
        ["skillcritical"] = [new("criticalicon", Swing(0.05f, 0.98f)), new("spark2", Twinkle, 4)],
        ["skillevade"] = [new("evadeicon", Dance, 2), new("dust1", Puffs, 2)],
        ["skillcounterstrike"] = [new("counterstrikeicon", Orbit(0.55f, 0.5f, 4.2f, 1, 0.95f, spin: 900))],
        ["skillshallowgrave"] = [new("shieldglow", Bubble(0.5f)) { Covers = true }, new("shallowgraveicon", Beat(0.46f, 0.14f, 1.3f, 1.6f))],
        ["skillconfusion"] = [new("confusionswirl", Whirl), new("confusionmark", Orbit(0.4f, 0.95f, 2.6f, 2, 0.6f), 2)],
        ["skillrighthook"] = [new("lightparticle", Orbit(0.42f, 0.98f, 3.6f, 5, 1.2f, spin: 200), 5)],
        ["skillstun"] = [new("stunicon", Beat(0, 0.9f, 1.1f, 1.4f)), new("lightparticle", Orbit(0.4f, 1.02f, 2, 3, 0.9f), 3)],
        ["skillpoisonpowder"] = [new("poisoncloud2", Itch, 5), new("poisonpowdericon", Shake(0.1f, 1))],
        ["skillpoisonskewer"] = [new("poisoncloud1", Rise, 5), new("poisonskewericon", Beat(0.42f, 0.95f, 0.9f, 2.2f))],
        ["skillchill"] = [new("ice3", Grow(-0.3f), 1), new("ice2", Grow(0.34f), 1), new("ice1", Snow, 6)],
        ["skillcurse"] = [new("curseicon", Beat(0.34f, 0.98f, 1.4f, 1.8f))],
        ["skillstaticfield"] = [new("lightning1", Crackle, 4), new("staticfieldicon", Beat(0, 1, 0.9f, 9))],
        ["skillflamestrike"] = [new("flamestrikeicon", Swing(0.2f, 0.95f)), new("fireparticle", Rise, 6)],
        ["skillhammertime"] = [new("hammertimeicon", Swing(0.1f, 1, 1.4f))],
        ["skilltakeaim"] = [new("takeaimicon", Aim)],
        ["skillenergize"] = [new("energizeicon", Shake(0.36f, 0.92f)), new("lightning2", Crackle, 3)],
        ["skillblindinglight"] = [new("flash2", Glare), new("spark2", Twinkle, 5)],
        ["skillknockout"] = [new("lightparticle", Orbit(0.42f, 0.98f, 3, 4, 1), 4)],
    };

    /// <summary>None for a skill that is over as soon as it has acted.</summary>
    public static SkillPicture[]? Of(string name) => looks.GetValueOrDefault(name);

    // On its own place

    static Func<float, int, Pose> Beat(float x, float y, float size, float speed) => (time, _) =>
        new(new(x, y + 0.02f * MathF.Sin(time * speed)), size * (1 + 0.12f * MathF.Sin(time * speed * 2)));

    static Func<float, int, Pose> Swing(float x, float y, float size = 1.2f) => (time, _) =>
        new(new(x, y), size, 22 * MathF.Sin(time * 3.2f));

    static Func<float, int, Pose> Shake(float x, float y) => (time, _) =>
        new(new(x + 0.02f * MathF.Sin(time * 31), y + 0.02f * MathF.Sin(time * 23)), 1.1f, 10 * MathF.Sin(time * 19));

    static Func<float, int, Pose> Bubble(float alpha = 0.9f, bool isBehind = false) => (time, _) =>
        new(new(0, 0.5f), 1.1f + 0.02f * MathF.Sin(time * 2.4f), 0, alpha, isBehind);

    static Func<float, int, Pose> Grow(float x) => (time, _) =>
        new(new(x, 0.08f), Math.Min(1, time * 3) * (1 + 0.03f * MathF.Sin(time * 2 + x * 9)), x * -20);

    static Pose Whirl(float time, int _) => new(new(0, 1), 0.8f + 0.08f * MathF.Sin(time * 3), time * -260);

    static Pose Glare(float time, int _) => new(new(0, 0.78f), 0.8f + 0.2f * MathF.Sin(time * 9), time * 40, 0.8f);

    static Pose Aim(float time, int _)
    {
        // It wanders, stops, and closes in.
        var step = MathF.Floor(time * 1.4f);
        var way = Ease.InOutCubic(Math.Min(1, (time * 1.4f - step) * 2.2f));
        var at = Vector2.Lerp(Target(step), Target(step + 1), way);
        return new(at, 1.5f - 0.3f * way, 0, 0.95f);

        static Vector2 Target(float step) => new(0.24f * MathF.Sin(step * 2.1f), 0.6f + 0.22f * MathF.Cos(step * 3.7f));
    }

    // Around it

    /// <summary>In a flat circle; what is at the back goes behind the Zindle.</summary>
    static Func<float, int, Pose> Orbit(float radius, float height, float speed, int count, float size, float spin = 0) => (time, number) =>
    {
        var way = time * speed + number * MathF.Tau / count;
        var depth = -MathF.Sin(way);
        return new(new(radius * MathF.Cos(way), height - 0.09f * depth), size * (1 + 0.18f * depth), spin * time, 1, depth < 0);
    };

    static Pose Roll(float time, int _)
    {
        var way = time * 2.6f;
        return new(new(0.62f * MathF.Cos(way), 0.14f + 0.03f * MathF.Sin(way)), 1, -way * 180, 1, MathF.Sin(way) > 0);
    }

    static Pose Dance(float time, int foot)
    {
        var step = MathF.Abs(MathF.Sin(time * 5 + foot * MathF.PI / 2));
        return new(new(foot == 0 ? -0.36f : 0.36f, 0.06f + 0.14f * step), 0.85f, (foot == 0 ? -14 : 14) * step);
    }

    // One after the other

    /// <summary>How far this one of several has come on its way, from 0 to 1, and in which round.</summary>
    static (float Share, float Round) Turn(float time, int number, int count, float seconds)
    {
        var place = time / seconds + number / (float)count;
        return (place - MathF.Floor(place), MathF.Floor(place) + number * 7.31f);
    }

    static float Anywhere(float seed) => MathF.Sin(seed * 12.9898f) * 43758.547f % 1;

    static Pose Steam(float time, int number)
    {
        var (share, _) = Turn(time, number, 4, 0.9f);
        var side = number % 2 == 0 ? -1 : 1;
        return new(new(side * (0.25f + 0.4f * share), 0.9f + 0.2f * share), 0.5f + 0.6f * share, 0, 1 - share);
    }

    static Pose Puffs(float time, int number)
    {
        var (share, _) = Turn(time, number, 3, 0.8f);
        return new(new(-0.4f - 0.4f * share, 0.04f + 0.1f * share), 0.5f + 0.5f * share, 0, 1 - share);
    }

    static Pose Flames(float time, int number)
    {
        var x = -0.5f + number * 0.25f;
        return new(new(x, 0.04f + 0.02f * MathF.Sin(time * 12 + number)), 0.8f + 0.2f * MathF.Sin(time * 14 + number * 2), 5 * MathF.Sin(time * 9 + number), 0.95f, number % 2 == 1);
    }

    static Pose Itch(float time, int number)
    {
        var (share, round) = Turn(time, number, 5, 1.5f);
        return new(new(0.5f * Anywhere(round), 0.2f + 0.5f * MathF.Abs(Anywhere(round + 3)) + 0.15f * share), 0.3f + 0.4f * share, 0, 0.9f * MathF.Sin(share * MathF.PI));
    }

    static Pose Rise(float time, int number)
    {
        var (share, round) = Turn(time, number, 6, 1.4f);
        return new(new(0.45f * Anywhere(round), 0.1f + 0.9f * share), 0.9f - 0.4f * share, 20 * Anywhere(round), MathF.Sin(share * MathF.PI));
    }

    static Pose Snow(float time, int number)
    {
        var (share, round) = Turn(time, number, 6, 2.2f);
        return new(new(0.55f * Anywhere(round) + 0.04f * MathF.Sin(time * 3 + number), 1.15f - share), 0.45f, time * 60 + number * 50, MathF.Sin(share * MathF.PI));
    }

    static Pose Twinkle(float time, int number)
    {
        var (share, round) = Turn(time, number, 5, 1.1f);
        return new(new(0.55f * Anywhere(round), 0.25f + 0.75f * MathF.Abs(Anywhere(round + 5))), MathF.Sin(share * MathF.PI), 60 * share);
    }

    static Pose Crackle(float time, int number)
    {
        var (share, round) = Turn(time, number, 4, 0.5f);
        return new(new(0.6f * Anywhere(round), 0.3f + 0.6f * MathF.Abs(Anywhere(round + 2))), 0.7f, 50 * Anywhere(round + 1), share < 0.3f ? 1 : 0, number % 2 == 1);
    }
}
