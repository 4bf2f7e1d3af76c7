/*
 * Shows the widgets of the engine side by side in three columns, with ordinary, switched-off,
 * empty, full and overlong examples. Page lays out the background, the top bar and the columns;
 * Buttons, Bars and Lists each build the content of one column, which Column puts under a title.
 * Press and Menu keep the look of the buttons the same. Nothing here is tied to game data, so the
 * texts and values are fixed samples.
 */
using System.Numerics;
using Engine;

namespace Brindlecove.App;

/// <summary>One page with every widget in every state, to look at and to try out.</summary>
public static class Gallery
{
    static readonly Color Ink = Color.Hex(0x2a1a3e);

    static readonly TextStyle
        Title = new("Baloo 2", 30) { Outline = 3, OutlineColor = Ink },
        Text = new("Nunito", 20) { Color = Ink },
        Sign = new("Baloo 2", 26) { Outline = 2.5f, OutlineColor = Ink };

    /// <summary>
    /// Hands out the bare node, as the other pages do; Page gives the panel itself to callers that
    /// need it.
    /// </summary>
    [Page("Gallery")]
    public static Node Make() => Page().Node;

    /// <summary>
    /// Builds a new tree on each call. The tiled background comes first and the top bar after the
    /// content, so that the bar is drawn over it. The content starts at 92, which leaves 16 units
    /// under the bar of 76.
    /// </summary>
    public static Panel Page() => new()
    {
        Name = "Gallery",
        Children =
        {
            new Sprite("pagebg") { Inset = 0, Mode = SpriteMode.Tiled, Solid = true },
            new Panel
            {
                Left = 16, Right = 16, Top = 92, Bottom = 16,
                Children =
                {
                    new Sprite("itemsquare") { Inset = 0 },
                    Column("Buttons", 0, Buttons()),
                    Column("Bars and fields", 1, Bars()),
                    Column("Lists", 2, Lists()),
                },
            },
            new Sprite("pagebar") { Left = 0, Right = 0, Top = 0, Height = 76 },
            Press(new Button("backbutton") { Left = 16, Top = 8 }, "backbuttonpressed"),
            new Label("Every widget", Title) { Left = 96, Top = 16 },
            Press(new Button("closebutton") { Right = 16, Top = 8 }, "closebuttonpressed"),
        },
    };

    /// <summary>
    /// Columns are placed from the centre of the panel: index 0, 1 and 2 give -268, 0 and 268. At a
    /// width of 270, neighbours overlap by 2 units. A fourth column would need another formula, as
    /// 1 is taken as the middle.
    /// </summary>
    static Widget Column(string name, int index, Node content) => new Panel
    {
        Size = new(270, 500), Top = 20, Place = new((index - 1) * 268, 0),
        Children = { new Label(name, Title) { Top = 0, Pivot = Pivots.Top }, content },
    };

    /// <summary>
    /// Changes the button it is given and returns it, so that it can wrap a constructor inside a
    /// list of children. Positive y points up here, so the shift moves the button 4 units down
    /// while pressed.
    /// </summary>
    static Button Press(Button button, string pressed)
    {
        button.PressedSprite = pressed;
        button.PressedShift = new(0, -4);
        return button;
    }

    /// <summary>
    /// The colour is the start of two sprite names: "green" needs both "greenmenuoption" and
    /// "greenmenuoptionpressed". The label is 156 wide on a button of 180, which keeps 12 units
    /// free on either side.
    /// </summary>
    static Button Menu(string color, string text) => Press(
        new Button(color + "menuoption") { Size = new(180, 64), Children = { new Label(text, Sign) { Width = 156 } } },
        color + "menuoptionpressed");

    static Node Buttons()
    {
        // Made ahead of the grid because Menu returns a finished button, on which Usable can only
        // be set afterwards.
        var off = Menu("grey", "Not now");
        off.Usable = false;
        // A column reaches 250 units up from its centre, so starting at 190 leaves 60 for the
        // title. Six rows of 69 take 414 of the remaining 440 units; a seventh would stick out at
        // the bottom.
        return new Grid
        {
            Place = new(0, 190), Pivot = Pivots.Top, CellWidth = 240, CellHeight = 69, MaxPerLine = 1,
            Children =
            {
                Menu("green", "Go"), Menu("orange", "A very long word to fit"), off,
                new Widget
                {
                    Size = new(240, 60),
                    Children =
                    {
                        new Switch { Name = "Off", Place = new(-78, 0) },
                        new Switch { Name = "On", Place = new(8, 0), On = true },
                        new Sprite("levelicon") { Place = new(90, 0), Alpha = 0.5f, Width = 48 },
                    },
                },
                new Widget
                {
                    Size = new(240, 60),
                    Children =
                    {
                        new Sprite("engagearrow") { Place = new(-80, 0), Width = 56 },
                        new Sprite("engagearrow") { Place = new(0, 0), Width = 56, Mirrored = true },
                        new Sprite("fireorb") { Place = new(80, 0), Mode = SpriteMode.Filled, FillFrom = Side.Bottom, Fill = 0.6f, Width = 56 },
                    },
                },
                new Label("Wrapped text with [2ba3ea]colours[-] and [b82438]more colours[-] in two lines", Text) { Width = 240, Wraps = true },
            },
        }.Node;
    }

    static Node Bars()
    {
        // The values test the ends: 0 and 1, and 0.02, which on a bar of 240 is a sliver of less
        // than 5 units.
        ProgressBar Bar(float value) => new("bar-track", "bar-fill-red") { Size = new(240, 34), Padding = 6, Value = value };
        return new Stack(Arrangement.Vertical)
        {
            Place = new(0, 190), Pivot = Pivots.Top,
            Children =
            {
                Bar(0), Bar(0.02f), Bar(0.6f), Bar(1),
                new InputField("searchfield", Text) { Name = "Empty", Size = new(240, 48), Placeholder = "Search" },
                new InputField("searchfield", Text) { Name = "Typing", Size = new(240, 48), Value = "A long text in a short field" },
                new InputField("itemsquare", Text)
                {
                    Name = "Lines", Size = new(240, 92), Multiline = true, Padding = 20,
                    Value = "This one wraps\nand keeps breaks",
                },
            },
        }.Node;
    }

    static Node Lists()
    {
        // Assigned inside the initializer below, so that the tree can be written in one piece and
        // its parts can still be reached by name.
        ScrollView list, strip;
        ScrollBar bar;
        var lists = new Node("Lists")
        {
            Children =
            {
                (list = new ScrollView
                {
                    Name = "List", Place = new(-130, 190), Size = new(228, 250),
                    Children =
                    {
                        new Grid
                        {
                            // Thirty rows of 56 make 1,680 units in a window of 250, so there is
                            // plenty to scroll. Each row is 48 high, which leaves a gap of 8.
                            CellWidth = 228, CellHeight = 56, MaxPerLine = 1,
                            Children = { Enumerable.Range(1, 30).Select(Row) },
                        },
                    },
                }),
                (bar = new ScrollBar("scrolltrack", "scrollthumb") { Place = new(118, 65), Size = new(20, 250) }),
                (strip = new ScrollView
                {
                    Name = "Strip", Movement = Movement.Horizontal, Place = new(-130, -80), Size = new(256, 110),
                    Children =
                    {
                        new Grid
                        {
                            // Nine cells of 100 make 900 units in a line, while the window shows
                            // 256.
                            CellWidth = 100, CellHeight = 110,
                            Children = { Enumerable.Range(1, 9).Select(i => new Sprite("firemediumsquare") { Width = 96, Children = { new Label($"{i}", Title) } }) },
                        },
                    },
                }),
            },
        };
        // Linked only here, because the bar is created after the list in the initializer.
        list.VerticalBar = bar;
        return lists;
    }

    /// <summary>
    /// The number appears in the node's name as well, so that a single row can be found in the
    /// tree.
    /// </summary>
    static Control Row(int number) => new Button("listrow")
    {
        Name = $"Row {number}", Size = new(228, 48),
        Children = { new Label($"Row {number}", Text) { Left = 16 }, new Sprite("icon-star") { Right = 12, Width = 28 } },
    };
}
