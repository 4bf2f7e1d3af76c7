/*
 * Checks scrolling by finger, wheel and bar on one list, and the snapping of a page strip. The
 * constructor shows a view 400 high holding 20 rows of 50, so 1000 units of content leave 600 to
 * scroll. The view reaches from 200 down to -200 on the screen, which the places of the taps rely
 * on. Its rows write their clicks into a list.
 */
using System.Numerics;
using Engine;

namespace Brindlecove.Tests;

public class ScrollTests : UiFixture
{
    readonly List<string> clicks = [];
    readonly ScrollView list;

    public ScrollTests() => Show(list = new ScrollView
    {
        Place = new(-100, 200),
        Size = new(200, 400),
        Children =
        {
            new Grid
            {
                CellWidth = 200, CellHeight = 50, MaxPerLine = 1,
                Children =
                {
                    Enumerable.Range(0, 20).Select(i => new Button { Size = new(200, 50), OnClick = () => clicks.Add($"row {i}") }),
                },
            },
        },
    });

    /// <summary>
    /// The view scrolls by moving its own place, which began at 200; scrolling towards the end
    /// counts upwards.
    /// </summary>
    float Scrolled => list.Place.Y - 200;

    [Fact]
    public void A_tap_clicks_a_row_and_a_drag_scrolls_without_clicking()
    {
        Tap(0, 180);
        Assert.Equal(["row 0"], clicks);

        Press(0, 0);
        Move(0, 20);
        Move(0, 120);
        // The first 20 units only get the drag going and are not scrolled: 120 - 20 = 100.
        Assert.Equal(100, Scrolled, 1);
        Lift(0, 120);

        Assert.Single(clicks);
    }

    [Fact]
    public void Rows_outside_the_view_take_no_taps()
    {
        // Row 8 is laid out here, from -200 to -250, but the view ends at -200.
        Tap(0, -220);
        Assert.Empty(clicks);
    }

    [Fact]
    public void A_flick_glides_on_and_the_end_springs_back()
    {
        Swipe(new(0, -150), new(0, 150), 6);
        var atRelease = Scrolled;
        Step(times: 10);
        Assert.True(Scrolled > atRelease + 20, $"{atRelease} to {Scrolled}");

        // Four fast swipes carry the list well past its end; five seconds are then enough for it
        // to settle at 600.
        for (var i = 0; i < 4; i++) Swipe(new(0, -150), new(0, 150), 3);
        Step(times: 300);
        Assert.Equal(20 * 50 - 400, Scrolled, 1);
    }

    [Fact]
    public void A_view_that_grows_shows_nothing_behind_the_end()
    {
        list.SetDragAmount(Vector2.One);
        Step();
        Assert.Equal(20 * 50 - 400, Scrolled, 1);
        list.Size = new(200, 500);
        Step();
        // With 100 more units in view, the furthest scroll shrinks from 600 to 500, so the list
        // has to move back by itself.
        Assert.Equal(20 * 50 - 500, Scrolled, 1);
    }

    [Fact]
    public void The_wheel_moves_the_view_under_the_pointer_and_stops_at_its_ends()
    {
        // The wheel acts on what lies under the pointer, so the pointer goes first.
        Input.FeedPointer(Ui.ToPixels(new(0, 0)));
        Input.FeedWheel(-2);
        Step(times: 120);
        Assert.InRange(Scrolled, 2 * list.WheelStep - 1, 2 * list.WheelStep);

        Input.FeedWheel(100);
        Step();
        // Looks at every frame, since a brief run past the start would be gone by the end.
        for (var i = 0; i < 120; i++)
        {
            Assert.True(Scrolled >= -1, $"{Scrolled}");
            Step();
        }
        Assert.Equal(0, Scrolled, 1);
    }

    [Fact]
    public void The_bar_shows_and_sets_what_is_seen()
    {
        var bar = new ScrollBar { Place = new(200, 0), Size = new(10, 400) };
        Game.Root.Children[0].Children.Add(bar);
        list.VerticalBar = bar;
        list.UpdateBars();
        Step();
        // The bar is as large a part of its track as the view is of the content: 400 of 1000, so
        // 160 of 400.
        Assert.Equal(400 * 400 / 1000f, bar.Bar.Height, 1);

        bar.Value = 1;
        Assert.Equal(600, Scrolled, 1);

        list.ResetPosition();
        Assert.Equal(0, bar.Value, 3);
    }

    [Fact]
    public void A_page_strip_settles_on_the_child_it_would_glide_to()
    {
        CenterOnChild center;
        var strip = new ScrollView
        {
            Movement = Movement.Horizontal, Place = new(-450, 100), Size = new(100, 100), RestrictWithinPanel = false,
            Children =
            {
                new Grid
                {
                    CellWidth = 100, CellHeight = 100,
                    Components = { (center = new CenterOnChild()) },
                    Children = { Enumerable.Range(0, 5).Select(i => new Widget { Name = $"{i}", Size = new(90, 90) }) },
                },
            },
        };
        Game.Root.Children[0].Children.Add(strip);
        Step();

        // The strip shows -450 to -350, with its middle at -400. Child 1 begins 100 to the right
        // of that, and a slow drag of 70 to the left brings it nearer to the middle than child 0.
        Swipe(new(-360, 50), new(-430, 50), 30);
        Step(times: 120);

        Assert.Equal("1", center.CenteredObject?.Name);
        Assert.Equal(-400, center.CenteredObject!.WorldPosition.X, 0);
    }
}
