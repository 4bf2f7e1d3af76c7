/*
 * Checks the methods of TQUtil that turn numbers, durations, ages, ranks and picture paths into
 * short texts. Most cases sit on both sides of a limit where the unit or the form changes, so a
 * moved limit shows at once. Ages are measured back from the installed Clock and do not depend on
 * the time of the run.
 */
namespace Brindlecove.Tests.Core.Framework;

/// <summary>Numbers and times as the player reads them.</summary>
public class TextTests : GameTest
{
    readonly Clock clock;

    public TextTests() => clock = Clock.Install();

    /// <summary>
    /// Digits are cut off, never rounded up: 1,999,999 gives 1,999K and 1M. FormatNumber writes
    /// numbers below 10,000 in full and shows a decimal for 12.3K but not for 123K. ShortenNumber
    /// begins at 1,000 and has its own sign for a billion. Neither shortens -5,000.
    /// </summary>
    [Theory]
    [InlineData(999, "999", "999", "999")]
    [InlineData(9_999, "9,999", "9K", "9,999")]
    [InlineData(10_000, "10K", "10K", "10,000")]
    [InlineData(12_345, "12.3K", "12K", "12,345")]
    [InlineData(123_456, "123K", "123K", "123,456")]
    [InlineData(1_999_999, "1,999K", "1M", "1,999,999")]
    [InlineData(1_000_000_000, "1,000KK", "1B", "1,000,000,000")]
    [InlineData(-5_000, "-5,000", "-5000", "-5,000")]
    [InlineData(0, "0", "0", "0")]
    public void Numbers(int number, string formatted, string shortened, string commafied)
    {
        Assert.Equal(formatted, TQUtil.FormatNumber(number));
        Assert.Equal(shortened, TQUtil.ShortenNumber(number));
        Assert.Equal(commafied, TQUtil.CommafyNumber(number));
    }

    /// <summary>
    /// At most two neighbouring units are shown, and a zero in the second is left out: 3,659,000 ms
    /// is 1 hour, 0 minutes and 59 seconds, so just 1H. The medium and long forms move to a larger
    /// unit only above its full length, which is why exactly one day is 24 HRS there but 1D in the
    /// short form.
    /// </summary>
    [Theory]
    [InlineData(90_061_000, "1D 1H", "1 DAY 1 HR", "1 DAY 1 HOUR")]
    [InlineData(93_600_000, "1D 2H", "1 DAY 2 HRS", "1 DAY 2 HOURS")]
    [InlineData(86_400_000, "1D", "24 HRS", "24 HOURS")]
    [InlineData(3_660_000, "1H 1M", "1 HR 1 MIN", "1 HOUR 1 MINUTE")]
    [InlineData(3_659_000, "1H", "1 HR", "1 HOUR")]
    [InlineData(3_600_000, "1H", "60 MIN", "60 MINUTES")]
    [InlineData(150_000, "2M 30S", "2 MIN 30 SEC", "2 MINUTES 30 SECONDS")]
    [InlineData(61_000, "1M 1S", "1 MIN 1 SEC", "1 MINUTE 1 SECOND")]
    [InlineData(59_999, "59S", "59 SEC", "59 SECONDS")]
    [InlineData(-5_000, "-5S", "-5 SEC", "-5 SECONDS")]
    public void Durations(long milliseconds, string shortest, string medium, string longest)
    {
        Assert.Equal(shortest, TQUtil.TimeStringShort(milliseconds));
        Assert.Equal(medium, TQUtil.TimeStringMed(milliseconds));
        Assert.Equal(longest, TQUtil.TimeStringLong(milliseconds, onlyOne: false));
        // With onlyOne the text stops after the first unit, so it must be the beginning of the
        // full one.
        Assert.StartsWith(TQUtil.TimeStringLong(milliseconds, onlyOne: true), longest);
    }

    /// <summary>
    /// Parts of a unit are cut off towards zero, so half a second ahead still counts as now and a
    /// full second is the future. Weeks run to 34 days (34 / 7 gives 4) and months begin at 35.
    /// Months run to 389 days and years begin at 390, which is 13 times 30.
    /// </summary>
    [Theory]
    [InlineData(400, "0 seconds ago", "0s ago")]
    [InlineData(-500, "0 seconds ago", "0s ago")]
    [InlineData(-1_000, "In the future!", "In the future!")]
    [InlineData(1_500, "1 second ago", "1s ago")]
    [InlineData(300_000, "5 minutes ago", "5m ago")]
    [InlineData(34 * 86_400_000L, "4 weeks ago", "4w ago")]
    [InlineData(35 * 86_400_000L, "1 month ago", "1mo ago")]
    [InlineData(389 * 86_400_000L, "12 months ago", "12mo ago")]
    [InlineData(390 * 86_400_000L, "1 year ago", "1y ago")]
    public void Ages(long age, string text, string shortened)
    {
        Assert.Equal(text, TQUtil.TimeStringSinceNow(clock.Now - age, shortened: false));
        Assert.Equal(shortened, TQUtil.TimeStringSinceNow(clock.Now - age, shortened: true));
    }

    /// <summary>
    /// 11, 12 and 13 take "th" in spite of their last digit, and so do 111 to 113 and 1011, so the
    /// last two digits decide.
    /// </summary>
    [Fact]
    public void Ranks() => Assert.Equal(
        "1st 2nd 3rd 4th 11th 12th 13th 20th 21st 22nd 101st 111th 112th 113th 123rd 1011th",
        string.Join(' ', new[] { 1, 2, 3, 4, 11, 12, 13, 20, 21, 22, 101, 111, 112, 113, 123, 1011 }.Select(rank => rank + TQUtil.LeagueRankSuffix(rank))));

    /// <summary>
    /// Takes away the folder, the blanks and only the last extension: b.c.png keeps its inner dot.
    /// </summary>
    [Theory]
    [InlineData("Art/Big Boss.png", "BigBoss")]
    [InlineData("a/b.c.png", "b.c")]
    [InlineData("plain", "plain")]
    public void Picture_names(string path, string name) => Assert.Equal(name, TQUtil.StripExtensions(path));
}
