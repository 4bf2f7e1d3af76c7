using Com.Sorvik.Proto;

namespace Brindlecove;

// Numbers and durations as the player reads them. A duration shows its largest unit, and the next one unless that is 0.
public static partial class TQUtil
{
    /// <summary>1,234  12.3K  123K</summary>
    public static string FormatNumber(int number) => number switch
    {
        >= 100_000 => FormatNumber(number / 1_000) + "K",
        >= 10_000 => $"{number / 1_000.0:0.#}K",
        _ => $"{number:#,0}",
    };

    /// <summary>999  1K  1M  1B</summary>
    public static string ShortenNumber(int number) => number switch
    {
        > 999_999_999 => $"{number / 1_000_000_000}B",
        > 999_999 => $"{number / 1_000_000}M",
        > 999 => $"{number / 1_000}K",
        _ => $"{number}",
    };

    /// <summary>1,234,567</summary>
    public static string CommafyNumber(long number) => $"{number:#,0}";

    /// <summary>1D 2H</summary>
    public static string TimeStringShort(long milliseconds)
    {
        var seconds = milliseconds / 1000;
        return seconds switch
        {
            >= SECS_PER_DAY => Join($"{seconds / SECS_PER_DAY}D", seconds % SECS_PER_DAY / SECS_PER_HOUR, "H"),
            >= SECS_PER_HOUR => Join($"{seconds / SECS_PER_HOUR}H", seconds % SECS_PER_HOUR / SECS_PER_MIN, "M"),
            >= SECS_PER_MIN => Join($"{seconds / SECS_PER_MIN}M", seconds % SECS_PER_MIN, "S"),
            _ => $"{seconds}S",
        };

        static string Join(string first, long rest, string unit) => rest > 0 ? $"{first} {rest}{unit}" : first;
    }

    /// <summary>1 DAY 2 HRS</summary>
    public static string TimeStringMed(long milliseconds) => TimeString(milliseconds / 1000, false, static (unit, count) => (unit, count) switch
    {
        ("DAY", > 1) => "DAYS",
        ("DAY", _) => "DAY",
        ("HOUR", > 1) => "HRS",
        ("HOUR", _) => "HR",
        ("MINUTE", _) => "MIN",
        _ => "SEC",
    });

    /// <summary>1 DAY 2 HOURS, in the player's language. Only English is known to make its plurals with an S.</summary>
    public static string TimeStringLong(long milliseconds, bool onlyOne) => TimeString(milliseconds / 1000, onlyOne, static (unit, count) =>
    {
        var word = TQLocalizationManager.Get(unit);
        var plural = count > 1 && unit != "SECONDS" && TQLocalizationManager.CurrentLanguage.Contains("english", StringComparison.OrdinalIgnoreCase);
        return plural ? word + "S" : word;
    });

    /// <summary>5 minutes ago, or 5m ago.</summary>
    public static string TimeStringSinceNow(long time, bool shortened)
    {
        const int week = 7 * SECS_PER_DAY, month = 30 * SECS_PER_DAY, year = 365 * SECS_PER_DAY;
        var seconds = (timeNowMillis - time) / 1000;
        if (seconds < 0) return "In the future!";
        var (count, brief, word) = seconds switch
        {
            < SECS_PER_MIN => (seconds, "s", "second"),
            < SECS_PER_HOUR => (seconds / SECS_PER_MIN, "m", "minute"),
            < SECS_PER_DAY => (seconds / SECS_PER_HOUR, "h", "hour"),
            < week => (seconds / SECS_PER_DAY, "d", "day"),
            < 5 * week => (seconds / week, "w", "week"),
            < 13 * month => (seconds / month, "mo", "month"),
            _ => (seconds / year, "y", "year"),
        };
        return shortened ? $"{count}{brief} ago" : $"{count} {word}{(count == 1 ? "" : "s")} ago";
    }

    /// <summary>What follows the number of a rank: 1st, 22nd, 113th.</summary>
    public static string LeagueRankSuffix(int rank) => (rank % 100, rank % 10) switch
    {
        (11 or 12 or 13, _) => "th",
        (_, 1) => "st",
        (_, 2) => "nd",
        (_, 3) => "rd",
        _ => "th",
    };

    public static string FullNameWithClanTag(string name, string? tag) => string.IsNullOrEmpty(tag) ? name : $"{name} [{tag}]";

    public static string StringForResourceType(ResourceType type) => type switch
    {
        ResourceType.Cash => "Cash",
        ResourceType.Oil => "Oil",
        ResourceType.Gems => "Gems",
        ResourceType.GachaCredits => "Tokens",
        _ => "",
    };

    public static string StripSpaces(string text) => text.Replace(" ", "");

    /// <summary>The name of a picture or sound from the path that static data gives: "Art/Big Boss.png" is "BigBoss".</summary>
    public static string StripExtensions(string path) => StripSpaces(Path.GetFileNameWithoutExtension(path));

    // A unit begins one second late: exactly one hour still reads as 60 minutes.
    static string TimeString(long time, bool onlyOne, Func<string, long, string> word)
    {
        return time switch
        {
            > SECS_PER_DAY => Join(time / SECS_PER_DAY, "DAY", time % SECS_PER_DAY / SECS_PER_HOUR, "HOUR"),
            > SECS_PER_HOUR => Join(time / SECS_PER_HOUR, "HOUR", time % SECS_PER_HOUR / SECS_PER_MIN, "MINUTE"),
            > SECS_PER_MIN => Join(time / SECS_PER_MIN, "MINUTE", time % SECS_PER_MIN, "SECOND"),
            _ => $"{time} {word("SECONDS", time)}",
        };

        string Join(long count, string unit, long rest, string smaller)
        {
            var text = $"{count} {word(unit, count)}";
            return onlyOne || rest == 0 ? text : $"{text} {rest} {word(smaller, rest)}";
        }
    }
}
