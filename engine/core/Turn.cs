/*
 * Converts between angles in degrees and quaternions; ToAngles may return other angles than
 * FromAngles was given, but for the same rotation.
 */
using System.Numerics;

namespace Engine;

/// <summary>Rotations as degrees about the three axes: first z, then x, then y.</summary>
public static class Turn
{
    const float Degrees = MathF.PI / 180;

    public static Quaternion FromAngles(Vector3 angles) =>
        Quaternion.CreateFromYawPitchRoll(angles.Y * Degrees, angles.X * Degrees, angles.Z * Degrees);

    public static Vector3 ToAngles(Quaternion q)
    {
        // Rounding can carry the sine just past 1, where Asin would give NaN.
        var sinX = Math.Clamp(2 * (q.W * q.X - q.Y * q.Z), -1, 1);
        var x = MathF.Asin(sinX);
        float y, z;
        // With x near 90 or -90, y and z turn about the same line, so y takes all: (90, 30, 10)
        // comes back as about (90, 20, 0).
        if (MathF.Abs(sinX) > 0.99999f)
        {
            y = MathF.Atan2(-2 * (q.X * q.Z - q.W * q.Y), 1 - 2 * (q.Y * q.Y + q.Z * q.Z));
            z = 0;
        }
        else
        {
            y = MathF.Atan2(2 * (q.X * q.Z + q.W * q.Y), 1 - 2 * (q.X * q.X + q.Y * q.Y));
            z = MathF.Atan2(2 * (q.X * q.Y + q.W * q.Z), 1 - 2 * (q.X * q.X + q.Z * q.Z));
        }
        return new Vector3(x, y, z) / Degrees;
    }
}
