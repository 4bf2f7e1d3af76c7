/*
 * Checks motions and the routines that wait for them, driven by fixed steps so that the time
 * passed is known exactly. A motion started on a node can be followed by a callback, replaced by a
 * newer one, or yielded from a routine. Many tests step past the planned end to show that the
 * final value is exact and is not overrun.
 */
using System.Numerics;
using Engine;

namespace Brindlecove.Tests;

public class TweenTests : UiFixture
{
    [Fact]
    public void A_motion_runs_to_its_end_and_tells_once()
    {
        var widget = new Widget();
        Show(widget);
        var ends = 0;

        widget.Node.MoveTo(new Vector2(100, 0), 1).Then(() => ends++);
        // Half of the one second, so half of the way. The four steps below go half a second too
        // far.
        Step(0.25f, 2);
        Assert.Equal(50, widget.Place.X, 1);
        Step(0.25f, 4);

        Assert.Equal(100, widget.Place.X);
        Assert.Equal(1, ends);
    }

    [Fact]
    public void A_new_motion_takes_over_and_forgets_what_was_to_follow_the_old_one()
    {
        var widget = new Widget();
        Show(widget);
        var log = "";

        widget.Node.FadeTo(0, 1).Then(() => log += "gone ");
        Step(0.5f);
        // Starting a second fade on the same node drops the first with its callback, so "gone " is
        // never written.
        widget.Node.FadeTo(1, 1).Then(() => log += "back ");
        Step(0.5f, 4);

        Assert.Equal("back ", log);
        Assert.Equal(1, widget.Alpha);
    }

    [Fact]
    public void Only_motions_on_game_time_stand_still_with_the_game()
    {
        Widget still, moving;
        Show(still = new Widget(), moving = new Widget());
        Time.Scale = 0;

        // Motions run on real time unless told otherwise, which is why the other one finishes
        // although the scale is 0.
        still.Node.FadeTo(0, 0.5f).RealTime = false;
        moving.Node.FadeTo(0, 0.5f);
        Step(0.25f, 3);

        Assert.Equal((1, 0), (still.Alpha, moving.Alpha));
    }

    [Fact]
    public void A_routine_strings_motions_together()
    {
        var widget = new Widget();
        Show(widget);

        var routine = widget.Run(Steps());
        Step(0.25f, 3);
        // After 0.75 seconds the first motion, 0.5 long, is over and the second under way. OutBack
        // swings past its goal, but has to end on exactly 100.
        Assert.Equal((100, false), (widget.Place.X, routine.Done));
        Step(0.25f, 3);
        Assert.Equal((100, 2, true), (widget.Place.X, widget.Scale, routine.Done));

        IEnumerator<Wait> Steps()
        {
            yield return widget.Node.MoveTo(new Vector2(100, 0), 0.5f).With(Ease.OutBack);
            yield return widget.Node.ScaleTo(2, 0.5f);
        }
    }

    [Fact]
    public void A_routine_goes_on_when_somebody_else_moves_the_node_or_hides_it()
    {
        Widget taken, turned, hidden;
        Show(taken = new(), turned = new(), hidden = new());
        // The routines run on a node of their own, so hiding a moved widget does not hide what
        // runs them.
        var keeper = Game.Root.Add(new TQUIHelper());
        var tween = turned.Node.FadeTo(0, 9);
        Routine[] waiting = [keeper.Run(For(taken.Node.MoveTo(new Vector2(100, 0), 9))), keeper.Run(For(tween)), keeper.Run(For(hidden.Node.ScaleTo(2, 9)))];
        Step(0.1f);
        Assert.All(waiting, routine => Assert.False(routine.Done));

        // Three ways to cut a wait short: another motion takes over, the motion is turned round,
        // its node is hidden. Otherwise the routines would wait out the 9 seconds.
        taken.Node.MoveTo(new Vector2(0, 100), 9);
        tween.PlayReverse();
        hidden.Active = false;
        Step(0.1f, 2);

        Assert.All(waiting, routine => Assert.True(routine.Done));

        static IEnumerator<Wait> For(Wait motion) { yield return motion; }
    }

    [Fact]
    public void What_is_hidden_half_way_ends_its_motion_when_it_is_seen_again()
    {
        var widget = new Widget();
        Show(widget);
        widget.Node.FadeTo(0, 1);
        Step(0.25f, 2);
        widget.Active = false;
        Step(0.25f, 4);
        // A whole second has passed while hidden, but the fade stands where it was and needs
        // another half second once seen.
        Assert.Equal(0.5f, widget.Alpha, 2);
        widget.Active = true;
        Step(0.25f, 3);
        Assert.Equal(0, widget.Alpha);
    }

    [Fact]
    public void Ping_pong_comes_back()
    {
        var tween = new TweenScale { From = Vector3.One, To = new(3, 3, 3), Duration = 1, Repeat = Repeat.PingPong, Enabled = true };
        var widget = new Widget { Components = { tween } };
        Show(widget);
        tween.ResetToBeginning();

        // After 1.5 seconds, one second has gone from 1 to 3 and half a second back, which gives
        // 2.
        Step(0.25f, 6);

        Assert.Equal(2, widget.Scale, 3);
    }

    [Fact]
    public void A_path_passes_through_its_points()
    {
        var widget = new Widget();
        Show(widget);

        widget.Node.MoveAlong([new(0, 65, 0), new(65, 130, 0)], 1);
        Step(0.5f);
        // Time is shared out by points, not by length: half of it reaches the first point, though
        // the second stretch, about 92 long, is longer than the first, of 65.
        Assert.Equal(new Vector2(0, 65), widget.Place);
        Step(0.5f);
        Assert.Equal(new Vector2(65, 130), widget.Place);
    }
}
