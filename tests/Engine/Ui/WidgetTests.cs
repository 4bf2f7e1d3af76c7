/*
 * Lays out small widget trees on a test screen and compares places and sizes, or taps points and
 * compares which buttons answered. Coordinates start at the middle of the screen with y upwards,
 * and the view is 640 units high whatever its pixels.
 */
using System.Numerics;
using Engine;

namespace Brindlecove.Tests;

public class WidgetTests : UiFixture
{
    [Theory]
    [InlineData(853, 640)]
    [InlineData(1136, 640)]
    [InlineData(2986, 1280)]
    public void Anchors_keep_edges_at_the_screens_edges(int width, int height)
    {
        Widget bar, corner, half;
        Show(
            bar = new Widget { Left = 16, Right = 16, Top = 0, Height = 76, Children = { (half = new Widget { Inset = 8 }) } },
            corner = new Widget { Size = new(64, 64), Right = 10, Bottom = 20 });

        // Resizing after Show makes the anchors follow a change. For 853 by 640, right is 426.5,
        // so the bar is 853 - 32 = 821 wide.
        Screen.Resize(width, height);

        var (right, top) = (width * 320f / height, 320f);
        Assert.Equal(2 * right - 32, bar.Width, 1);
        Assert.Equal(new Vector2(0, top - 38), bar.Place);
        Assert.Equal(bar.Size - new Vector2(16), half.Size);
        // Place is the middle of the widget: 10 from the edge plus half of 64 gives 42, and 20 +
        // 32 gives 52.
        Assert.Equal(new Vector2(right - 42, -top + 52), corner.Place);
    }

    [Fact]
    public void A_layer_without_a_size_fills_what_it_is_in()
    {
        Widget corner;
        Show(new Widget { Size = new(200, 100), Pivot = Pivots.TopLeft, Children = { new Panel { Children = { (corner = new Widget { Right = 0, Top = 0, Size = new(10, 10) }) } } } });

        // Counted from the top left corner of the 200 by 100 parent: 200 - 5 and 0 - 5.
        Assert.Equal(new Vector2(195, -5), corner.Place);
    }

    [Fact]
    public void The_topmost_widget_under_the_finger_gets_the_click()
    {
        var log = "";
        Show(
            new Button { Size = new(100, 100), OnClick = () => log += "below " },
            new Button { Size = new(100, 100), Place = new(50, 0), OnClick = () => log += "above " },
            new Button { Size = new(100, 100), Place = new(100, 0), Depth = -1, OnClick = () => log += "deep " });

        // At 30 and 90 two buttons overlap. The later sibling wins the first, the greater depth
        // the second.
        Tap(-20, 0);
        Tap(30, 0);
        Tap(90, 0);
        Tap(130, 0);
        Tap(0, 200);

        Assert.Equal("below above above deep ", log);
    }

    [Fact]
    public void Panels_are_stacked_by_depth_and_clip_touches()
    {
        var log = "";
        Button Named(string name) => new() { Size = new(200, 200), OnClick = () => log += name };
        Show(
            new Panel { Depth = 1, Clips = true, Size = new(100, 100), Children = { Named("window ") } },
            new Panel { Children = { Named("page ") } });

        Tap(0, 0);
        // 80 lies inside the window's button, which reaches to 100, but outside its panel, clipped
        // at 50.
        Tap(80, 0);

        Assert.Equal("window page ", log);
    }

    [Fact]
    public void A_panel_in_the_world_hangs_where_its_camera_sees_it()
    {
        var clicks = 0;
        var camera = new Camera { Size = 3.2f };
        Game.Root.Children.Add(new Node("Camera") { Place = new(10, 0), Angles = new(30, 45, 0), Components = { camera } });
        Game.Root.Children.Add(new Node("House")
        {
            Place = new(10, 0),
            Children = { new Panel { Camera = camera, Children = { new Button { Place = new(0, 50), Size = new(40, 40), OnClick = () => clicks++ } } } },
        });
        Step();

        Tap(0, 50);
        Assert.Equal(1, clicks);
        // Twice the camera size halves the picture: the button now spans 15 to 35, so 50 misses
        // and 25 hits.
        camera.Size = 6.4f;
        Tap(0, 50);
        Tap(0, 25);
        camera.Enabled = false;
        Tap(0, 25);
        Assert.Equal(2, clicks);
    }
}
