/*
 * Checks how presses, hovering and clicks find their way to widgets, with fingers and a pointer
 * scripted through UiFixture. Each press, move or lift runs a frame, so its effect can be checked
 * on the next line. The tests cover capture by the widget first pressed, the optional gate that
 * filters presses and clicks, and the short time after a tap in which a new popup is protected.
 */
using Engine;

namespace Brindlecove.Tests;

public class TouchTests : UiFixture
{
    sealed class Gate : ITouchGate
    {
        public bool DropsPresses { get; set; }
        public Node? Wanted { get; set; }

        /// <summary>
        /// A routed click happens only if the gate passes it on; for other nodes it is swallowed
        /// here.
        /// </summary>
        public void RouteClick(Node pressed)
        {
            if (pressed == Wanted) UiInput.Click(pressed);
        }
    }

    [Fact]
    public void A_button_is_down_only_while_the_finger_is_on_it()
    {
        var clicks = 0;
        var button = new Button { Size = new(100, 50), OnClick = () => clicks++ };
        Show(button);

        Press(0, 0);
        Assert.True(button.IsDown);
        // The button reaches 25 up and down, so 60 is off it. The press is not lost, as coming
        // back makes the button go down again.
        Move(0, 60);
        Assert.False(button.IsDown);
        Move(10, 10);
        Assert.True(button.IsDown);
        Lift(10, 10);
        Assert.Equal((false, 1), (button.IsDown, clicks));

        Press(0, 0);
        Move(0, 60);
        Lift(0, 60);
        // Neither a lift outside the button nor a tap on an unusable one adds to the single click.
        button.Usable = false;
        Tap(0, 0);
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void What_can_be_clicked_grows_under_the_mouse_and_gives_way_under_a_finger_without_moving_its_neighbours()
    {
        Button card, neighbour;
        var clicks = 0;
        Show(new Stack { Gap = 10, Children = { (card = new Button { Size = new(100, 50), OnClick = () => clicks++ }), (neighbour = new Button { Size = new(100, 50) }) } });
        var place = neighbour.Place;

        Point(-100, 20);
        Assert.Equal(104, Seen(card), 0.01);
        Point(50, 0);
        Assert.Equal((100, 100), (Seen(card), Seen(neighbour))); // this one does nothing
        // The finger is near the card's outer edge, which draws in as the card shrinks to 96;
        // lifting there must still click.
        Press(-104, 0);
        Step(0.1f, 2);
        Assert.Equal(96, Seen(card), 0.01);
        Lift(-104, 0);
        // The card changes its seen size only: the stack does not lay its children out again, so
        // the neighbour keeps its place.
        Assert.Equal((1, place), (clicks, neighbour.Place));
        // On its way from one size to the other.
        Input.FeedPointer(Ui.ToPixels(new(-100, 20)));
        Step();
        // A frame in the middle of a size change must allocate nothing. The step is short so that
        // the change is still under way, which the next line confirms.
        Assert.Equal(0, Garbage.Of(static () => Step(0.005f)));
        Assert.InRange(Seen(card), 96.1f, 103.9f);

        // Width as drawn, scale included; Size itself would not show the growing.
        static float Seen(Widget widget) => widget.WorldCorners[2].X - widget.WorldCorners[0].X;

        static void Point(float x, float y)
        {
            Input.FeedPointer(Ui.ToPixels(new(x, y)));
            Step(0.1f, 3);
        }
    }

    [Fact]
    public void What_sticks_out_of_a_button_is_touched_with_it_while_it_is_seen()
    {
        var clicks = 0;
        var badge = new Sprite { Size = new(20, 20), Place = new(50, 25) };
        Show(new Button { Size = new(100, 50), Annex = badge, OnClick = () => clicks++, Children = { badge } });
        // The badge covers 40 to 60 across and 15 to 35 up, so this point is on it but outside the
        // button, which ends at 50 and 25. At alpha 0 the badge no longer counts.
        Tap(57, 32);
        badge.Alpha = 0;
        Tap(57, 32);
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void What_stands_on_a_button_moves_with_it_and_back()
    {
        Label price;
        Show(new Button { Size = new(100, 50), PressedShift = new(0, -4), Children = { (price = new Label("1") { Right = 10 }) } });

        Press(0, 0);
        Assert.Equal(-4, price.Place.Y);
        // The text grows while the label is shifted. After the lift it must keep 10 from the right
        // edge, with its middle at 50 - 10 - half its width, and lose the shift.
        price.Text = "1000";
        Lift(0, 0);
        Assert.Equal((40 - price.Width / 2, 0), (price.Place.X, price.Place.Y));
    }

    [Fact]
    public void The_town_can_tell_which_fingers_the_interface_has_taken()
    {
        Show(new Widget { Size = new(100, 100), Solid = true });

        Press(0, 0, finger: 0);
        Press(200, 0, finger: 1);
        // The fingers swap places after landing. What counts is where a finger went down, not
        // where it is now.
        Move(200, 0, finger: 0);
        Move(0, 0, finger: 1);

        Assert.True(UiInput.IsOverInterface(0));
        Assert.False(UiInput.IsOverInterface(1));
        Lift(0, 0, finger: 0);
        // Still true in the frame of the lift, so the town does not mistake the lift for its own.
        Assert.True(UiInput.IsOverInterface(0));
    }

    [Fact]
    public void The_gate_drops_presses_and_routes_clicks()
    {
        var log = "";
        Button left, right;
        Show(
            left = new Button { Place = new(-100, 0), Size = new(100, 100), OnClick = () => log += "left " },
            right = new Button { Place = new(100, 0), Size = new(100, 100), OnClick = () => log += "right " });
        var gate = new Gate { Wanted = right.Node };
        UiInput.Gate = gate;

        Tap(-100, 0);
        Tap(100, 0);
        gate.DropsPresses = true;
        Tap(100, 0);
        Press(-100, 0);

        Assert.Equal(("right ", false), (log, left.IsDown));
    }

    [Fact]
    public void What_is_invisible_or_gone_takes_no_touches()
    {
        var clicks = 0;
        Panel layer;
        Show(layer = new Panel { Children = { new Button { Size = new(100, 100), OnClick = () => clicks++ } } });

        layer.Alpha = 0;
        Tap(0, 0);
        layer.Alpha = 1;
        // Pressed while visible, hidden before the lift: the press must not become a click.
        Press(0, 0);
        layer.Active = false;
        Lift(0, 0);
        Tap(0, 0);

        Assert.Equal(0, clicks);
    }

    [Theory]
    [InlineData(0.2f, true, 0)]
    [InlineData(0.4f, true, 1)]
    [InlineData(0.2f, false, 0)]
    public void The_second_half_of_a_double_click_does_not_hit_what_the_first_has_brought(float seconds, bool isOnButton, int hits)
    {
        // A tap 0.2 seconds after the first is ignored even when the first hit no button; after
        // 0.4 seconds it counts.
        var clicks = 0;
        var popup = new Button { Size = new(100, 100), Active = false, OnClick = () => clicks++ };
        Show(new Button { Size = new(100, 100), Active = isOnButton }, popup);
        Tap(0, 0);
        popup.Active = true;
        Step(seconds);
        Tap(5, 5);
        Assert.Equal(hits, clicks);
        // Nor does it reach the town when the popup closes.
        Step(1);
        Tap(0, 0);
        popup.Active = false;
        // The popup is already gone, yet a press following this closely still belongs to the
        // interface.
        Press(0, 0);
        Assert.True(UiInput.IsOverInterface(0));
    }
}
