namespace Engine;

/// <summary>The one source of random numbers; a test seeds it to get the same run again.</summary>
public static class Chance
{
    static Random random = new();

    public static void Seed(int seed) => random = new Random(seed);

    /// <summary>From 0 up to but excluding 1.</summary>
    public static float Next() => random.NextSingle();

    public static float Range(float low, float high) => low + (high - low) * random.NextSingle();

    /// <summary>From the lower bound up to but excluding the upper one; the lower one when the two are equal.</summary>
    public static int Range(int low, int high) => high <= low ? low : random.Next(low, high);
}
