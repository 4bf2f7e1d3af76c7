/*
 * Checks how the wallet and a scripted peer keep in step: exchanges for gems, collections,
 * overflow and levels. The constructor fills the startup reply before StartInTown uses it, and the
 * tests expect 500 cash and 10 gems at the start. Handlers set with peer.On decide the answers,
 * Told pushes new amounts unasked, and Asked lists what the client has sent. Settle has to run
 * before a check that depends on answers.
 */
using Brindlecove.App;
using Brindlecove.Tests.Connection;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove.Tests;

/// <summary>The wallet and the server.</summary>
public class WalletTests : PeerTest
{
    static TQResourceManager Wallet => TQResourceManager.instance!;

    public WalletTests()
    {
        (reply.Sender.Gems, reply.Sender.Level, reply.Sender.Experience) = (10, 1, 90);
        (reply.StartupConstants.GemsPerResource, reply.StartupConstants.MaxLevelForUser) = (0.025f, 5);
        // The player starts with 90 experience, 10 short of the second level.
        reply.StaticDataStuffProto.Slip.Add([new StaticUserLevelInfoProto { Level = 1 }, new StaticUserLevelInfoProto { Level = 2, RequiredExperience = 100 }]);
        StartInTown();
        Hold(1000);
        // Settle sends this request and would wait in vain without an answer to it.
        peer.On<DevRequestProto>(_ => new DevResponseProto { Status = ResponseStatus.Success });
    }

    static void Hold(int most) => TQResourceManager.maxes[ResourceType.Cash] = TQResourceManager.maxes[ResourceType.Oil] = most;

    static (int Cash, int Gems) Held => (TQResourceManager.resources[ResourceType.Cash], TQResourceManager.resources[ResourceType.Gems]);

    /// <summary>Everything asked so far is answered, and the answers are heard.</summary>
    static void Settle()
    {
        var heard = false;
        // Sent behind everything else, so hearing its answer means that the earlier ones are in;
        // the two frames let the client act on them.
        UWSNetworkManager.Instance.SendRequest(new DevRequestProto(), EventProtocolRequest.CDevEvent, _ => heard = true);
        Robot.Wait(() => heard, "the answers");
        Robot.Frames(2);
    }

    void Told(int cash)
    {
        // The handler is subscribed before the push, so that it cannot be missed, and taken off
        // again so that calls do not pile up.
        var isHeard = false;
        Action<FullUserProto> hear = _ => isHeard = true;
        TQUpdateUserClientManager.Instance.Subscribe(hear);
        peer.Push(101, new UpdateClientUserResponseProto { Sender = new() { UserUuid = "mayor", Cash = cash, Gems = 10 } });
        Robot.Wait(() => isHeard, "the new amounts");
        TQUpdateUserClientManager.Instance.Unscribe(hear);
    }

    /// <summary>
    /// A new array at each call, holding the requests of this type that have arrived by then, in
    /// order.
    /// </summary>
    T[] Asked<T>() => [.. peer.Requests.OfType<T>()];

    /// <summary>
    /// 200 cash cost 200 * 0.025 = 5 gems. After 100 are spent, success leaves 600 and 5; failure
    /// takes back just the 200 and the 5 gems, which leaves 400 and 10.
    /// </summary>
    [Theory]
    [InlineData(ResponseStatus.Success, 600, 5)]
    [InlineData(ResponseStatus.FailOther, 400, 10)]
    public void An_exchange_stands_or_is_taken_back(ResponseStatus status, int cash, int gems)
    {
        peer.On<ExchangeGemsForResourcesRequestProto>(_ => new ExchangeGemsForResourcesResponseProto { Status = status });
        Assert.Equal(5, Wallet.SpendGemsForOtherResource(ResourceType.Cash, 200));
        Assert.Equal((700, 5), Held);
        // What the player does before the answer is no part of the exchange.
        Wallet.Spend(ResourceType.Cash, 100);
        Settle();
        Assert.Equal((cash, gems), Held);
        // The pattern matches a single request only; none or two would give the default and fail.
        Assert.Equal((200, 5), Asked<ExchangeGemsForResourcesRequestProto>() is [var sent] ? (sent.NumResources, sent.NumGems) : default);
    }

    [Theory]
    [InlineData(ResponseStatus.Success, 1)]
    [InlineData(ResponseStatus.FailOther, 0)]
    public void What_waits_for_an_exchange_follows_its_amounts_or_never(ResponseStatus status, int followed)
    {
        Peer.Request? asked = null;
        // The request is kept unanswered, so the test can push amounts before the answer and after
        // it.
        peer.On<ExchangeGemsForResourcesRequestProto>((request, _) => asked = request);
        List<int> seen = [];
        Wallet.SpendGemsForOtherResource(ResourceType.Cash, 200, () => seen.Add(Held.Cash));
        // What the server tells before it knows of the exchange is too early.
        Told(cash: 500);
        Assert.Empty(seen);
        Robot.Wait(() => asked is not null, "the exchange");
        asked!.Answer(new ExchangeGemsForResourcesResponseProto { Status = status });
        // The first amounts after a successful answer run the callback, with 700 already in the
        // wallet. The second push must not run it again, and after a failure it does not run at
        // all.
        Told(cash: 700);
        Told(cash: 800);
        Assert.Equal(Enumerable.Repeat(700, followed), seen);
    }

    [Fact]
    public void Too_few_gems_lead_to_the_shop()
    {
        // 1000 oil would cost 25 gems and there are 10, so the result is -1 and nothing is sent.
        Assert.Equal(-1, Wallet.SpendGemsForOtherResource(ResourceType.Oil, 1000));
        Robot.Wait("You don't have enough gems. Want more?");
        Robot.Tap("Enter Shop");
        Robot.WaitUntilGone("Not Enough Gems");
        Assert.Empty(Asked<ExchangeGemsForResourcesRequestProto>());
    }

    [Fact]
    public void Collections_within_a_second_go_together()
    {
        peer.On<RetrieveCurrencyFromNormStructureRequestProto>(_ => new RetrieveCurrencyFromNormStructureResponseProto { Status = ResponseStatus.Success });
        Wallet.CollectFromBuilding(ResourceType.Cash, 470, "a", 100);
        // Two waits of 0.6 seconds pass the second since the first collection, yet nothing is
        // sent: the second collection starts the wait anew.
        Robot.Run(0.6f);
        Wallet.CollectFromBuilding(ResourceType.Cash, 60, "b", 100);
        Robot.Run(0.6f);
        Assert.Empty(Asked<RetrieveCurrencyFromNormStructureRequestProto>());
        Robot.Wait(() => Asked<RetrieveCurrencyFromNormStructureRequestProto>().Length == 1, "the collections");
        var collected = Asked<RetrieveCurrencyFromNormStructureRequestProto>()[0].StructRetrievals;
        Assert.Equal([("a", 470), ("b", 60)], collected.Select(part => (part.UserStructUuid, part.AmountCollected)));
        // 30 did not fit: the building keeps what it makes in 18 minutes.
        Assert.InRange(collected[0].TimeOfRetrieval - collected[1].TimeOfRetrieval, 1_080_000 - 5_000, 1_080_000);
    }

    [Fact]
    public void Who_has_more_than_there_is_room_for_keeps_it()
    {
        var most = TQResourceManager.maxes[ResourceType.Cash];
        // Collecting over the limit adds nothing, but must not cut the amount down to the limit
        // either.
        TQResourceManager.resources[ResourceType.Cash] = most + 500;
        Wallet.Collect(ResourceType.Cash, 30);
        Assert.Equal(most + 500, Held.Cash);
    }

    [Fact]
    public void What_was_just_collected_stays_although_the_server_does_not_know_of_it()
    {
        Wallet.CollectFromBuilding(ResourceType.Cash, 60, "a", 100);
        Told(cash: 300);
        // The 300 told do not include the 60 that are still unsent, so the wallet adds them on
        // top.
        Assert.Equal(360, Held.Cash);
    }

    [Fact]
    public void Nothing_collected_is_lost_by_leaving()
    {
        Wallet.CollectFromBuilding(ResourceType.Cash, 1, "a", 100);
        Wallet.RunCollectResources();
        // The first collection is already sent and this one still waits when the game is paused.
        // It must go out before the logout, in a request of its own.
        Wallet.CollectFromBuilding(ResourceType.Cash, 2, "a", 100);
        Game.Pause(true);
        Robot.Wait(() => Asked<LogoutRequestProto>().Length == 1, "the logout");
        Assert.Equal([1, 2], Asked<RetrieveCurrencyFromNormStructureRequestProto>().Select(sent => sent.StructRetrievals.Single().AmountCollected));
    }

    /// <summary>
    /// Of 1200 told with room for 1000, the 200 that are too much are reported as spent, once
    /// although the same amount is told twice. With a room of 0, not known yet, nothing may be
    /// reported.
    /// </summary>
    [Theory]
    [InlineData(1000, 200)]
    [InlineData(0, 0)]
    public void The_server_hears_of_what_the_storages_cannot_hold(int most, int told)
    {
        Hold(most);
        Told(cash: 1200);
        // Sent before the server knew: what is too much must not go twice.
        Told(cash: 1200);
        Settle();
        Assert.Equal(told, Asked<UpdateUserCurrencyRequestProto>().Sum(sent => sent.CashSpent));
    }

    [Fact]
    public void Experience_brings_the_next_level_once_the_server_agrees()
    {
        // The handler reads this variable at each request, so changing it later changes the next
        // answer.
        var status = ResponseStatus.FailOther;
        peer.On<LevelUpRequestProto>(_ => new LevelUpResponseProto { Status = status });
        // 99 is not enough, and 100 asks for the level. The next point comes before the answer and
        // must not ask again, so one request is expected.
        Wallet.GainExp(9);
        Wallet.GainExp(1);
        Wallet.GainExp(1);
        Settle();
        Assert.Equal((1, 1), (Wallet.level, Asked<LevelUpRequestProto>().Length));
        status = ResponseStatus.Success;
        // After a refusal it takes further experience to ask again.
        Wallet.GainExp(1);
        Robot.Wait(() => Wallet.level == 2, "the second level");
    }
}
