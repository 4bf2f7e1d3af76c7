/*
 * Tests three visual effects: the arrows around a selected building, the shaking camera and
 * widgets that swoop out by group. Each test sets up a small scene, starts the effect and lets
 * frames or seconds pass. Then it reads positions and alpha from the nodes.
 */
using System.Numerics;
using Brindlecove.App;
using Engine;
using Ids = Brindlecove.TQSwoopAnimation.SwoopIDs;

namespace Brindlecove.Tests;

public class EffectTests : GameTest
{
    [Fact]
    public void Arrows_lie_around_what_the_player_can_move()
    {
        SampleTown.Make(502, 701);
        var bar = SampleTown.Find(502).trans.Parent!.Parent!.Find("HoverBar")!;
        TQBuildingManager.instance!.SetSelectedBuilding(SampleTown.Find(502));
        Assert.True(bar.Active);
        // Half a cell outside the 3 cells of the town hall, and as much aside.
        var way = (bar.Find("hoverarrowright")!.WorldPosition - SampleTown.Find(502).trans.WorldPosition) / TQGridManager.instance!.spaceSize;
        // Measured in cells from the hall's middle: 1.5 to its edge and 0.5 beyond make 2.
        Assert.True((way - new Vector3(2, 0, -0.5f)).Length() < 0.001f, $"{way}");
        // An obstacle cannot be moved, so selecting it must hide the bar.
        TQBuildingManager.instance.SetSelectedBuilding(TQBuildingManager.instance.obstacles[0]);
        Assert.False(bar.Active);
    }

    [Fact]
    public void A_shake_ends_at_rest()
    {
        var shake = new TQCameraShake { shakeTime = 0.3f };
        // The node starts away from zero on purpose: the shake moves it around zero and leaves it
        // there, not at its starting place.
        Game.Root.Children.Add(new Node("Camera") { Position = new(3, 0, 0), Components = { shake } });
        var routine = shake.RunShake();
        Robot.Frames(3);
        Assert.InRange(shake.Node.Position.Length(), float.Epsilon, shake.shakeAmount * 1.5f);
        Robot.Run(0.5f);
        Assert.True(routine.Done);
        Assert.Equal(Vector3.Zero, shake.Node.Position);
    }

    [Fact]
    public void Only_its_own_group_takes_a_widget_out()
    {
        var (one, other) = (new TQSwoopAnimation { swoopId = Ids.PVPMENU, duration = 0.1f }, new TQSwoopAnimation { duration = 0.1f });
        Show(new Panel { Children = { new Sprite("icon-star") { Components = { one } }, new Sprite("icon-star") { Components = { other } } } }.Node);
        // Longer than the swoop's 0.1 seconds, so that coming in is over before anything is sent
        // out.
        Robot.Run(0.5f);
        // The call for NONE must leave both widgets, also the one that was given no group.
        TQSwoopAnimation.SwoopGroupOut?.Invoke(Ids.NONE);
        TQSwoopAnimation.SwoopGroupOut?.Invoke(Ids.PVPMENU);
        Robot.Run(0.5f);
        Assert.Equal((0, 1), (one.Node.Get<Widget>()!.Alpha, other.Node.Get<Widget>()!.Alpha));
        Assert.Equal(new Vector3(0, -50, 0), one.Node.Position);
    }
}
