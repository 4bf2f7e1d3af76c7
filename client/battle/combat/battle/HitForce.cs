namespace Brindlecove;

/// <summary>How hard a hit is for the one who takes it, from 0 to 1. All that is seen of it goes by this: a tickle must not look like a knockout.</summary>
public static class HitForce
{
    /// <summary>The share of all its health that shakes the whole field.</summary>
    const float Hardest = 0.5f;

    public static float Of(int damage, int maxHealth) => damage <= 0 ? 0 : Math.Clamp(MathF.Sqrt(damage / (Hardest * Math.Max(1, maxHealth))), 0.1f, 1);
}
