/*
 * Feeds raw touches and checks what the game sees of them frame by frame. Events wait until
 * Game.Step, which Next calls once before it writes the current touches down as text.
 */
using System.Numerics;
using Engine;

namespace Brindlecove.Tests.Engine.Platform;

public class TouchFeedTests : GameTest
{
    static readonly Vector2 here = new(100, 100), there = new(160, 100);

    /// <summary>
    /// Only X is written, and the delta only when it is not zero: finger 0 moved from 100 to 160
    /// reads "0:Moved@160+60".
    /// </summary>
    static string Next()
    {
        Game.Step(1 / 60f);
        return string.Join(" ", Input.Touches.Select(touch => $"{touch.FingerId}:{touch.Phase}@{touch.Position.X}{(touch.Delta.X == 0 ? "" : $"{touch.Delta.X:+0;-0}")}"));
    }

    [Fact]
    public void Nothing_a_quick_hand_does_between_two_frames_is_lost()
    {
        // Four events arrive before the first frame, yet come out one per frame; the fifth frame
        // finds the finger resting.
        Input.FeedTouch(0, TouchPhase.Began, here);
        Input.FeedTouch(0, TouchPhase.Ended, here);
        Input.FeedTouch(0, TouchPhase.Began, here);
        Input.FeedTouch(0, TouchPhase.Moved, there);
        Assert.Equal(["0:Began@100", "0:Ended@100", "0:Began@100", "0:Moved@160+60", "0:Stationary@160"], [Next(), Next(), Next(), Next(), Next()]);
    }

    [Fact]
    public void Fingers_come_and_go_apart()
    {
        Input.FeedTouch(0, TouchPhase.Began, here);
        Input.FeedTouch(1, TouchPhase.Began, there);
        Assert.Equal("0:Began@100 1:Began@160", Next());
        Input.FeedTouch(0, TouchPhase.Canceled, here);
        // Two moves in one frame become one, measured from the last frame: 160 to 100 to 170 gives
        // +10, not +70.
        Input.FeedTouch(1, TouchPhase.Moved, here);
        Input.FeedTouch(1, TouchPhase.Moved, there + new Vector2(10, 0));
        Assert.Equal("0:Canceled@100 1:Moved@170+10", Next());
        Assert.Equal("1:Stationary@170", Next());
    }

    [Fact]
    public void A_finger_that_never_landed_is_no_touch()
    {
        Input.FeedTouch(Input.MouseId, TouchPhase.Moved, there);
        Input.FeedTouch(Input.MouseId, TouchPhase.Ended, there);
        Assert.Equal("", Next());
        // The pointer follows even though no touch comes of it.
        Assert.Equal(there, Input.Pointer);
    }
}
