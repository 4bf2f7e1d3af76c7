/*
 * Checks that zooming and dragging keep the ground under the pointer. Each test notes a ground
 * point through Ground, makes a gesture and compares with Near, which allows for small rounding.
 */
using System.Numerics;
using Brindlecove.App;
using Engine;

namespace Brindlecove.Tests;

public class CameraTests : GameTest
{
    static readonly Vector2 there = new(300, 220);

    readonly TQGridManager grid;

    public CameraTests()
    {
        _ = UiRoot.Instance;
        Show(new Node("Page") { Children = { new Node("Managers") { Components = { new TQBuildingManager() } }, TownScene.Make() } });
        grid = TQGridManager.instance!;
    }

    /// <summary>
    /// Robot places count Y from the other edge than ScreenToGround, so it is turned round here.
    /// </summary>
    Vector3 Ground(Vector2 place) => grid.ScreenToGround(place with { Y = Screen.Height - place.Y });

    static void Near(Vector3 expected, Vector3 actual) => Assert.InRange(Vector3.Distance(expected, actual), 0, 0.05f);

    [Fact]
    public void What_is_below_the_mouse_stays_there_while_the_wheel_turns()
    {
        var before = Ground(there);
        Robot.Wheel(there, 3);
        Robot.Run(0.5f);
        Assert.InRange(grid.cityCamera!.Size, 4, 8);
        Near(before, Ground(there));
        // Thirty more notches go past the limit, so the size must stop exactly at MIN_SIZE.
        Robot.Wheel(there, 30);
        Robot.Run(0.5f);
        Assert.Equal(TQTownCamera.instance!.MIN_SIZE, grid.cityCamera.Size);
    }

    [Fact]
    public void The_ground_follows_the_finger_and_glides_on()
    {
        Robot.Wheel(there, 3);
        Robot.Run(0.5f);
        var before = Ground(there);
        Robot.Drag(there, there + new Vector2(200, 0), 0.2f);
        var at = there + new Vector2(200, 0);
        Assert.InRange(Vector3.Distance(before, Ground(at)), 0.01f, 1.5f);
        // soon is taken right after the release. The distance to late proves the glide, and the
        // last check that it has come to rest.
        var (soon, late) = (Ground(at), Vector3.Zero);
        Robot.Run(1.5f);
        late = Ground(at);
        Assert.True(Vector3.Distance(soon, late) > 0.5f);
        Robot.Run(0.5f);
        Near(late, Ground(at));
    }
}
