/*
 * Hands out what a receipt pays for and writes the order down, so that the same order is granted
 * only once. Buy checks owner, product and the month's play money, stores the order, and then
 * grants an offer's rewards, gems or a gem mine. Reply builds its answer from the stored order
 * alone, which lets a repeated request get one without a second grant.
 */
using Com.Sorvik.Proto;

namespace Brindlecove.Server;

/// <summary>What was paid for in the store is handed out here, once for each order.</summary>
static class Sales
{
    public static InAppPurchaseResponseProto Buy(Turn turn, InAppPurchaseRequestProto request)
    {
        var (player, receipt) = (turn.Player, Receipt.Read(request.Receipt));
        Refusal.If(receipt.Player != player.Id, ResponseStatus.FailNotAuthorized);
        var orders = player.Get<Purchases>().Orders;
        // Told again, since the first answer got lost. The player has it by now.
        if (orders.FirstOrDefault(order => order.Id == receipt.Order) is { } done) return Reply(turn, done);

        var product = turn.Content.Own.IapJson.Products.FirstOrDefault(product => product.ProductId == receipt.Product) ?? throw new Refusal(ResponseStatus.FailDoesntExist);
        var offer = OfferOf(turn, receipt.Product);
        var isOneTime = offer is not null && Offers.IsOneTime(offer);
        // This goes by product and not by order, so a new receipt for an offer that can be had
        // once is refused too.
        Refusal.If(isOneTime && orders.Any(order => order.Product == receipt.Product), ResponseStatus.FailAlreadyRedeemed);
        // A price equal to what is left still passes.
        Refusal.If(PlayMoney.Left(turn.Content.Own.IapJson.PlayMoneyPerMonth, player.User, 0, turn.Now + Timers.Grace) < product.Price, ResponseStatus.FailInsufficientFunds);

        // The uuid under which the offer was shown is kept, so that a repeated answer can carry it
        // again.
        var order = new Purchases.Types.Order { Id = receipt.Order, Product = receipt.Product, Offer = offer is null ? "" : request.Uuid, Price = product.Price };
        orders.Add(order);
        player.User.SalesValue += product.Price;
        player.User.SalesLastPurchaseTime = turn.Now;
        if (isOneTime) player.User.NumBeginnerSalesPurchased++;
        turn.Tell(player);

        var reply = Reply(turn, order);
        // An offer goes before gems, and a product that is neither must be a gem mine. If Mine
        // refuses, the order stored above is undone with the rest.
        if (offer is not null) reply.Rewards = new Rewards(turn).Grant([.. offer.Sip.Select(item => item.Reward)]).Granted;
        else if (reply.DiamondsGained > 0) player.Earn(ResourceType.Gems, reply.DiamondsGained);
        else reply.UpdatedMoneyTree.Add(Mine(turn, receipt.Product));
        return reply;
    }

    // What the player is shown.
    static InAppPurchaseResponseProto Reply(Turn turn, Purchases.Types.Order order)
    {
        var reply = new InAppPurchaseResponseProto { Status = ResponseStatus.Success, PackageName = order.Product, PackagePrice = order.Price };
        if (OfferOf(turn, order.Product) is { } offer) reply.PurchasedSalesPackage = Offers.Shown(turn, turn.Player, new(offer) { Uuid = order.Offer });
        else reply.DiamondsGained = turn.Content.Constants.InAppPurchasePackages.FirstOrDefault(package => package.IapPackageId == order.Product)?.CurrencyAmount ?? 0;
        return reply;
    }

    static SalesPackageProto? OfferOf(Turn turn, string product) => turn.Content.Own.SalesPackages.FirstOrDefault(offer => offer.SalesProductId == product);

    /// <summary>A new gem mine, which finds its place in town by itself, or the dry one that works again.</summary>
    static FullUserStructureProto Mine(Turn turn, string product)
    {
        var (player, records) = (turn.Player, turn.Records);
        var level = turn.Content.Buildings.FirstOrDefault(level => level.Kind is MoneyTreeProto mine && mine.IapProductId == product) ?? throw new Refusal(ResponseStatus.FailDoesntExist);
        if (player.Town.OwnerNormStructs.FirstOrDefault(building => building.StructId == level.Id) is not { } mine)
        {
            mine = new() { UserStructUuid = $"{Guid.NewGuid()}", UserUuid = player.Id, StructId = level.Id, IsComplete = true, PurchaseTime = turn.Now, LastRetrieved = turn.Now };
            player.Town.OwnerNormStructs.Add(mine);
            return mine;
        }
        // Say it was last emptied on day 2, ran dry on day 5 and is bought again on day 9.
        // LastRetrieved becomes day 6, so the three unclaimed days are still there. The end is
        // read before either time is changed.
        var end = Production.End(records, mine);
        Refusal.If(end > turn.Now + Timers.Grace, ResponseStatus.FailAlreadyFulfilled);
        // What stands in it stays. The dry days have brought nothing.
        mine.LastRetrieved = turn.Now - Math.Max(0, end - mine.LastRetrieved);
        mine.PurchaseTime = turn.Now;
        return mine;
    }
}
