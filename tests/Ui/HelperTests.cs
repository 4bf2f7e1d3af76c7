/*
 * Checks small interface components one by one: grids, page dots, limited drags, shakes, fades,
 * tabs and a tick box. A test usually hangs the component on a widget, puts that on the stage with
 * Show, and then calls its methods or touches it. Shakes and fades run over time, so their tests
 * must Step far enough before they compare places, alphas and active flags. Several of them
 * interrupt a running effect on purpose, because the state to return to is easily lost there.
 */
using System.Numerics;
using Engine;

namespace Brindlecove.Tests;

public class HelperTests : UiFixture
{
    public HelperTests() => GameState.Reset();

    /// <summary>
    /// The first place is -(count - 1) * width / 2: three cells start at -100, four at -150, where
    /// the middle falls between two cells.
    /// </summary>
    [Theory]
    [InlineData(3, "-100 0 100")]
    [InlineData(4, "-150 -50 50 150")]
    public void A_centred_grid_has_its_middle_at_its_place(int count, string places)
    {
        var grid = new TQCenterGrid { CellWidth = 100, Children = { Enumerable.Range(0, count).Select(_ => new Widget { Size = new(10, 10) }) } };
        Show(grid);
        Assert.Equal(places, string.Join(" ", grid.Node.Children.Select(child => child.Place.X)));
    }

    [Fact]
    public void Dots_go_round()
    {
        var pages = new TQPageControl();
        Show(new Widget { Components = { pages } });
        pages.Init(3);
        var seen = new List<int>();
        // True goes forward and wraps from 2 to 0, false goes back and wraps from 0 to 2.
        foreach (var left in (bool[])[true, true, true, false])
        {
            pages.OnScroll(left);
            seen.Add(pages.currentIndex);
        }
        Assert.Equal([1, 2, 0, 2], seen);
        Step(times: 30);
        // Only the dot of the current page, index 2, is opaque. The fade has had 30 steps to get
        // there, and rounding takes away what is left of it.
        Assert.Equal([0.35f, 0.35f, 1], pages.Node.Children.Select(dot => MathF.Round(dot.Get<Widget>()!.Alpha, 2)));
        // With no pages there is nothing to wrap around. Nothing is asserted here: the test fails
        // if the call throws.
        pages.Init(0);
        pages.OnScroll(true);
    }

    [Fact]
    public void A_handle_stays_in_its_rectangle()
    {
        // The rectangle runs from 0 to 300 across and from -100 to 0 upwards, so a swipe to (350,
        // 20) is held at (300, 0) on both axes.
        var handle = new Sprite("toggleknob") { Components = { new TQDragDropLimited { min = new(0, -100), max = new(300, 0) } } };
        Show(handle);
        Swipe(Vector2.Zero, new(350, 20));
        Assert.Equal(new Vector3(300, 0, 0), handle.Node.Position);
    }

    /// <summary>
    /// The horizontal list gets the drag only if it goes further across than up. A tie, as with (5,
    /// 5), goes to the vertical one.
    /// </summary>
    [Theory]
    [InlineData(5, 5, false)]
    [InlineData(6, 5, true)]
    public void A_drag_goes_to_the_list_that_runs_its_way(float x, float y, bool across)
    {
        var (horizontal, vertical) = (new ScrollView { Movement = Movement.Horizontal }, new ScrollView());
        var nested = new TQNestedDragScrollView();
        nested.SetScrollViews(horizontal, vertical);
        var node = new Widget { Components = { nested } };
        Show(node);
        nested.OnDrag(new(x, y));
        Assert.Same(across ? horizontal : vertical, node.Node.Get<DragScrollView>()!.Target);
    }

    /// <summary>
    /// Vertical and diagonal places add up the sizes that came before: with padding 10 the second
    /// widget is at -(40 + 10) = -50 and the third at -50 - (60 + 10) = -120. Horizontal places are
    /// the middles of the widths: 100, 50 and 100 wide gives 50, 125 and 200.
    /// </summary>
    [Theory]
    [InlineData(TalcorWidgetContainer.Placement.Vertical, 10, "0,0 0,-50 0,-120")]
    [InlineData(TalcorWidgetContainer.Placement.Horizontal, 0, "50,0 125,0 200,0")]
    [InlineData(TalcorWidgetContainer.Placement.Diagonal, 0, "0,0 100,-40 150,-100")]
    public void Widgets_stand_one_after_another(TalcorWidgetContainer.Placement placement, float padding, string places)
    {
        Widget[] widgets = [new() { Size = new(100, 40) }, new() { Size = new(50, 60) }, new() { Size = new(100, 20) }];
        // Stands second in the list and is large, so the widgets behind it would land far off if
        // it were counted. Its own place must not change either.
        var hidden = new Widget { Size = new(500, 500), Active = false, Place = new(7, 7) };
        var container = new TalcorWidgetContainer { placement = placement, widgetPadding = new(padding, padding), widgetList = [widgets[0], hidden, widgets[1], widgets[2]] };
        Show(new Widget { Components = { container }, Children = { widgets, hidden } });
        container.RepositionWidgets();
        Assert.Equal(places, string.Join(" ", widgets.Select(widget => $"{widget.Place.X:0},{widget.Place.Y:0}")));
        Assert.Equal(new(7, 7), hidden.Place);
        // A container that was given no widgets has to get through this without throwing.
        new TalcorWidgetContainer { maintainFirstElementsInitialPosition = true }.RepositionWidgets();
    }

    [Fact]
    public void A_shake_ends_where_it_began()
    {
        var shake = new TQShakeObject { shakeAmount = 10, shakeTime = 0.5f };
        var node = new Widget { Place = new(30, 40), Components = { shake } };
        Show(node);
        shake.Shake();
        Step(times: 10);
        Assert.NotEqual(new(30, 40), node.Place);
        // The second shake starts while the first has the node out of place. It must still end at
        // (30, 40), not at the place where it found the node.
        shake.Shake();
        Step(times: 40);
        Assert.Equal(new Vector3(30, 40, 0), node.Node.Position);
    }

    [Fact]
    public void What_fades_out_on_a_tap_is_whole_the_next_time()
    {
        _ = UiRoot.Instance;
        var hint = new Sprite("arrow") { Alpha = 0.8f, Touchable = false, Components = { new TQFadeOnTap() } };
        Show(hint);
        Step(times: 2);
        // The tap lands away from the hint, which is not touchable anyway: a tap elsewhere is
        // enough to send it off.
        Tap(300, 0);
        Step(times: 30);
        Assert.False(hint.Active);
        hint.Active = true;
        // No Step comes between, so the alpha has to be back as soon as the hint is active, and at
        // its own 0.8 instead of 1.
        Assert.Equal(0.8f, hint.Alpha);
    }

    /// <summary>
    /// Whatever was called last wins. In "off in out" the fade in also cancels the switching off,
    /// so the widget ends invisible but active, whereas "off" alone ends inactive.
    /// </summary>
    [Theory]
    [InlineData("off", false, 0)]
    [InlineData("off in", true, 1)]
    [InlineData("off out", false, 0)]
    [InlineData("off in out", true, 0)]
    [InlineData("off reset", true, 1)]
    [InlineData("show", true, 0)]
    [InlineData("show in off", false, 0)]
    public void The_last_fade_decides_what_becomes_of_it(string fades, bool on, float alpha)
    {
        var helper = new TQUIHelper { fadeTime = 0.4f };
        var widget = new Widget { Components = { helper } };
        Show(widget);
        foreach (var fade in fades.Split(' '))
        {
            if (fade == "in") helper.FadeIn();
            if (fade == "out") helper.FadeOut();
            if (fade == "off") helper.FadeOutAndOff();
            if (fade == "show") helper.FadeInFadeOut(0.2f);
            if (fade == "reset") helper.ResetAlpha(true);
            // Two steps of 0.1 seconds are half the fade time of 0.4, so the next call always
            // meets a fade that is still running.
            Step(0.1f, 2);
        }
        // Another 1.2 seconds let the last fade come to its end.
        Step(0.1f, 12);
        Assert.Equal((on, alpha), (widget.Active, widget.Alpha));
    }

    [Fact]
    public void What_is_hidden_meanwhile_comes_back_as_it_was()
    {
        // The two are hidden in different ways: the widget has an alpha and fades to 0, the plain
        // node has none and is switched off.
        var (faded, plain) = (new Widget { Alpha = 0.6f }, new Node("Plain"));
        var hides = new TQHideObjectsWhileActive { thingsToHide = [faded.Node, plain] };
        var cover = new Widget { Active = false, Components = { hides } };
        Show(faded, cover);
        faded.Children.Add(plain);
        cover.Active = true;
        Step(times: 30);
        Assert.Equal((0, false), (faded.Alpha, plain.Active));
        // Three steps are too few for a fade to finish, so the cover comes and goes in the middle
        // of one. The remembered alpha must stay 0.6 and not become a half faded value.
        foreach (var isCovered in (bool[])[false, true, false])
        {
            cover.Active = isCovered;
            Step(times: 3);
        }
        Step(times: 30);
        Assert.Equal((0.6f, true), (MathF.Round(faded.Alpha, 3), plain.Active));
    }

    [Fact]
    public void Of_the_tabs_one_is_selected()
    {
        // Only the middle tab has a number on its badge, and that is enough to make it the
        // selected one at the start.
        var tabs = Enumerable.Range(0, 3).Select(i => new TQTabButton { popup = new TQPopup(), badge = new TQBadge(i == 1 ? 3 : 0) }).ToList();
        // The popups need nodes, since the test reads their Active flag. They start switched off,
        // so that an active one must have been opened by its tab.
        foreach (var tab in tabs) _ = new Node { Active = false, Components = { tab.popup! } };
        Show([.. tabs.Select((tab, i) => new Button("menuinactivetab") { Place = new(i * 100, 0), Components = { tab } })]);
        Assert.Equal([false, true, false], tabs.Select(tab => tab.IsSelected));
        // The tabs stand 100 apart, so this hits the third one.
        Tap(200, 0);
        Assert.Equal([false, false, true], tabs.Select(tab => tab.popup!.Node.Active));
    }

    [Fact]
    public void A_row_of_tabs_shows_what_belongs_to_the_open_one()
    {
        Node[] contents = [new("A"), new("B")];
        // The first tab is open without a click, and opening another one switches the contents of
        // the first off.
        var row = new TabRow { Tabs = { { "A", "", contents[0] }, { "B", "", contents[1] } } };
        Show(new Widget { Size = new(600, 300), Children = { row, contents } });
        Assert.Equal([true, false], contents.Select(node => node.Active));
        row[1].OnClick();
        Assert.Equal([false, true], contents.Select(node => node.Active));
    }

    [Fact]
    public void A_box_is_ticked_and_unticked()
    {
        var heard = new List<bool>();
        var box = new CheckBox("Box");
        box.Box.OnToggle += heard.Add;
        Show(box);
        // The second tap follows on the same spot right after the first and must count by itself,
        // as it is the one that removes the tick.
        Tap(0, 0);
        Tap(0, 0);
        Assert.Equal([true, false], heard);
    }
}
