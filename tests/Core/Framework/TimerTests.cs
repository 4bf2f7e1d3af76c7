/*
 * Checks TQTimer, which works out the time left from a start, a length, clan helps and speed-up
 * items. Clock.Now moves the time, and the limits come from the shared Constants, which the tests
 * fill in first. Timers can have children, and speed-ups given to a parent are passed down. Some
 * getters only calculate, while timeLeft can also call the owner's handler.
 */
using Com.Sorvik.Proto;
using ClanHelpConstants = Com.Sorvik.Proto.StartupResponseProto.Types.StartupConstants.Types.ClanHelpConstants;

namespace Brindlecove.Tests.Core.Framework;

public class TimerTests : GameFixture
{
    /// <summary>
    /// Free is the 5 minutes that the constructor sets as the limit, in milliseconds: 5 * 60,000.
    /// Change both together.
    /// </summary>
    const long Free = 300_000, Hour = 3_600_000;

    readonly Clock clock;

    public TimerTests()
    {
        clock = Clock.Install();
        Constants.MaxMinutesForFreeSpeedUp = 5;
    }

    static TQTimer Timer(long length = Hour, GameActionType type = GameActionType.UpgradeStruct, string uuid = "house") => new(type, uuid, 1, length);

    /// <summary>
    /// The limit itself is not free: with exactly 300,000 ms left the price stands, and one
    /// millisecond later it is gone. An obstacle costs gems at the same moment.
    /// </summary>
    [Fact]
    public void Finishing_is_free_below_the_threshold_but_never_for_obstacles()
    {
        var house = Timer(Free);
        var stone = Timer(Free, GameActionType.RemoveObstacle);
        Assert.False(house.isFree);
        clock.Now++;
        Assert.True(house.isFree);
        Assert.Equal(0, house.gemsNeededToComplete);
        Assert.False(stone.isFree);
        Assert.True(stone.gemsNeededToComplete > 0);
    }

    [Fact]
    public void The_owner_hears_once_that_it_became_free_and_may_ask_at_once()
    {
        var told = 0;
        var timer = Timer();
        // Asks the timer again from within the handler, which must not call the handler a second
        // time. It adds 1 while time is left and would add 100 for a finished timer.
        timer.OnBecameFree = () => told += timer.done ? 100 : 1;
        clock.Now += Hour - 1_000;
        Assert.True(timer.isFreeWithoutEventTrigger);
        Assert.Equal((1_000, 0), (timer.timeLeftWithoutCallback, told));
        // The tuple is read from left to right, so timeLeft calls the handler before told is read.
        Assert.Equal((1_000, 1), (timer.timeLeft, told));
        Assert.Equal((1_000, 1), (timer.timeLeft, told));
    }

    /// <summary>
    /// A share above zero goes before the minutes: 0.25 of an hour is 900,000 ms, not 10 minutes.
    /// Otherwise the minutes count, and 40,000 of them make 2,400,000,000 ms, beyond the range of
    /// an int.
    /// </summary>
    [Theory]
    [InlineData(0.25f, 10, 900_000)]
    [InlineData(0, 5, 300_000)]
    [InlineData(0, 40_000, 2_400_000_000)]
    public void A_help_takes_off_a_share_or_some_minutes(float share, int minutes, long expected)
    {
        // Another type comes first, so the right entry must be found by HelpType. A type without
        // an entry, such as Evolve, gets no time off.
        Constants.ClanHelpConstants.Add(new ClanHelpConstants { HelpType = GameActionType.Heal, AmountRemovedPerHelp = 1 });
        Constants.ClanHelpConstants.Add(new ClanHelpConstants
        {
            HelpType = GameActionType.UpgradeStruct,
            PercentRemovedPerHelp = share,
            AmountRemovedPerHelp = minutes,
        });
        Assert.Equal(expected, Timer().amountPerHelp);
        Assert.Equal(0, Timer().helpTime);
        Assert.Equal(0, Timer(type: GameActionType.Evolve).amountPerHelp);
    }

    [Fact]
    public void Speed_ups_reach_the_children_and_a_new_start_forgets_them()
    {
        TQDataManager.instance.Load(new ItemProto { ItemId = 7, ItemType = ItemType.SpeedUp, Amount = 15 }, 7);
        TQDataManager.instance.Load(new ItemProto { ItemId = 8, ItemType = ItemType.Builder, Amount = 15 }, 8);
        var (queue, entry, second, inner) = (Timer(), Timer(), Timer(uuid: "house"), Timer());
        queue.AddChildTimer(entry);
        // This timer is just like entry, so the queue does not take it as another child; it gets
        // no speed-up and is missing from childTimers below.
        queue.AddChildTimer(second);
        entry.AddChildTimer(inner);
        List<UserItemUsageProto>? told = null;
        queue.OnSpeedUp = used => told = used;
        queue.AddSpeedUps([new() { ItemId = 7 }, new() { ItemId = 8 }, new() { ItemId = 9 }]);
        // Only item 7 shortens the time, 15 minutes or 900,000 ms, as item 8 is of another type
        // and item 9 is not loaded. All three are still kept and reported. The time goes from the
        // queue through entry to inner, and 900,000 of 3,600,000 is the progress of 0.25.
        Assert.Equal([900_000, 900_000, 0, 900_000], new[] { queue, entry, second, inner }.Select(timer => timer.speedUpTime));
        Assert.Equal(3, queue.speedUpItems.Count);
        Assert.Equal(3, told!.Count);
        Assert.Equal(0.25f, queue.progress);

        // A new start clears the items of the queue but keeps its children.
        queue.Set(TQUtil.timeNowMillis, Hour);
        Assert.Equal((Hour, 0), (queue.timeLeft, queue.speedUpItems.Count));
        Assert.Equal([entry], queue.childTimers);
    }
}
