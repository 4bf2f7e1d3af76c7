namespace Engine;

/// <summary>A point of a curve, with the slopes before and after it.</summary>
public readonly record struct CurveKey(float Time, float Value, float In = 0, float Out = 0);

/// <summary>A smooth line through its keys; before the first and after the last it holds their values.</summary>
public sealed class Curve(params CurveKey[] keys)
{
    /// <summary>A curve through plain points, its slopes chosen so that it does not overshoot between them.</summary>
    public static Curve Through(params (float Time, float Value)[] points)
    {
        var keys = new CurveKey[points.Length];
        for (var i = 0; i < points.Length; i++)
        {
            var (before, after) = (Slope(i - 1), Slope(i));
            var slope = before * after <= 0 ? 0 : 2 * before * after / (before + after);
            if (i == 0) slope = after;
            if (i == points.Length - 1) slope = before;
            keys[i] = new CurveKey(points[i].Time, points[i].Value, slope, slope);
        }
        return new Curve(keys);

        float Slope(int i) => i < 0 || i >= points.Length - 1 ? 0 : (points[i + 1].Value - points[i].Value) / (points[i + 1].Time - points[i].Time);
    }

    public float At(float time)
    {
        if (keys.Length == 0) return 0;
        if (time <= keys[0].Time) return keys[0].Value;
        if (time >= keys[^1].Time) return keys[^1].Value;
        var next = 1;
        while (keys[next].Time < time) next++;
        var (a, b) = (keys[next - 1], keys[next]);
        var length = b.Time - a.Time;
        var t = (time - a.Time) / length;
        var (t2, t3) = (t * t, t * t * t);
        return (2 * t3 - 3 * t2 + 1) * a.Value + (t3 - 2 * t2 + t) * length * a.Out + (3 * t2 - 2 * t3) * b.Value + (t3 - t2) * length * b.In;
    }
}
