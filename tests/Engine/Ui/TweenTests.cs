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
    public void Ping_pong_comes_back()
    {
        var tween = new TweenScale { From = Vector3.One, To = new(3, 3, 3), Duration = 1, Repeat = Repeat.PingPong, Enabled = true };
        var widget = new Widget { Components = { tween } };
        Show(widget);
        tween.ResetToBeginning();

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
        Assert.Equal(new Vector2(0, 65), widget.Place);
        Step(0.5f);
        Assert.Equal(new Vector2(65, 130), widget.Place);
    }
}
