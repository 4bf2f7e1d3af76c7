/*
 * Checks what is drawn from the wallet: the amount that counts up or down in a WalletPlace, and
 * the offer on a TQResourceCard. The constructor sets the prices in gems and a room of 10,000 for
 * cash and oil; the tests change the wallet only after the view is shown, so the view has to
 * follow by itself.
 */
using Brindlecove.App;
using Com.Sorvik.Proto;
using Engine;
using ResourceConversionConstantProto = Com.Sorvik.Proto.StartupResponseProto.Types.StartupConstants.Types.ResourceConversionConstantProto;

namespace Brindlecove.Tests;

/// <summary>What the player sees of the wallet.</summary>
public class ResourceViewTests : GameTest
{
    readonly TQResourceManager wallet = new();

    public ResourceViewTests()
    {
        TQWhiteboard.constants = new()
        {
            GemsPerResource = 0.01f,
            Rccp = { new ResourceConversionConstantProto { ResourceType = ResourceType.Oil, ResourceAmt = 500, NumGems = 10 }, new ResourceConversionConstantProto { ResourceType = ResourceType.Oil, ResourceAmt = 1500, NumGems = 20 } },
        };
        Show(new Node("Wallet") { Components = { wallet } });
        Hold(10_000);
    }

    static void Hold(int most) => TQResourceManager.maxes[ResourceType.Cash] = TQResourceManager.maxes[ResourceType.Oil] = most;

    [Fact]
    public void A_place_counts_to_the_new_amount_within_a_second()
    {
        var place = new WalletPlace(ResourceType.Cash);
        Show(new Panel { Children = { place } }.Node);
        wallet.Collect(ResourceType.Cash, 2000);
        Robot.Run(0.5f);
        // Half a second is half the way from 0 to 2000, give or take 100.
        Assert.InRange(int.Parse(place.Amount.Text.Replace(",", "")), 900, 1100);
        wallet.Spend(ResourceType.Cash, 500);
        Robot.Run(1.1f);
        Assert.Equal("1,500", place.Amount.Text);
    }

    /// <summary>
    /// A filling card offers what is missing, here 1, and costs at least 1 gem even for 0. The
    /// other offers 10% of 10,000; its cost of 15 lies midway between 10 gems for 500 and 20 for
    /// 1500. It is on only while held and offer together stay below the room: 9,999 is, 10,000 is
    /// not.
    /// </summary>
    [Theory]
    [InlineData(true, 9_999, 1, 1, true)]
    [InlineData(true, 10_000, 0, 1, false)]
    [InlineData(false, 8_999, 1000, 15, true)]
    [InlineData(false, 9_000, 1000, 15, false)]
    public void A_card_offers_what_there_is_room_for(bool fill, int held, int amount, int cost, bool on)
    {
        var card = new TQResourceCard("Oil", ResourceType.Oil) { fill = fill, percent = 0.1f };
        Show(new Panel { Children = { card } }.Node);
        wallet.Collect(ResourceType.Oil, held);
        Assert.Equal((amount, cost, on), (card.amount, card.cost, card.on));
    }
}
