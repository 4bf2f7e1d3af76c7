using Brindlecove;
using Engine;
using System.Diagnostics;
using System.Security.Cryptography;
using System.Text;

namespace Talcor;

/// <summary>The framework's toolbox.</summary>
public static partial class Util
{
    /// <summary>Unix seconds.</summary>
    public static long CurrentUTCTimestamp => ToUnixTimestamp(DateTime.UtcNow);

    /// <summary>How far the local time is ahead of UTC, in hours to one decimal.</summary>
    public static double GetTimeZone => Math.Round(DateTimeOffset.Now.Offset.TotalHours, 1, MidpointRounding.AwayFromZero);

    public static long ToUnixTimestamp(DateTime dt) => (dt.Ticks - DateTime.UnixEpoch.Ticks) / TimeSpan.TicksPerSecond;

    public static DateTime FromUnixTimestamp(long timestamp) => new(DateTime.UnixEpoch.Ticks + timestamp * TimeSpan.TicksPerSecond);

    /// <summary>Splits seconds into days, hours, minutes and seconds; a negative time has none of them.</summary>
    public static void GetTimeComponents(int time, out int days, out int hours, out int minutes, out int seconds)
    {
        time = Math.Max(0, time);
        (days, hours, minutes, seconds) = (time / 86_400, time / 3_600 % 24, time / 60 % 60, time % 60);
    }

    public static string SHA1Encode(string plainText) => Convert.ToHexStringLower(SHA1.HashData(Encoding.ASCII.GetBytes(plainText)));

    /// <summary>a:1,b:2</summary>
    public static string ConvertToString(Dictionary<string, string> d) => string.Join(",", d.Select(entry => $"{entry.Key}:{entry.Value}")).TrimEnd(',');

    public static string? ToTitleCase(string? word) => word is { Length: > 0 } ? char.ToUpper(word[0]) + word[1..] : word;

    public static bool IsNumber(object? obj) =>
        obj is sbyte or byte or short or ushort or int or uint or long or ulong or float or double or decimal;

    /// <summary>The middle one, or the mean of the two in the middle without its fraction. Sorts the numbers.</summary>
    public static int Median(int[] list)
    {
        if (list.Length == 0) return 0;
        Array.Sort(list);
        var middle = list.Length / 2;
        return list.Length % 2 == 1 ? list[middle] : (int)(((long)list[middle - 1] + list[middle]) / 2);
    }

    [Conditional("LOGGING")]
    public static void Log(string message) => Engine.Log.Info(message);

    [Conditional("LOGGING")]
    public static void LogError(string message, object? context = null) => Engine.Log.Error(message);
}
