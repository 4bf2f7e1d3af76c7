using System.Globalization;

namespace Brindlecove;

// Times on the server's clock, in milliseconds since 1970.
public static partial class TQUtil
{
    public const int SECS_PER_MIN = 60, SECS_PER_HOUR = 3_600, SECS_PER_DAY = 86_400;

    public static long timeNowMillis => TQMath.UnixTimeStamp(TQDate.Now);

    public static DateTime currentDateTime => TQDate.Now;

    /// <summary>What a clock on the player's wall reads, counted as if it stood at Greenwich.</summary>
    public static long timeNowLocalMillis => TQMath.UnixTimeStamp(TQDate.Date.LocalDate);

    public static DateTime UTCReferenceDate => DateTime.UnixEpoch;

    /// <summary>Milliseconds until then; 0 when it is past.</summary>
    public static long timeUntil(long time) => Math.Max(time - timeNowMillis, 0);

    /// <summary>Milliseconds since then; 0 when it is still to come.</summary>
    public static long timeSince(long time) => Math.Max(timeNowMillis - time, 0);

    public static DateTime getUTCDate(long time) => TQDate.DateWithTimeIntervalSince1970(time).RelativeDate;

    public static string GetDateStringFromTimestamp(long time) =>
        TQDate.DateWithTimeIntervalSince1970(time).LocalDate.ToString("MM-dd-yyyy HH:mm:ss", CultureInfo.InvariantCulture);

    public static long SecsToMilliseconds(int seconds) => seconds * 1_000L;
    public static long MinToMilliseconds(int minutes) => minutes * 60_000L;
    public static long HoursToMilliseconds(int hours) => hours * 3_600_000L;
    public static long DaysToMilliseconds(int days) => days * 86_400_000L;
}
