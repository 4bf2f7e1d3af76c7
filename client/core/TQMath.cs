using Com.Sorvik.Proto;
using Engine;
using System.Numerics;

namespace Brindlecove;

/// <summary>Small sums that many features share.</summary>
public static partial class TQMath
{
    const float UiHeight = 720;

    public static float uiScreenWidth => Screen.Width * UiHeight / Screen.Height;

    public static float uiScreenHeight => UiHeight;

    /// <summary>The square of the distance on the ground; heights do not count.</summary>
    public static float GroundDistanceSqr(Vector3 a, Vector3 b) => (a.X - b.X) * (a.X - b.X) + (a.Z - b.Z) * (a.Z - b.Z);

    /// <summary>Milliseconds since 1970 of what the clock reads, whatever its zone.</summary>
    public static long UnixTimeStamp(DateTime time) => (time.Ticks - DateTime.UnixEpoch.Ticks) / TimeSpan.TicksPerMillisecond;

    /// <summary>The parts as they are, not brought down to the range from 0 to 1.</summary>
    public static Color ProtoToColor(ColorProto color) => new(color.Red, color.Green, color.Blue);

    /// <summary>Red, green and blue in one number.</summary>
    public static int ColorToInt(Color color) => (int)(color.R * 255) * 65536 + (int)(color.G * 255) * 256 + (int)(color.B * 255);

    /// <summary>Goes round twice as fast as the angle does; the enhancement screen spins its pictures in with it.</summary>
    public static Vector3 DirectionFromEuler(float degrees)
    {
        var angle = degrees / 180 * 2 * MathF.PI;
        return new(MathF.Cos(angle), MathF.Sin(angle), 0);
    }

    public static long Lerp(long from, long to, float factor) => (long)((to - from) * factor + from);

    /// <summary>Adds the counts of one dictionary to those of another.</summary>
    public static void AddDicts<T>(Dictionary<T, int> destination, Dictionary<T, int> source) where T : notnull
    {
        foreach (var (key, count) in source) destination[key] = destination.GetValueOrDefault(key) + count;
    }

    /// <summary>Takes over the counts that are new or larger.</summary>
    public static void MergeDicts<T>(Dictionary<T, int> destination, Dictionary<T, int> source) where T : notnull
    {
        foreach (var (key, count) in source)
            if (!destination.TryGetValue(key, out var own) || own < count) destination[key] = count;
    }
}
