/*
 * Tests which cards the building shop shows, in what order, and what a click or a tap on them
 * does. A sample town is made first and the shop page is shown over it, since the cards depend on
 * what stands in the town. After that the tests read the cards from the menu's instance, or watch
 * the popup events for messages and closing.
 */
using Brindlecove.App;
using StructType = Com.Sorvik.Proto.StructureInfoProto.Types.StructType;

namespace Brindlecove.Tests;

public class BuildingShopTests : GameTest
{
    static TQBuildingMenu Menu => TQBuildingMenu.instance!;

    /// <summary>
    /// Finds the card by the building's shown name; an unknown name gives null and fails at first
    /// use.
    /// </summary>
    static TQBuildingCard Card(string kind) => Menu.cards.Find(card => card.building!.structInfo.Name == kind)!;

    /// <summary>The shop over a town of these buildings.</summary>
    static void Open(params int[] structIds)
    {
        SampleTown.Make(structIds);
        Show(new ShopPage().Node);
    }

    [Fact]
    public void What_can_be_had_comes_first_and_what_is_recommended_before_all()
    {
        Open();
        // False sorts before true, so cards that can be had lead. The recommendation is negated to
        // put the higher value first, blocked cards share rank 0, and the id settles ties.
        var order = Menu.cards.ConvertAll(card => (Blocked: !card.on, Rank: !card.on ? 0 : -TQWhiteboard.isTypeRecommended((int)card.building!.Type), card.building!.structId));
        Assert.Equal(order.Order(), order);
        Assert.DoesNotContain(Menu.cards, card => card.building!.Type is StructType.TownHall or StructType.TeamCenter or StructType.Lab or StructType.MoneyTree);
        Assert.NotNull(Menu.moneyTreeCard);
        // What cannot be used yet tempts nobody.
        Assert.All(Menu.cards, card => Assert.True(card.Node.Place.X < Menu.moneyTreeCard!.Node.Place.X));
    }

    [Theory]
    [InlineData("Cash Printer", 2, "")]
    [InlineData("Residence", 2, "Requires LVL 4 Town Hall")]
    [InlineData("Job Board", 1, "Max Number Built")]
    [InlineData("Board Builder", 0, "Requires LVL 5 Town Hall")]
    public void A_card_counts_and_says_what_stands_in_the_way(string kind, int built, string reason)
    {
        Open();
        var card = Card(kind);
        // Only the part before the slash is compared; the number allowed follows it.
        Assert.StartsWith($"{built}/", card.builtCount.Text);
        // A card that is on counts as having no reason, whatever its back says.
        Assert.Equal(reason, card.on ? "" : card.backDescription.Text);
    }

    [Theory]
    [InlineData(false, 500)]
    [InlineData(false, 500, 10000)]
    [InlineData(true, 500)]
    public void A_gem_mine_is_sold_once_and_not_to_beginners(bool inTutorial, params int[] town)
    {
        SampleTown.Make(town);
        // Set before the page is shown, because the shop decides on the gem mine's card when it is
        // made.
        TQTutorialManager.instance!.inTutorial = inTutorial;
        Show(new ShopPage().Node);
        // Structure 10000 is the mine itself, so a town of one building has none yet. Only the
        // first case expects the card.
        Assert.Equal(!inTutorial && town.Length == 1, Menu.moneyTreeCard is not null);
    }

    [Fact]
    public void A_blocked_card_says_why_and_stays_silent_in_the_tutorial()
    {
        var told = new List<string>();
        Open();
        TQActionManager.Popup.DisplayRedError += told.Add;
        Card("Residence").OnClick();
        TQTutorialManager.instance!.inTutorial = true;
        // The list must hold a single message at the end, so a word from this second click would
        // fail the test.
        Card("Residence").OnClick();
        Assert.Equal(["Requires LVL 4 Town Hall"], told);
    }

    [Fact]
    public void A_card_turned_over_turns_back_and_buys_nothing()
    {
        var closed = 0;
        Open();
        // Counts any order to close the popups; it must stay at 0, as the taps only turn the card.
        TQActionManager.Popup.CloseAllPopups += () => closed++;
        var card = Menu.cards[0];
        Robot.Tap($"{card.Node.Name}/buildinginfo");
        Robot.Run(0.5f);
        Assert.True(card.description.Node.IsLive);
        Robot.Tap(card.building!.structInfo.Name);
        Robot.Run(0.5f);
        Assert.True(card.cost.Node.IsLive);
        Assert.Equal(0, closed);
    }
}
