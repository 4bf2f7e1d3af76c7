/*
 * Tests the robot that plays the game for other tests, on small pages of buttons, covers and
 * lists. Page puts the controls on the screen, and each button made by Menu adds to the same
 * counter, so a count of 1 means that a tap arrived once and nowhere else.
 */
using Brindlecove.App;
using Engine;

namespace Brindlecove.Tests;

public class RobotTests : GameTest
{
    int clicks;

    Node Page(params Control[] controls) => Show(new Panel { Name = "Page", Children = { (IEnumerable<Control>)controls } }.Node);

    Button Menu(string text, float y = 0) => new("greenmenuoption") { Place = new(0, y), Children = { new Label(text) }, OnClick = () => clicks++ };

    /// <summary>
    /// The same button is named by its sprite, its label, its path, and in the last case a sprite's
    /// name with a number, since both buttons share one sprite.
    /// </summary>
    [Theory]
    [InlineData("greenmenuoption")]
    [InlineData("Go")]
    [InlineData("Page/Go")]
    [InlineData("greenmenuoption#2")]
    public void It_finds_things_by_what_is_seen_of_them(string name)
    {
        Page(Menu("Go"), Menu("Stop", 100));
        Robot.Tap(name);
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void It_waits_until_a_thing_can_be_touched()
    {
        var cover = new Sprite("pagebg") { Inset = 0, Solid = true };
        Page(Menu("Go"), cover);
        cover.Node.FadeTo(0, 0.5f);
        Robot.Tap("Go");
        Assert.Equal(1, clicks);
        // The cover takes half a second to fade, so an earlier click would have gone through it.
        Assert.True(Time.Now >= 0.5);
    }

    [Fact]
    public void It_says_what_is_in_the_way()
    {
        Page(Menu("Go"), new Sprite("pagebg") { Name = "Cover", Inset = 0, Solid = true });
        Assert.Contains("Page/Cover lies over it", Assert.Throws<RobotException>(() => Robot.Tap("Go")).Message);
        // A name that is nearly right has to bring up the one that exists.
        Assert.Contains("there is Cover", Assert.Throws<RobotException>(() => Robot.Tap("Cove")).Message);
    }

    [Fact]
    public void It_does_not_touch_what_is_scrolled_out_of_sight()
    {
        // Four rows of 50 in a view of 100: the first two can be seen, the fourth lies below the
        // edge.
        var list = new ScrollView { Size = new(200, 100), Place = new(-100, 0), Children = { new Grid { CellWidth = 200, CellHeight = 50, MaxPerLine = 1, Children = { Menu("First"), Menu("Second"), Menu("Third"), Menu("Fourth") } } } };
        Page(new Sprite("pagebg") { Inset = 0, Solid = true, Children = { list } });
        Robot.Tap("Second");
        Assert.Throws<RobotException>(() => Robot.Tap("Fourth"));
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void A_script_plays_like_a_hand()
    {
        var field = new InputField("searchfield") { Name = "Search", Size = new(240, 48), Place = new(0, 100) };
        var list = new ScrollView
        {
            Name = "List", Size = new(200, 200), Place = new(-100, 0),
            Children = { new Grid { CellWidth = 200, CellHeight = 50, MaxPerLine = 1, Children = { Enumerable.Range(1, 20).Select(i => Menu($"Row {i}")) } } },
        };
        Page(field, list);
        var file = Path.Combine(Folders.Cache, "page.png");
        // Row 5 starts below the view, which is 200 high and shows four rows of 50, so the tap
        // works only if the drag has scrolled the list.
        Script.Run([$"""
            # typing, with a key
            tap Search; type abc
            key Backspace
            drag Row 3 to +0,-100
            tap Row 5; shot {file}
            """]);
        Assert.Equal("ab", field.Value);
        Assert.Equal(1, clicks);
        using var picture = SkiaSharp.SKBitmap.Decode(file);
        Assert.Equal((Screen.Width, Screen.Height), (picture.Width, picture.Height));
        // An empty picture would have the right size too, but hardly this many colours.
        Assert.True(picture.Pixels.Distinct().Count() > 50);
    }
}
