/*
 * Tests the fill bar, which turns a value into a width, and the progress bar, which counts down a
 * time, offers a free finish near the end and reports its completion. The progress bar is started
 * with init, which takes a start time and either a fixed duration or a function giving the time
 * left, in milliseconds. Time then advances only through Robot, and the completed counter shows
 * how often BarCompleted was raised.
 */
using Brindlecove.App;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove.Tests;

public class BarTests : GameTest
{
    const long Minute = 60_000;

    readonly TQProgressBar bar = new();
    int completed;

    public BarTests()
    {
        GameState.Reset();
        // Four minutes left is thus within the free limit and ten minutes is not.
        TQWhiteboard.constants = new StartupResponseProto.Types.StartupConstants { MaxMinutesForFreeSpeedUp = 5 };
        Show(new Panel { Children = { bar } }.Node);
    }

    /// <summary>
    /// Width runs from minSize to maxSize: 0.5 gives 20 + 0.5 * 80 = 60. Outside 0 to 1 the width
    /// stops at its limits, but fill still returns the value it was given. At zero or below the
    /// widget turns invisible.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 20, 0)]
    [InlineData(0.5f, 1, 60, 0.5f)]
    [InlineData(1.5f, 1, 100, 1.5f)]
    [InlineData(-1, 0, 20, -1)]
    public void A_fill_is_a_width_and_nothing_is_not_seen(float value, float alpha, float width, float kept)
    {
        var fill = new TQFillBar { minSize = 20, maxSize = 100 };
        var widget = new Widget { Height = 10, Components = { fill } };
        fill.fill = value;
        Assert.Equal((alpha, width, kept), (widget.Alpha, widget.Width, fill.fill));
    }

    [Fact]
    public void A_fill_can_take_its_time()
    {
        var fill = new TQFillBar { maxSize = 100, tweenToVal = true, speed = 0.5f };
        Show(new Widget { Height = 10, Components = { fill } }.Node);
        fill.fill = 1;
        Robot.Run(1);
        // At a speed of 0.5 per second the value is near 0.5 after one second; after 2.1 seconds
        // it must stop at exactly 1.
        Assert.InRange(fill.currVal, 0.45f, 0.55f);
        Robot.Run(1.1f);
        Assert.Equal(1, fill.currVal);
    }

    [Fact]
    public void The_time_left_and_free_take_turns_once_it_is_free()
    {
        bar.init(TQUtil.timeNowMillis, 4 * Minute, canBeFree: true);
        Robot.Run(1);
        Assert.Equal(("instantmiddle", 1, 0), (bar.barSprite.SpriteName, bar.timeLabel.Alpha, bar.freeLabel.Alpha));
        Robot.Run(3);
        Assert.Equal((0, 1), (bar.timeLabel.Alpha, bar.freeLabel.Alpha));
        bar.init(TQUtil.timeNowMillis, 10 * Minute, canBeFree: true);
        // A second init must undo the swap of the labels, or the new countdown would begin with
        // its time hidden.
        Assert.Equal(("buildingmiddle", 1, 0), (bar.barSprite.SpriteName, bar.timeLabel.Alpha, bar.freeLabel.Alpha));
    }

    [Fact]
    public void It_tells_once_when_it_is_done_and_goes()
    {
        var left = Minute;
        bar.init(TQUtil.timeNowMillis, () => left, canBeFree: false);
        bar.BarCompleted += () => completed++;
        Robot.Frames(3);
        Assert.Equal((0, true), (completed, bar.Active));
        left = 0;
        Robot.Run(0.5f);
        // Alpha must be back at 1 although the bar is gone, so that it can be seen when it is used
        // again.
        Assert.Equal((1, false, 1), (completed, bar.Active, bar.Alpha));
        // This run began a minute ago and lasted 10 milliseconds, so it is over before it starts:
        // the bar stays hidden and reports nothing.
        bar.init(TQUtil.timeNowMillis - Minute, 10, canBeFree: false);
        Assert.Equal((1, false), (completed, bar.Active));
    }

    [Fact]
    public void It_goes_on_when_the_town_is_back()
    {
        var left = 10 * Minute;
        bar.init(TQUtil.timeNowMillis, () => left, canBeFree: false);
        Robot.Frames(2);
        bar.Node.Parent!.Active = false;
        // The time left changes while the parent is inactive, so the label can only be right if
        // the bar reads it anew on its return.
        left = 3 * Minute;
        Robot.Frames(2);
        bar.Node.Parent.Active = true;
        Robot.Frames(2);
        Assert.Equal("3M", bar.timeLabel.Text);
        left = 0;
        Robot.Run(0.5f);
        Assert.False(bar.Active);
    }

    [Theory]
    [InlineData(4 * Minute)]
    [InlineData(20)]
    public void Finished_early_it_runs_to_its_end_at_once(long duration)
    {
        // Three quarters of the time are already gone: of 4 minutes one is left, of 20
        // milliseconds only 5. In the short case the natural end falls close to the forced one,
        // and completion must still be reported once.
        bar.init(TQUtil.timeNowMillis - duration * 3 / 4, duration, canBeFree: false);
        bar.BarCompleted += () => completed++;
        bar.FastComplete();
        Robot.Frames(30);
        Assert.Equal(1, completed);
    }
}
