/*
 * Lays out the common interface pieces on one fixed sheet, so that changes to their look can be
 * checked at a glance. Make builds the background and the scaled sheet, and each group method
 * returns one block with its own position. Part gives a block its title and corner, while Framed
 * does the same for whole popups. Positions are written by hand in sheet units, so a block that
 * grows can run into its neighbour.
 */
using System.Numerics;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove.App;

/// <summary>
/// Every common piece of the interface in every state, on a sheet four times as large as a screen and shown at half its size:
/// <c>--page Kit --scale 2 -e "shot kit"</c> makes a picture in full size.
/// </summary>
public static class KitPage
{
    /// <summary>
    /// Half of this is 1136 by 640, the area that the sheet fills after scaling.
    /// </summary>
    static readonly Vector2 sheet = new(2272, 1280);
    static readonly string[] tones = ["green", "orange", "purple", "yellow", "red", "grey"];
    /// <summary>
    /// Bars takes its values from the positions in this list and counts on exactly five entries.
    /// </summary>
    static readonly string[] fills = ["timersgreen", "timersyellow", "timerspurple", "speedupbar", "bar-fill-red"];

    /// <summary>
    /// Two nodes share the scaling: "Fit" halves everything, and "Sheet" below it adapts to the
    /// real screen. The inner widget has the full sheet size, because the parts measure their Left
    /// and Top from its edges.
    /// </summary>
    [Page("Kit")]
    public static Node Make() => new Panel
    {
        Name = "Kit",
        Children =
        {
            new Sprite("pagebg") { Solid = true, Components = { new CoverScreen() } },
            new Node("Fit")
            {
                Scale = new(0.5f, 0.5f, 1),
                Children =
                {
                    new Node("Sheet")
                    {
                        // Takes half the sheet, since the parent has already halved the content:
                        // the component has to compare the size as seen with the screen.
                        Components = { new ShrinkToScreen(sheet.X / 2, sheet.Y / 2) { Margin = 0 } },
                        Children = { new Widget { Size = sheet, Children = { Question(), Window(), Buttons(), Switches(), Bars(), Cards(), Goods(), Texts() } } },
                    },
                },
            },
        },
    }.Node;

    /// <summary>
    /// The widget is only an anchor of 1 by 1 at the corner of the block. Pieces must therefore be
    /// placed with Left and Top; Right or Bottom would be measured from that single unit. The title
    /// stands at 0, so most pieces start at about 64.
    /// </summary>
    static Node Part(string title, float left, float top, params Control[] pieces)
    {
        var part = new Widget { Name = title, Left = left, Top = top, Size = new(1, 1), Children = { new Label(title, Styles.Title) { Left = 0, Top = 0 } } };
        part.Children.Add(pieces);
        return part.Node;
    }

    /// <summary>The frame of a popup without the darkness around it.</summary>
    static Node Framed(PopupWindow window, float left, float top)
    {
        // Without this, each popup would darken the rest of the sheet.
        window.Shade.Active = false;
        // Turns a distance from the top left corner into the place of the frame's centre, counted
        // from the middle of the sheet with y upwards. A frame of 600 by 400 at left 32 and top 64
        // gets x = 32 + 300 - 1136 = -804 and y = 640 - 64 - 200 = 376.
        window.Frame.Place = new(left + window.Frame.Width / 2 - sheet.X / 2, sheet.Y / 2 - top - window.Frame.Height / 2);
        return window.Node;
    }

    static Node Question() => Framed(new PopupWindow("Quit Game?", PopupWindow.Small)
    {
        Children =
        {
            new Label("Your Zindles will wave goodbye.\nSome of them will cry.", Styles.Body) { Top = 62 },
            new MenuButton("grey", "Stay") { Left = 32, Bottom = 32 }, new MenuButton("green", "Quit") { Right = 32, Bottom = 32 },
        },
    }, 32, 64);

    static Node Window()
    {
        // The four rows cover the cases of a list: owned, selected, used up, and a name with
        // neither count nor icon.
        var window = new PopupWindow("Speed Up", PopupWindow.Medium)
        {
            Children =
            {
                new SearchField { Left = 32, Top = 50 }, new Label("Sound", Styles.Body) { Left = 404, Top = 60 }, new Switch { On = true, Left = 480, Top = 50 },
                new ScrollList
                {
                    Left = 32, Right = 32, Top = 108, Bottom = 24,
                    Children = { Row("Short Nap", "x3", "speedup1", false), Row("Coffee Break", "x1", "speedup2", true), Row("Long Lunch", "x0", "speedup3", false), Row("A name without a note", "", "", false) },
                },
            },
        };
        window.Ribbon.Tone = "purple";
        return Framed(window, 520, 64);
    }

    /// <summary>
    /// A count of "x0" brings a purple button with a price in gems; any other text, even an empty
    /// one, brings a green "Use". The comparison is with the exact text, so "0" would count as
    /// owned.
    /// </summary>
    static ListRow Row(string name, string count, string icon, bool selected) => new(name, count, icon)
    {
        Selected = selected,
        Children = { count == "x0" ? new MenuButton("purple", "12", "gemicon") { Size = new(128, 56), Right = 16 } : new MenuButton("green", "Use") { Size = new(128, 56), Right = 16 } },
    };

    /// <summary>
    /// The tones fill a grid of three columns, 200 wide and 72 high: red, at index 4, lands at Left
    /// 200 and Top 136. The third row follows at 208, which is 64 + 2 * 72, so a seventh tone would
    /// cover the button with the cash icon. "Pressed" is given the pressed sprite as its normal
    /// one, which holds that look still.
    /// </summary>
    static Node Buttons() => Part("Buttons", 1200, 24,
    [
        .. tones.Select((tone, i) => new MenuButton(tone, tone) { Left = i % 3 * 200, Top = 64 + i / 3 * 72 }),
        new MenuButton("green", "1 500", "icon-cash") { Left = 0, Top = 208 },
        new MenuButton("green", "Not possible now") { Left = 200, Top = 208, Usable = false },
        new MenuButton("green", "Pressed") { Left = 400, Top = 280, NormalSprite = "greenmenuoptionpressed" },
        new MenuButton("orange", "Fight!") { Left = 400, Top = 208, Style = Styles.White(32) },
        new BackButton { Left = 0, Top = 288 }, new CloseButton { Left = 72, Top = 288 },
        new TQBadge(1) { Left = 152, Top = 300 }, new TQBadge(99) { Left = 200, Top = 300 },
        new WalletPlace("icon-cash", 128) { Left = 256, Top = 300 },
    ]);

    /// <summary>
    /// The banners go through the local method of the same name, whose index sets their height on
    /// the sheet.
    /// </summary>
    static Node Switches() => Part("Fields and signs", 1840, 24,
        new Switch { Left = 0, Top = 64 }, new Switch { On = true, Left = 104, Top = 64 }, new CheckBox("On cream", isOn: true) { Left = 216, Top = 64 },
        new SearchField { Left = 0, Top = 128 }, new SearchField { Left = 0, Top = 184, Value = "kerploosh" },
        new Ribbon("Orange", "orange") { Left = 0, Top = 250 }, Banner("red", 0), Banner("green", 1), Banner("blue", 2), Banner("purple", 3), Banner("orange", 4));

    /// <summary>
    /// The colour completes two sprite names: "red" needs "notendcapred" and "notmiddlered".
    /// Banners stand 60 apart, from 328 to 568.
    /// </summary>
    static Banner Banner(string color, int index)
    {
        var banner = new Banner { Left = 0, Top = 328 + index * 60 };
        banner.Show(new($"A {color} banner", color, $"notendcap{color}", $"notmiddle{color}"));
        return banner;
    }

    /// <summary>
    /// The wide bars rise from 0 to 1 in quarters, matching their text, while the second column
    /// falls from 1 to 0 and shows a gain only on its middle bar, at 0.5. The thin bars start at
    /// 0.01, to show the smallest fill, and end at 0.81. The second column ends at 212, just above
    /// the thin bars at 230.
    /// </summary>
    static Node Bars() => Part("Bars", 1200, 424,
    [
        .. fills.Select((fill, i) => new Bar(fill) { Left = 0, Top = 64 + i * 44, Size = new(280, 36), Value = 0.25f * i, Text = $"{i} / 4" }),
        .. fills.Select((fill, i) => new Bar(fill) { Left = 304, Top = 64 + i * 32, Size = new(280, 20), Value = 0.25f * (4 - i), Gain = i == 2 ? 0.2f : 0 }),
        Timer(0, 0.3f), Timer(1, 0.9f),
        .. fills.Select((fill, i) => new Bar(fill) { Left = 304, Top = 230 + i * 20, Size = new(280, 14), Value = 0.01f + 0.2f * i }),
    ]);

    /// <summary>
    /// Label and fill are set apart from each other, so the time shown stays the same whatever part
    /// is done.
    /// </summary>
    static TQProgressBar Timer(int index, float done)
    {
        var bar = new TQProgressBar { Left = 16 + index * 144, Top = 290 };
        bar.timeLabel.Text = "1H 24M";
        bar.bar.fill = done;
        return bar;
    }

    static Node Cards() => Part("Cards", 32, 520, Card("plip", "water", Quality.Common, 0), Card("scorchador", "fire", Quality.Ultra, 1), Card("quarrabbit", "rock", Quality.Epic, 2, dark: true));

    /// <summary>
    /// A dark card shows a Zindle that is not owned yet: grey square, the "Character" picture as a
    /// silhouette in ink, no health bar, and a line of power below. Otherwise the element names the
    /// square and the "Card" picture is used. Cards stand 176 apart, starting at 8.
    /// </summary>
    static BigGoonFace Card(string zindle, string element, Quality quality, int index, bool dark = false)
    {
        var card = new BigGoonFace { Left = index * 176 + 8, Top = 72 };
        card.Background.SpriteName = dark ? "greysquare" : $"{element}square";
        card.ShowPortrait(Art.Find(zindle + (dark ? "Character" : "Card")));
        (card.Ribbon.Quality, card.Name.Text, card.Level.Text, card.Health.Value, card.Health.Active) = (quality, zindle, "L12", 0.7f, !dark);
        card.BottomText.Text = dark ? "[b82438]Power: 9[-]" : "";
        if (dark) card.Portrait.Silhouette = Styles.Ink;
        return card;
    }

    /// <summary>
    /// The panel ends at 600 + 584 = 1184, shortly before the next blocks at 1200, and at 1240 of
    /// the 1280 units in height. The tabs show an icon, a badge and a plain name; the two cards
    /// show an open and a locked building.
    /// </summary>
    static Node Goods() => Part("In panels", 600, 520,
        new Sprite("itemsquare")
        {
            Left = 0, Top = 128, Size = new(584, 592),
            Children =
            {
                new TabRow { Tabs = { { "Open", "icon-hammer" }, { "Closed", "icon-cash", null, new TQBadge(3) }, { "No icon" } } },
                new TitleCard("Job Board") { Left = 24, Top = 24, Children = { new BuildingPicture("jobboard1") { Place = new(0, 37) }, new MenuButton("green", "500", "icon-cash") { Bottom = 26 } } },
                new TitleCard("Evo Chamber") { Left = 272, Top = 24, Locked = "Requires Town Hall level 4", Children = { new BuildingPicture("evochamber1") { Place = new(0, 37), Dark = true }, new Sprite("icon-lock") { Place = new(0, 27) } } },
                new Fact("icon-clock", "Takes", "2h 40m") { Left = 24, Top = 416 }, new IconText("icon-hammer", "2/3") { Left = 320, Top = 420 },
                new ActionStrip("Not yet!", "Something is missing.", isReady: false) { Left = 20, Right = 20, Children = { new MenuButton("grey", "Why?") { Right = 20, Width = 128 } } },
            },
        });

    static Node Texts()
    {
        // Made before the panel, because Show has to fill the row and cannot be called inside the
        // list of children.
        var stat = new StatRow("Healing Speed") { Left = 24, Top = 24 };
        stat.Show(140, 20, 250, "%");
        return Part("On cream", 1200, 776,
            new Sprite("itemsquare")
            {
                Left = 0, Top = 56, Size = new(1040, 424),
                Children =
                {
                    stat, new RequirementRow("Level 3 Town Hall", true) { Left = 24, Top = 96 }, new RequirementRow("Level 2 Laboratory", false) { Left = 24, Top = 148 },
                    new ActionStrip("Ready for Upgrade!", "You have met all the requirements to upgrade.") { Children = { new MenuButton("green", "4 800", "oilicon") { Right = 24, Width = 212 } } },
                    new Stack(Arrangement.Vertical)
                    {
                        Left = 632, Top = 24, Gap = 0, Pivot = Pivots.TopLeft,
                        Children =
                        {
                            new Label("Title 34", Styles.Title), new Label("Header 28", Styles.Header), new Label("Button 24", Styles.Button), new Label("Number 22", Styles.Number),
                            new Label("Heading 26", Styles.Heading), new Label("Name 24", Styles.Name), new Label("Body 20", Styles.Body), new Label("Small 18", Styles.Small),
                        },
                    },
                    new Sprite("panel-inset") { Right = 32, Top = 24, Size = new(176, 112), Children = { new Label("panel-inset", Styles.Small) } },
                    new Sprite("panel-dark") { Right = 32, Top = 144, Size = new(176, 112), Children = { new Label("panel-dark", Styles.Small.In(Styles.Lilac)) } },
                },
            });
    }
}
