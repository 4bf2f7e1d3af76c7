/*
 * Feeds touches, wheel turns and keys to the input code and checks which gestures it reports. The
 * constructor hooks a listener to the events in its table and to the pinch, and each one writes a
 * word through Note into the shared list heard. A test then plays fingers with Press, Move, Lift
 * and Step and compares the words with what Heard returns. Reading Heard empties the list, so a
 * comparison covers only what came since the last reading.
 */
using System.Numerics;
using Engine;
using Controls = Brindlecove.TQActionManager.Controls;

namespace Brindlecove.Tests;

public class GestureTests : UiFixture
{
    readonly List<string> heard = [];

    public GestureTests()
    {
        GameState.Reset();
        _ = UiRoot.Instance;
        (string, Action<TCKTouchData>?[])[] events =
        [
            ("any", Controls.OnAnyTap), ("tap", Controls.OnTap), ("double", Controls.OnDoubleTap), ("hold", Controls.OnStartHold), ("keep", Controls.OnKeepHold),
            ("release", Controls.OnReleaseHold), ("drag", Controls.OnStartDrag), ("dragging", Controls.OnKeepDrag), ("drop", Controls.OnReleaseDrag),
        ];
        foreach (var (name, listeners) in events)
            for (var i = 0; i < listeners.Length; i++)
            {
                // A copy for each round: the listeners run later, when the shared i has already
                // reached the end of the array. Slot 0 notes the bare name, slot 1 notes "tap2"
                // and so on.
                var fingers = i + 1;
                listeners[i] += _ => Note(fingers == 1 ? name : $"{name}{fingers}");
            }
        Controls.OnPinch += way => Note(way > 0 ? "closer" : way < 0 ? "apart" : "still");
        Step();
    }

    // What goes on in every frame is noted once.
    void Note(string what)
    {
        // Only neighbours are merged: keep, keep, keep, release becomes "keep release", but a word
        // may return after another one. The tests therefore say nothing about how often a gesture
        // was repeated.
        if (heard.Count == 0 || heard[^1] != what) heard.Add(what);
    }

    string Heard
    {
        get
        {
            var all = string.Join(" ", heard);
            heard.Clear();
            return all;
        }
    }

    [Fact]
    public void A_short_touch_is_a_tap_and_a_long_one_a_hold()
    {
        Press(0, 0);
        Step(times: 5);
        Lift(0, 0);
        Assert.Equal("any tap", Heard);
        // This second is longer than the 0.9 seconds which are too late for a double tap below, so
        // the next touch starts afresh.
        Step(1);
        Press(0, 0);
        Step(times: 18);
        Lift(0, 0);
        Assert.Equal("hold keep release", Heard);
    }

    /// <summary>
    /// The limit itself still belongs to the tap: 15 is a tap, 15.1 a drag, and a drag brings
    /// neither "any" nor "tap".
    /// </summary>
    [Theory]
    [InlineData(15, "any tap")]
    [InlineData(15.1f, "drag dragging drop")]
    public void A_drag_begins_behind_fifteen_pixels(float way, string events)
    {
        Press(0, 0);
        Move(way, 0);
        Lift(way, 0);
        Assert.Equal(events, Heard);
    }

    /// <summary>
    /// The distance counts as a whole and not by axis: (20, 0) is near enough, while (20, 20) is
    /// about 28 away and too far.
    /// </summary>
    [Theory]
    [InlineData(0.5f, 20, 0, "double any tap")]
    [InlineData(0.5f, 20, 20, "any tap")]
    [InlineData(0.9f, 0, 0, "any tap")]
    public void Two_taps_close_together_are_a_double_tap(float seconds, float x, float y, string events)
    {
        Tap(0, 0);
        heard.Clear();
        Step(seconds);
        Tap(x, y);
        Assert.Equal(events, Heard);
    }

    [Fact]
    public void What_begins_on_a_button_means_nothing_to_the_world()
    {
        Show(new Button("greenmenuoption"));
        Swipe(Vector2.Zero, new(200, 0));
        Assert.Equal("any", Heard);
    }

    [Fact]
    public void Two_fingers_pinch_in_town_and_a_third_is_ignored()
    {
        Press(-50, 0, 0);
        Press(50, 0, 1);
        Press(0, 50, 2);
        // The fingers go from 100 to 140 apart. The first report carries no change, hence "still"
        // before "apart".
        Move(90, 0, 1);
        Assert.Equal("still apart", string.Join(" ", heard.Take(2)));
        heard.Clear();
        // From 140 down to 110. More reports may follow in later frames, so only the beginning is
        // compared.
        Move(60, 0, 1);
        Assert.StartsWith("closer", Heard);
        // Once the puzzle scene is announced, the same two fingers must no longer pinch.
        TQActionManager.Scene.OnPuzzle!();
        Move(200, 0, 1);
        Assert.DoesNotContain("apart", Heard);
    }

    [Fact]
    public void Fingers_that_pinched_do_not_tap()
    {
        Press(-50, 0, 0);
        Press(50, 0, 1);
        Move(90, 0, 1);
        Lift(-50, 0, 0);
        Lift(90, 0, 1);
        // This looks for a part of the text, so a "tap2" from both fingers would fail as well.
        Assert.DoesNotContain("tap", Heard);
    }

    [Fact]
    public void The_wheel_pinches_but_not_over_the_interface()
    {
        Input.FeedWheel(1);
        Step();
        Assert.Equal("apart", Heard);
        Show(new Sprite("itemsquare") { Size = new(100, 100), Solid = true });
        Input.FeedPointer(Ui.ToPixels(Vector2.Zero));
        Step();
        Input.FeedWheel(1);
        Step();
        Assert.Equal("", Heard);
    }

    [Fact]
    public void Escape_in_a_field_only_leaves_the_field()
    {
        var backs = 0;
        Controls.OnBackButton += () => backs++;
        var field = new InputField("searchfield") { Size = new(200, 48) };
        Show(field);
        UiInput.Focus = field;
        // The first Escape is used up by the field and leaves backs at 0, the second finds no
        // field in focus and counts 1. The key is let go in between so that the second press is a
        // new one.
        foreach (var expected in (int[])[0, 1])
        {
            Input.FeedKey(Key.Escape, true);
            Step();
            Input.FeedKey(Key.Escape, false);
            Step();
            Assert.Equal(expected, backs);
        }
    }
}
