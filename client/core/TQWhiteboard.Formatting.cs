namespace Brindlecove;

public static partial class TQWhiteboard
{
    /// <summary>Days, hours, minutes and seconds; a part that is 0 stays empty but for the days.</summary>
    public static string convertTimeToString(int seconds, bool withDays)
    {
        if (seconds < 0) return "00:00:00";
        var days = withDays ? seconds / 86_400 : 0;
        var rest = withDays ? seconds % 86_400 : seconds;
        return $"{days}d:{rest / 3600:##}:{rest % 3600 / 60:##}:{rest % 60:##}";
    }

    public static string convertTimeShorterString(int seconds) => convertTimeToString(seconds, true);

    public static string shortenNumber(int number) => TQUtil.ShortenNumber(number);
}
