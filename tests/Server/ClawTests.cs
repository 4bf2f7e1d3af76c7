/*
 * Plays the claw machines through the purchase and trade requests and checks price, prizes and
 * what the player owns afterwards. Change prepares or inspects the player inside a server turn,
 * Grab and Trade send the requests, and Tokens reads the balance back. Ids and prices belong to
 * the game data, so a change there can call for new numbers here.
 */
using Com.Sorvik.Proto;
using Google.Protobuf;
using static Com.Sorvik.Proto.EventProtocolRequest;
using static Com.Sorvik.Proto.ResponseStatus;
using RewardType = Com.Sorvik.Proto.RewardProto.Types.RewardType;

namespace Brindlecove.Tests.Server;

/// <summary>What a go at the claw machines costs, and what comes out.</summary>
public class ClawTests : ServerTest
{
    /// <summary>
    /// Ids, not amounts: the first two name machines, the others items.
    /// </summary>
    const int Basic = 1, Ultimate = 2, BasicTicket = 21, HighRollerMode = 50_000;

    [Fact]
    public async Task A_go_is_free_once_a_day_and_then_costs_what_the_data_say()
    {
        var game = await Play();
        await Change(game, player => (player.User.LastFreeBoosterPackTime, player.User.GachaCredits) = (0, 30));

        // Free and bulk together are refused without using up the free go, which the next line
        // still gets.
        Assert.Equal(FailOther, (await Grab(game, Basic, free: true, bulk: true)).Status);
        Assert.Equal(Success, (await Grab(game, Ultimate, free: true)).Status);
        // The free go is shared by the machines: taken at one, it is gone at the other.
        Assert.Equal(FailOther, (await Grab(game, Basic, free: true)).Status);
        Assert.Equal(30, await Tokens(game));

        Assert.Equal(Success, (await Grab(game, Ultimate)).Status);
        // One go at this machine costs 25, so 30 leaves 5, which is too little for the next.
        Assert.Equal(5, await Tokens(game));
        Assert.Equal(FailInsufficientGachaCredits, (await Grab(game, Ultimate)).Status);
        Assert.Equal(FailDoesntExist, (await Grab(game, 99)).Status);

        Options.Clock.Move(TimeSpan.FromHours(24.01));
        Assert.Equal(Success, (await Grab(game, Basic, free: true)).Status);
    }

    [Fact]
    public async Task The_first_go_at_the_basic_machine_always_brings_a_whole_Zindle()
    {
        // Prizes are drawn by chance, so one player could pass by luck; twelve new ones make that
        // unlikely.
        for (var players = 0; players < 12; players++)
        {
            var game = await Play();
            await Change(game, player => player.User.LastFreeBoosterPackTime = 0);
            Assert.True(Assert.Single((await Grab(game, Basic, free: true)).Reward.UpdatedOrNewMonsters).IsComplete);
            // Used for reading here: the first go must leave its mark on the player.
            await Change(game, player => Assert.True(player.User.IsBoughtRiggedBoosterPack));
        }
    }

    [Fact]
    public async Task Many_at_once_need_high_roller_mode_and_all_of_them_are_kept()
    {
        var game = await Play();
        // Enough for ten goes at 25, with 10 left over; the bulk purchase brings eleven prizes for
        // that price.
        await Change(game, player => player.User.GachaCredits = 260);
        Assert.Equal(FailNotAuthorized, (await Grab(game, Ultimate, bulk: true)).Status);
        await Change(game, player =>
        {
            // No quantity is set; owning the entry is enough.
            player.Items.UserItems.Add(new UserItemProto { ItemId = HighRollerMode });
            // With an empty roster, whatever is in it afterwards came from the machine and can be
            // compared with the reply as a whole.
            player.Roster.UsersMonsters.Clear();
        });

        var reply = await Grab(game, Ultimate, bulk: true);
        Assert.Equal((Success, 11, 10), (reply.Status, reply.Prize.Count, await Tokens(game)));
        Assert.Equal(RewardType.Monster, reply.Prize[0].Reward.Typ);
        await Change(game, player => Assert.Equal(player.Roster.UsersMonsters, reply.Reward.UpdatedOrNewMonsters));
    }

    [Fact]
    public async Task A_ticket_pays_for_one()
    {
        var game = await Play();
        await Change(game, player =>
        {
            player.Items.UserItems.Clear();
            player.Items.UserItems.Add(new UserItemProto { ItemId = BasicTicket, Quantity = 1 });
            player.Items.UserItems.Add(new UserItemProto { ItemId = HighRollerMode, Quantity = 1 });
        });
        // The item is owned but is no ticket, so it is refused just like the spent ticket further
        // down.
        Assert.Equal(FailDoesntExist, (await Trade(HighRollerMode)).Status);
        var reply = await Trade(BasicTicket);
        Assert.Equal((Success, Basic), (reply.Status, reply.Prize.BoosterPackId));
        Assert.Equal(FailDoesntExist, (await Trade(BasicTicket)).Status);

        Task<TradeItemForBoosterResponseProto> Trade(int item) => game.Ask<TradeItemForBoosterResponseProto>(CTradeItemForBoosterEvent, new TradeItemForBoosterRequestProto { Sender = game.Sender, ItemId = item });
    }

    /// <summary>
    /// The request claims a change of 1000 tokens each time; the balances checked above show that
    /// the server goes by its own price.
    /// </summary>
    Task<PurchaseBoosterPackResponseProto> Grab(RawGame game, int machine, bool free = false, bool bulk = false) => game.Ask<PurchaseBoosterPackResponseProto>(CPurchaseBoosterPackEvent,
        new PurchaseBoosterPackRequestProto { Sender = game.Sender, BoosterPackId = machine, DailyFreeBoosterPack = free, BuyingInBulk = bulk, GachaCreditsChange = 1000 });

    /// <summary>
    /// The value is carried out of the turn in a local, which is set by the time the awaited Change
    /// is done.
    /// </summary>
    async Task<int> Tokens(RawGame game)
    {
        var tokens = 0;
        await Change(game, player => tokens = player.User.GachaCredits);
        return tokens;
    }

    Task Change(RawGame game, Action<Brindlecove.Server.Player> change) => Server.Do(turn => change(turn.PlayerOf(game.User.UserUuid)));
}
