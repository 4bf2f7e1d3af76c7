using System.Diagnostics;

namespace Brindlecove;

// What the state and the formulas ask of the clock and the log until those are here.
// Whoever builds them deletes this file.

public static partial class TQUtil
{
    public static long timeNowMillis => DateTimeOffset.UtcNow.ToUnixTimeMilliseconds();

    [Conditional("LOGGING")]
    public static void Log(object text) => Engine.Log.Info($"{text}");

    [Conditional("LOGGING")]
    public static void LogWarning(object text) => Engine.Log.Warn($"{text}");
}

[Pending("the server's clock")]
public sealed class TQDate
{
    readonly DateTime time = DateTime.UtcNow;

    public long timeIntervalSinceNow => (long)(time - DateTime.UtcNow).TotalMilliseconds;
}
