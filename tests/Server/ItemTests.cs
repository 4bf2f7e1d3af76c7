/*
 * Sends item claims over a real connection and checks which ones the server refuses and what an
 * accepted one costs. The refused claims all run against one prepared player, and a text summary
 * of the belongings, taken before and after, shows that none of them changed anything. Only then
 * does a valid claim go through, so it starts from the same stock. The expected statuses depend on
 * the gems, items and hall that the test sets up, so changing those can change the result of a
 * row.
 */
using Com.Sorvik.Proto;
using Google.Protobuf;
using static Com.Sorvik.Proto.EventProtocolRequest;
using static Com.Sorvik.Proto.ResponseStatus;

namespace Brindlecove.Tests.Server;

/// <summary>What a game may claim about its items, and what it gets for it.</summary>
public class ItemTests : ServerTest
{
    /// <summary>
    /// Only Nap and PocketMoney are put into the stock; the others stand for items the player does
    /// not own.
    /// </summary>
    const int Nap = 1, Lunch = 3, Soup = 12, Basket = 30, PocketMoney = 41;

    /// <summary>
    /// The default target is the id that the test gives to its unfinished building; any other id
    /// names a target that does not exist.
    /// </summary>
    static UserItemUsageProto Use(int item, string on = "hall") => new() { ItemId = item, ActionType = GameActionType.UpgradeStruct, UserDataUuid = on };

    /// <summary>The player has two naps and one token, 20 gems, and a hall that is being built.</summary>
    static readonly (EventProtocolRequest Code, IMessage Request, ResponseStatus Status)[] claims =
    [
        (CTradeItemForSpeedUpsEvent, new TradeItemForSpeedUpsRequestProto(), FailOther),
        (CTradeItemForSpeedUpsEvent, new TradeItemForSpeedUpsRequestProto { ItemsUsed = { Use(PocketMoney) } }, FailOther),
        (CTradeItemForSpeedUpsEvent, new TradeItemForSpeedUpsRequestProto { ItemsUsed = { Use(Soup) } }, FailOther),
        (CTradeItemForSpeedUpsEvent, new TradeItemForSpeedUpsRequestProto { ItemsUsed = { Use(Nap, on: "nothing") } }, FailDoesntExist),
        (CTradeItemForSpeedUpsEvent, new TradeItemForSpeedUpsRequestProto { ItemsUsed = { Use(Lunch) }, GemsSpent = 8 }, FailInsufficientGems),
        (CTradeItemForSpeedUpsEvent, new TradeItemForSpeedUpsRequestProto { ItemsUsed = { Use(Nap) }, GemsSpent = -50 }, FailInsufficientGems),
        (CTradeItemForSpeedUpsEvent, new TradeItemForSpeedUpsRequestProto { ItemsUsed = { Use(Lunch), Use(Lunch), Use(Lunch) }, GemsSpent = 27 }, FailInsufficientGems),
        (CTradeItemForResourcesEvent, new TradeItemForResourcesRequestProto { ItemIdsUsed = { Nap } }, FailOther),
        (CTradeItemForResourcesEvent, new TradeItemForResourcesRequestProto { ItemIdsUsed = { PocketMoney, PocketMoney } }, FailInsufficientGems),
        (CTradeItemForResourcesEvent, new TradeItemForResourcesRequestProto { ItemIdsUsed = { Basket }, GemsSpent = 20 }, FailOther),
        (CRedeemSecretGiftEvent, new RedeemSecretGiftRequestProto { UisgUuid = { "first" } }, FailNotComplete),
        (CRedeemSecretGiftEvent, new RedeemSecretGiftRequestProto { UisgUuid = { "second" } }, FailDoesntExist),
    ];

    [Fact]
    public async Task Nobody_gets_more_than_they_have_or_pay_for()
    {
        var game = await Play();
        await Server.Do(turn =>
        {
            var player = turn.PlayerOf(game.User.UserUuid);
            player.User.Gems = 20;
            // Clearing first leaves one entry for each item id, which ToDictionary in Belongings
            // needs because it throws on a duplicate key.
            player.Items.UserItems.Clear();
            player.Items.UserItems.Add(new UserItemProto { ItemId = Nap, Quantity = 2 });
            player.Items.UserItems.Add(new UserItemProto { ItemId = PocketMoney, Quantity = 1 });
            (player.Items.Gifts[0].UisgUuid, player.Items.Gifts[1].UisgUuid) = ("first", "second");
            // The building is turned into an unfinished one bought just now, so a speed-up has
            // something to act on.
            var hall = player.Town.OwnerNormStructs.First(building => building.StructId == 500);
            (hall.UserStructUuid, hall.StructId, hall.IsComplete, hall.PurchaseTime) = ("hall", 504, false, turn.Now);
        });
        var before = await Belongings();
        // The request stands on both sides of the comparison so that a failure prints which claim
        // it was.
        foreach (var (code, request, status) in claims) Assert.Equal((request, status), (request, await game.StatusOf(code, request)));
        Assert.Equal(before, await Belongings());

        // Two naps in hand, the third one is bought.
        Assert.Equal(Success, await game.StatusOf(CTradeItemForSpeedUpsEvent, new TradeItemForSpeedUpsRequestProto { ItemsUsed = { Use(Nap), Use(Nap), Use(Nap) }, GemsSpent = 1 }));
        // The two naps in stock are used up and the third costs a gem, so 20 - 1 = 19, and all
        // three count as in use. The entry with quantity 0 has to stay in the list, since looking
        // up a missing key would throw.
        Assert.Equal("19 gems, 1000 cash, 0 naps, 1 tokens, 3 in use", await Belongings());

        // Reads the server's own state in a turn, so a refusal that had still taken something
        // would show.
        async Task<string> Belongings()
        {
            var told = "";
            await Server.Do(turn =>
            {
                var player = turn.PlayerOf(game.User.UserUuid);
                var items = player.Items.UserItems.ToDictionary(item => item.ItemId, item => item.Quantity);
                told = $"{player.User.Gems} gems, {player.User.Cash} cash, {items[Nap]} naps, {items[PocketMoney]} tokens, {player.Items.ItemsInUse.Count} in use";
            });
            return told;
        }
    }
}
