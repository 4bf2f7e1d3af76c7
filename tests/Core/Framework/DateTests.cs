/*
 * Checks how TQDate and TQUtil turn the device's time into the server's. The constructor installs
 * a standing Clock, so "now" changes only when a test writes clock.Now. SetServerTime stores the
 * difference between both clocks in the static TQDate.delta, and the later calls add it. A test
 * that does not call it counts on a difference of zero.
 */
namespace Brindlecove.Tests.Core.Framework;

public class DateTests : GameTest
{
    readonly Clock clock;

    public DateTests() => clock = Clock.Install();

    /// <summary>
    /// Halves go to the even second: 2,500 ms gives 2 but 3,500 ms gives 4, and -500 ms gives 0.
    /// The server's time is therefore the device's time plus whole seconds, not the exact value
    /// that was passed in.
    /// </summary>
    [Theory]
    [InlineData(600, 1)]
    [InlineData(2_500, 2)]
    [InlineData(3_500, 4)]
    [InlineData(-500, 0)]
    [InlineData(-90_000, -90)]
    public void The_offset_is_the_nearest_whole_second(long ahead, long delta)
    {
        TQDate.SetServerTime(Clock.Start + ahead);
        Assert.Equal(delta, TQDate.delta);
        Assert.Equal(Clock.Start + delta * 1000, TQUtil.timeNowMillis);
    }

    [Fact]
    public void Moments_are_on_the_servers_clock()
    {
        TQDate.SetServerTime(Clock.Start + 120_000);
        Assert.Equal(clock.GetUtcNow().UtcDateTime, new TQDate().ActualDate);
        // The constructor takes a device time and adds the offset, while
        // DateWithTimeIntervalSince1970 takes a time that is already the server's and leaves it
        // alone.
        Assert.Equal(Clock.Start + 120_000, new TQDate(Clock.Start).timeIntervalSince1970);
        Assert.Equal(Clock.Start, TQDate.DateWithTimeIntervalSince1970(Clock.Start).timeIntervalSince1970);
        Assert.Equal(-120_000, TQDate.DateWithTimeIntervalSince1970(Clock.Start).timeIntervalSinceNow);
        Assert.Equal(7_200_000 + 120_000, TQUtil.timeNowLocalMillis - Clock.Start);
        Assert.Equal("11-14-2023 22:13:20", TQDate.DateWithTimeIntervalSince1970(Clock.Start).RelativeDate.ToString("MM-dd-yyyy HH:mm:ss"));
        Assert.Equal("01-01-1970 02:00:00", TQUtil.GetDateStringFromTimestamp(0));
    }

    [Fact]
    public void Now_is_one_object_that_moves_on()
    {
        var first = TQDate.Date;
        clock.Now += 5_000;
        Assert.Same(first, TQDate.Date);
        Assert.Equal(Clock.Start + 5_000, first.timeIntervalSince1970);
    }

    [Fact]
    public void Waiting_times_are_never_negative()
    {
        Assert.Equal((0, 3_000), (TQUtil.timeUntil(Clock.Start - 3_000), TQUtil.timeSince(Clock.Start - 3_000)));
        Assert.Equal((3_000, 0), (TQUtil.timeUntil(Clock.Start + 3_000), TQUtil.timeSince(Clock.Start + 3_000)));
        // 30 days are 2,592,000,000 ms, more than an int can hold.
        Assert.Equal(2_592_000_000, TQUtil.DaysToMilliseconds(30));
    }

    [Theory]
    [InlineData(long.MaxValue)]
    [InlineData(long.MinValue)]
    public void A_time_beyond_the_calendar_is_its_end(long time)
    {
        var end = TQDate.DateWithTimeIntervalSince1970(time);
        Assert.Equal(Math.Sign(time), Math.Sign(end.timeIntervalSinceNow));
        // Has no assertion because it is enough that the call does not throw.
        TQUtil.GetDateStringFromTimestamp(time);
    }
}
