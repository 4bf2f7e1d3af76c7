/*
 * Composes two whole screens, a shop and an upgrade window, from the same pieces that the kit
 * sheet shows one by one. Shop fills a page with tabs and a sideways list of cards, which Building
 * and Locked make; Upgrade fills a large popup with fixed texts. No manager is asked for data, so
 * prices, times and requirements are samples and the buttons are given no action.
 */
using System.Numerics;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove.App;

/// <summary>Two screens put together from the common pieces, to hold against the mock-ups and to start from.</summary>
public static class KitPages
{
    [Page("KitShop")]
    public static Node Shop()
    {
        // Made first because it is used twice: the panel holds it as a child, and the "Buildings"
        // tab is given its node as the content that belongs to it. The other two tabs have no
        // content of their own.
        var buildings = new ScrollList(Movement.Horizontal)
        {
            Left = 24, Right = 24, Top = 40, Bottom = 24, Gap = 16,
            Children =
            {
                Building("Job Board", "jobboard1", "10m", "0/1", "500"), Building("Residence", "residence1", "2m", "2/3", "250"),
                Building("Cash Printer", "cashprinter1", "5m", "3/4", "600"), Locked("Evo Chamber", "evochamber1"), Locked("Squad H.Q.", "squadhouse1"),
            },
        };
        return new Page("Shop")
        {
            Wallet = [ResourceType.Cash, ResourceType.Oil, ResourceType.Gems],
            Children =
            {
                new Sprite("itemsquare")
                {
                    // Starts at 152, which leaves room above the panel for the bar of the page and
                    // the tabs.
                    Left = 16, Right = 16, Top = 152, Bottom = 16,
                    Children =
                    {
                        new TabRow { Tabs = { { "Buildings", "icon-hammer", buildings.Node }, { "Funds", "icon-cash" }, { "Zindles", "grabchip", null, new TQBadge(3) } } },
                        buildings,
                    },
                },
            },
        }.Node;
    }

    /// <summary>
    /// The button reaches from 26 to 86 above the lower edge, so the time and the count at 94 stand
    /// 8 units over it. A taller button would need them moved.
    /// </summary>
    static TitleCard Building(string name, string picture, string time, string count, string price) => new(name)
    {
        Children =
        {
            new BuildingPicture(picture) { Place = new(0, 37) },
            new IconText("icon-clock", time) { Left = 20, Bottom = 94 }, new IconText("icon-hammer", count) { Right = 28, Bottom = 94 },
            new MenuButton("green", price, "icon-cash") { Bottom = 26, Height = 60 },
        },
    };

    /// <summary>
    /// Keeps the size and picture place of an open card, so both kinds line up in the list. The
    /// lock sits 10 units below the picture's centre, and a hint takes the place of the price.
    /// </summary>
    static TitleCard Locked(string name, string picture) => new(name)
    {
        Locked = "Requires Town Hall level 4",
        Children =
        {
            new BuildingPicture(picture) { Place = new(0, 37), Dark = true }, new Sprite("icon-lock") { Place = new(0, 27) },
            new Label("Tap for details", Styles.Small.In(Styles.Plum)) { Bottom = 32 },
        },
    };

    [Page("KitUpgrade")]
    public static Node Upgrade()
    {
        // Held in variables because Show must fill the rows before they join the window. They
        // share the left edge of 352 with the headings, and stand 72 apart.
        var (queue, speed) = (new StatRow("Queue Size") { Left = 352, Top = 104 }, new StatRow("Healing Speed") { Left = 352, Top = 176 });
        queue.Show(5, 1, 10);
        speed.Show(140, 20, 250, "%");
        return new PopupWindow("Upgrade to Level 4", PopupWindow.Large)
        {
            Children =
            {
                new Sprite("panel-inset")
                {
                    // The panel ends at 320, which leaves 32 units before the right column at 352,
                    // and at 336 in height, just above the facts at 342.
                    Left = 32, Top = 64, Size = new(288, 272),
                    Children = { new BuildingPicture("hospital2", 224, 200) { Top = 16 }, new Label("Hospital", Styles.Dark(28)) { Bottom = 6 } },
                },
                new Fact("icon-clock", "Takes", "2h 40m") { Left = 40, Top = 342 }, new Fact("icon-star", "Strength", "[22705a]+120") { Left = 40, Top = 382 },
                new Label("Improvements", Styles.Heading) { Left = 352, Top = 62 }, queue, speed,
                new Label("Requirements", Styles.Heading) { Left = 352, Top = 254 },
                new RequirementRow("Level 3 Town Hall", true) { Left = 352, Top = 292 }, new RequirementRow("Level 2 Laboratory", false) { Left = 352, Top = 344 },
                new ActionStrip("Ready for Upgrade!", "You have met all the requirements to upgrade.")
                {
                    Children = { new MenuButton("green", "4 800", "oilicon") { Right = 24, Width = 212 } },
                },
            },
        }.Node;
    }
}
