/*
 * Buys with receipts that the tests write themselves and checks what the server grants, refuses or
 * repeats. Receipt builds the text and Buy sends it, with the uuid of an offer where one is meant.
 * What can be bought depends on the money spent within the month, on the offers of the moment and
 * on how long a mine has run, so the tests move Options.Clock between purchases and call Start
 * again to see the new state. The last test only compares the content tables with one another.
 */
using Com.Sorvik.Proto;
using static Com.Sorvik.Proto.EventProtocolRequest;
using static Com.Sorvik.Proto.ResponseStatus;

namespace Brindlecove.Tests.Server;

/// <summary>What the server gives for a receipt.</summary>
public class SalesTests : ServerTest
{
    /// <summary>
    /// The item expected first among the rewards of the starter pack.
    /// </summary>
    const int Builder = 10_000;

    [Fact]
    public async Task A_receipt_brings_what_it_names_once_and_only_to_whom_it_names()
    {
        var game = await Play();
        var gems = game.User.Gems;
        var order = Guid.NewGuid();

        // The refusals have different causes: text that is no receipt, an order id that is no
        // GUID, an unknown product, a receipt made out to another player, and too little money.
        // They must leave no trace, because the sums at the end allow for gem2 alone.
        Assert.Equal(FailOther, (await Buy(game, "no receipt")).Status);
        Assert.Equal(FailOther, (await Buy(game, Receipt(game, "gem2", "17"))).Status);
        Assert.Equal(FailDoesntExist, (await Buy(game, Receipt(game, "gem9"))).Status);
        Assert.Equal(FailNotAuthorized, (await Buy(game, Receipt(await Play(), "gem2"))).Status);
        Assert.Equal(FailInsufficientFunds, (await Buy(game, Receipt(game, "gem3"))).Status);
        // Whatever is said beside it.
        var reply = await Buy(game, Receipt(game, "gem2", $"{order}"), uuid: "7/1");
        Assert.Equal((Success, 550, true), (reply.Status, reply.DiamondsGained, reply.PurchasedSalesPackage is null));
        // The same order id brings the same reply instead of a second purchase; the final count of
        // 550 gems, not 1100, confirms it.
        Assert.Equal(reply, await Buy(game, Receipt(game, "gem2", $"{order}"))); // the answer was lost
        // gem2 has used up 5 of the month's money, and what is left does not cover gem1.
        Assert.Equal(FailInsufficientFunds, (await Buy(game, Receipt(game, "gem1"))).Status);
        await game.Start();
        Assert.Equal((gems + 550, 5f), (game.User.Gems, game.User.SalesValue));
    }

    [Fact]
    public async Task A_new_month_brings_new_money_and_what_is_had_once_is_not_offered_again()
    {
        var game = await Play();
        var offers = (await game.Start()).SalesPackages;
        Assert.Equal(["StarterBuilder", "HighRoller"], offers.Take(2).Select(offer => offer.Name));
        // After the two lasting offers come those of the week, which must end within seven days
        // from now.
        Assert.All(offers.Skip(2), offer => Assert.InRange(offer.TimeEnd - Options.Clock.Now, 1, TimeSpan.FromDays(7).TotalMilliseconds));

        var reply = await Buy(game, Receipt(game, "starterbuilderpack"), offers[0].Uuid);
        Assert.Equal((Success, offers[0].Uuid, Builder), (reply.Status, reply.PurchasedSalesPackage.Uuid, reply.Rewards.UpdatedUserItems[0].ItemId));
        // No month is longer than 31 days, so this reaches a new one whatever day the clock
        // started on. With fresh money the refusal below can only come from the pack having been
        // bought before.
        Options.Clock.Move(TimeSpan.FromDays(31));
        offers = (await game.Start()).SalesPackages;
        Assert.Equal("HighRoller", offers[0].Name);
        Assert.Equal(FailAlreadyRedeemed, (await Buy(game, Receipt(game, "starterbuilderpack"))).Status);

        // One of the week goes with the week.
        Options.Clock.Move(TimeSpan.FromDays(30 * 30));
        // The offers of the week follow the lasting ones, so the last in the list is one of them.
        var week = (await game.Start()).SalesPackages[^1];
        Assert.Equal(Success, (await Buy(game, Receipt(game, week.SalesProductId), week.Uuid)).Status);
        Assert.DoesNotContain((await game.Start()).SalesPackages, offer => offer.Uuid == week.Uuid);
    }

    [Fact]
    public async Task At_each_time_of_day_another_offer_greets_the_player()
    {
        var (game, greeted) = (await Play(), new HashSet<string>());
        // Starts at 0, 8, 16 and 24 hours. The fourth falls on the same time of day as the first
        // and must still bring a name of its own, or the set would hold only three.
        for (var i = 0; i < 4; i++, Options.Clock.Move(TimeSpan.FromHours(8))) greeted.Add((await game.Start()).SalesPackages[0].Name);
        Assert.Equal(4, greeted.Count);
    }

    [Fact]
    public async Task A_gem_mine_works_for_a_month_and_the_dry_days_bring_nothing()
    {
        var game = await Play();
        var mine = (await Buy(game, Receipt(game, "gemminewithsale"))).UpdatedMoneyTree[0];
        // The mine is bought before it has a place in the town.
        Assert.Null(mine.Coordinates);
        Options.Clock.Move(TimeSpan.FromDays(29));
        // It was emptied two hours before it ran dry, which is worth five gems.
        await Server.Do(turn => 
        {
            var player = turn.PlayerOf(game.User.UserUuid);
            // Two hours are 7,200,000 ms. The mine is the building added last, hence ^1.
            player.Town.OwnerNormStructs[^1].LastRetrieved = mine.PurchaseTime + (long)TimeSpan.FromDays(30).TotalMilliseconds - 7_200_000;
            // Clears the money spent, so that the purchases below are not refused for lack of it.
            player.User.SalesValue = 0;
        });
        // 29.9 days after the purchase the mine still runs and cannot be bought again; the five
        // days further down bring it to 34.9, past its 30.
        Options.Clock.Move(TimeSpan.FromDays(0.9));
        Assert.Equal(FailAlreadyFulfilled, (await Buy(game, Receipt(game, "gemminewithsale"))).Status);
        Options.Clock.Move(TimeSpan.FromDays(5));
        var renewed = (await Buy(game, Receipt(game, "gemminewithsale"))).UpdatedMoneyTree[0];
        // The old building is renewed, not joined by a second one. Times are compared in whole
        // minutes because the clock runs on between the purchase and the check.
        Assert.Equal((mine.UserStructUuid, Options.Clock.Now / 60_000), (renewed.UserStructUuid, renewed.PurchaseTime / 60_000));
        // The two hours not yet collected carry over as 7200 seconds before the new start; the 4.9
        // dry days in between add nothing.
        Assert.Equal(7200, (renewed.PurchaseTime - renewed.LastRetrieved) / 1000);
    }

    [Fact]
    public void Everything_on_sale_has_its_price()
    {
        var (products, own) = (Content.Own.IapJson.Products.ToDictionary(product => product.ProductId), Content.Own);
        // Compares the ids in both directions: a package without a product fails, and so does a
        // product without a package. ToDictionary above throws if a product is listed twice.
        Assert.Equal(Content.Constants.InAppPurchasePackages.Select(package => package.IapPackageId).Order(), products.Keys.Order());
        Assert.All(own.SalesPackages, offer => Assert.Equal(offer.Price, products[offer.SalesProductId].Price));
    }

    /// <summary>
    /// With two dollar signs single braces are plain JSON and only double ones are filled in. A
    /// fresh order id by default keeps separate purchases from counting as repeats.
    /// </summary>
    static string Receipt(RawGame game, string product, string? order = null) =>
        $$"""{"orderId": "{{order ?? $"{Guid.NewGuid()}"}}", "userId": "{{game.User.UserUuid}}", "productId": "{{product}}", "purchaseState": 0}""";

    static Task<InAppPurchaseResponseProto> Buy(RawGame game, string receipt, string uuid = "") =>
        game.Ask<InAppPurchaseResponseProto>(CInAppPurchaseEvent, new InAppPurchaseRequestProto { Sender = game.Sender, Receipt = receipt, Uuid = uuid });
}
