/*
 * Drives the neighbours by moving a test clock and then calling for a beat, so no test has to wait
 * for real hours. After does both; tests that move only the clock check what a returning player is
 * told at the next start, or that something has expired. Results are read from messages that reach
 * the game, from a fresh start-up answer, or from the server's state through Look and Server.Do.
 * Tests that need a squad join one of two kinds, picked from the content by its rule for joining.
 */
using Brindlecove.Server;
using Com.Sorvik.Proto;
using static Com.Sorvik.Proto.EventProtocolRequest;
using static Com.Sorvik.Proto.GameActionType;
using static Com.Sorvik.Proto.ResponseStatus;

namespace Brindlecove.Tests.Server;

/// <summary>Neighbours act by themselves: at every beat around those who play, and meanwhile for those who were away.</summary>
public class NeighbourTests : SquadTest
{
    /// <summary>
    /// Chosen by the joining rule and not by a fixed id; First throws if the content has no such
    /// squad.
    /// </summary>
    static readonly string open = Content.Own.Rivals.Clans.First(clan => !clan.RequestToJoinRequired).ClanUuid;
    static readonly string byRequest = Content.Own.Rivals.Clans.First(clan => clan.RequestToJoinRequired).ClanUuid;

    /// <summary>
    /// The clock has to move before the beat, or the neighbours would act on the old time. However
    /// long the step, it is followed by a single beat.
    /// </summary>
    async Task After(TimeSpan time)
    {
        Options.Clock.Move(time);
        await Server.Beat();
    }

    /// <summary>A player of a squad of neighbours who builds something and asks for help.</summary>
    async Task<(RawGame Game, string Help)> Asking()
    {
        var game = await PlayWithHouse();
        await Join(game, open);
        // The building is added directly on the server so that its id is known; the call for help
        // below must name the same id.
        await Server.Do(turn => turn.PlayerOf(game.Id).Town.OwnerNormStructs.Add(new FullUserStructureProto { UserStructUuid = "vault", StructId = 209, PurchaseTime = turn.Now, Coordinates = new() }));
        var asked = await game.Ask<SolicitClanHelpResponseProto>(CSolicitClanHelpEvent,
            new SolicitClanHelpRequestProto { Sender = game.Sender, Notice = { new ClanHelpNoticeProto { HelpType = UpgradeStruct, UserDataUuid = "vault" } } });
        return (game, asked.HelpProto.Single().ClanHelpUuid);
    }

    /// <summary>
    /// Counts the helpers of the player's first call for help, as the server has them and not as
    /// the game was told.
    /// </summary>
    Task<int> Helpers(RawGame game) => Look(turn => Squad.Of(turn, turn.PlayerOf(game.Id))!.Data.ClanHelpings.First(help => help.Mup.UserUuid == game.Id).HelperUuids.Count);

    [Fact]
    public async Task Mates_help_a_player_one_after_the_other()
    {
        var (game, help) = await Asking();
        await After(TimeSpan.FromSeconds(20));
        // After 20 seconds nobody has helped yet, and after 20 + 15 = 35 seconds exactly one has.
        Assert.Equal(0, await Helpers(game));
        await After(TimeSpan.FromSeconds(15));
        Assert.Equal(1, await Helpers(game));
        // Messages about other calls are taken and thrown away until the player's own comes. If
        // nothing more arrives, Take throws, so the loop does not hang.
        while ((await game.Take<GiveClanHelpResponseProto>()).ClanHelps.Single().ClanHelpUuid != help) { } // they help one another, too
        await After(TimeSpan.FromMinutes(20));
        // With 20 more minutes the number of helpers has risen from one to five.
        Assert.Equal(5, await Helpers(game));
    }

    [Fact]
    public async Task What_happened_meanwhile_is_the_same_however_often_it_is_asked()
    {
        var (game, _) = await Asking();
        // The game leaves before the clock moves, and no beat is called for, so the 30 hours have
        // to be accounted for at the next start.
        await game.DisposeAsync();
        Options.Clock.Move(TimeSpan.FromHours(30));
        var first = await (await Connect(game.Device)).Start();
        Assert.Equal(5, first.ClanData.ClanHelpings.Single(help => help.Mup.UserUuid == game.Id).HelperUuids.Count);
        Assert.InRange(first.ClanData.ClanHelpings.Count(help => help.Mup.UserUuid != game.Id), 2, 5);
        // Times are in milliseconds. The lower bound of 32 hours allows calls from up to two hours
        // before the 30 that the player was away.
        Assert.All(first.ClanData.ClanHelpings, help => Assert.InRange(help.TimeRequested, first.ServerTimeMillis - 32 * 3_600_000L, first.ServerTimeMillis));
        Assert.NotEmpty(first.ClanData.ClanAvengings);
        Assert.NotEmpty(first.ClanData.ClanDonationSolicitations);
        Assert.NotEmpty(first.GlobalChats);
        // Pairs each post with the next one to check that they come oldest first; equal times are
        // allowed.
        Assert.All(first.GlobalChats.Zip(first.GlobalChats.Skip(1)), pair => Assert.True(pair.First.TimeOfChat <= pair.Second.TimeOfChat));
        // A brace in a post is taken as the sign of a placeholder that was not filled in.
        Assert.All(first.GlobalChats, post => Assert.DoesNotContain("{", post.Content));

        await Restart();
        var second = await (await Connect(game.Device)).Start();
        // The messages compare by value. What is made up for the time away must therefore not
        // depend on anything that a restart loses, nor on a fresh random choice at each start.
        Assert.Equal((first.ClanData, first.GlobalChats, first.ClanChats), (second.ClanData, second.GlobalChats, second.ClanChats));
    }

    [Fact]
    public async Task A_call_for_revenge_is_heard_while_the_player_is_away()
    {
        var game = await PlayWithHouse();
        await Join(game, open);
        var battle = await Lose(game);
        await game.Ask<BeginClanAvengingResponseProto>(CBeginClanAvengingEvent, new BeginClanAvengingRequestProto { Sender = game.Sender, RecentNBattles = { battle } });
        await game.DisposeAsync();
        Options.Clock.Move(TimeSpan.FromDays(3));
        var back = await (await Connect(game.Device)).Start();
        Assert.Contains(battle.Attacker.Name, back.Pcpp.Single().Content);
        // The post carries a time within an hour of the battle's end, not the time of the player's
        // return three days later.
        Assert.InRange(back.Pcpp[0].TimeOfPost, battle.BattleEndTime, battle.BattleEndTime + 3_600_000);
        // After three days the call is no longer listed, although its answer is still told.
        Assert.DoesNotContain(back.ClanData.ClanAvengings, call => call.Defender.UserUuid == game.Id);
    }

    /// <summary>
    /// Stages a battle in which a rival without a squad beats the player. It is settled directly on
    /// the server, and the clone gives the test a copy of its own to use after the turn.
    /// </summary>
    async Task<PvpHistoryProto> Lose(RawGame game)
    {
        var battle = new PvpHistoryProto();
        await Server.Do(turn =>
        {
            var (player, rival) = (turn.PlayerOf(game.Id), turn.PlayerOf(Content.Own.Rivals.Players.First(rival => rival.Clan == 0).UserUuid));
            battle = turn.Settle(rival, turn.Offer(player, rival), won: true, turn.Now, (0, 0)).Clone();
        });
        return battle;
    }

    [Fact]
    public async Task A_squad_by_request_answers_after_a_minute_and_greets()
    {
        var game = await PlayWithHouse();
        Assert.Equal(SuccessRequest, (await Join(game, byRequest)).Status);
        await After(TimeSpan.FromSeconds(50));
        // At 50 seconds the request is still open; the next step brings it to 50 + 11 = 61
        // seconds, when it must have been accepted.
        Assert.Equal(UserClanStatus.Requesting, (await game.Start()).UserClanInfo.Single().Status);
        await After(TimeSpan.FromSeconds(11));
        Assert.True((await game.Take<ApproveOrRejectRequestToJoinClanResponseProto>()).Accept);
        await After(TimeSpan.FromMinutes(1));
        // The greeting is found by the player's name in the squad's chat, a minute after the
        // acceptance.
        Assert.Contains((await game.Start()).ClanChats, post => post.Content.Contains(game.User.Name));
    }

    [Fact]
    public async Task The_free_neighbours_find_a_new_squad()
    {
        var game = await PlayWithHouse();
        var squad = await Found(game, "Knitters");
        await After(TimeSpan.FromHours(6));
        // The founder and five neighbours make six.
        Assert.Equal(6, await Look(turn => Squad.Find(turn, squad)!.Size));
        Assert.InRange((await game.Start()).ClanData.ClanHelpings.Count, 2, 5);
        // The rival booted here must be among those who joined, or the size below would stay at
        // six.
        var guest = Content.Own.Rivals.Players.First(rival => rival.Clan == 0).UserUuid;
        await game.Ask<BootPlayerFromClanResponseProto>(CBootPlayerFromClanEvent, new BootPlayerFromClanRequestProto { Sender = game.Sender, PlayerToBootUuid = guest });
        await After(TimeSpan.FromHours(6));
        // The same wait that filled the squad now leaves it at 6 - 1 = 5, so no substitute comes
        // either.
        Assert.Equal(5, await Look(turn => Squad.Find(turn, squad)!.Size)); // who was booted stays away
    }

    [Fact]
    public async Task Mates_lend_the_best_that_the_limit_allows()
    {
        var game = await PlayWithHouse();
        await Join(game, open);
        var wish = await game.Ask<SolicitTeamDonationResponseProto>(CSolicitTeamDonationEvent, new SolicitTeamDonationRequestProto { Sender = game.Sender, Msg = "Please" });
        await After(TimeSpan.FromMinutes(5));
        var lent = (await game.Take<FulfillTeamDonationSolicitationResponseProto>()).Solicitation;
        Assert.Equal((wish.Solicitation.DonationUuid, true), (lent.DonationUuid, lent.IsFulfilled));
        // Single also checks that one wish brings one loan, not one from each mate.
        Assert.InRange(lent.Donations.Single().CurrentLvl, 10, 50);
    }

    [Fact]
    public async Task Whoever_is_written_to_answers_a_few_times()
    {
        var (game, guide) = (await Play(), Content.Constants.AdminChatUserProto.UserUuid);
        // Each message is followed by its own minute and beat, so every one gets a chance to be
        // answered.
        for (var i = 0; i < 6; i++)
        {
            await game.Ask<PrivateChatPostResponseProto>(CPrivateChatPostEvent, new PrivateChatPostRequestProto { Sender = game.Sender, RecipientUuid = guide, Content = "Hello?" });
            await After(TimeSpan.FromMinutes(1));
        }
        var talk = await game.Ask<RetrievePrivateChatPostsResponseProto>(CRetrievePrivateChatPostEvent, new RetrievePrivateChatPostsRequestProto { Sender = game.Sender, OtherUserUuid = guide });
        var answers = talk.Posts.Where(post => post.Sender.UserUuid == guide).Select(post => post.Content).ToList();
        // Six messages bring only four answers, and the distinct count shows that none is
        // repeated.
        Assert.Equal((4, 4), (answers.Count, answers.Distinct().Count()));
        // Ask has already taken the replies to the player's own posts by their tags, so the first
        // one left is an answer that was sent to the game unasked.
        Assert.Equal(guide, (await game.Take<PrivateChatPostResponseProto>()).Sender.UserUuid);
    }

    [Fact]
    public async Task Mates_answer_a_call_for_revenge_and_tell_how_it_went()
    {
        var game = await PlayWithHouse();
        await Join(game, open);
        var battle = await Lose(game);
        // Called twice with the same battle: the first call is accepted, the second is refused
        // because the battle has been used.
        async Task<BeginClanAvengingResponseProto> Call() => await game.Ask<BeginClanAvengingResponseProto>(CBeginClanAvengingEvent, new BeginClanAvengingRequestProto { Sender = game.Sender, RecentNBattles = { battle } });
        var called = await Call();
        Assert.Equal((Success, battle.Attacker.Name), (called.Status, called.ClanAvengings.Single().Attacker.Name));
        Assert.Equal(FailAlreadyBeenUsed, (await Call()).Status);
        Assert.True((await game.Start()).RecentNBattles[0].ClanAvenged);
        await After(TimeSpan.FromHours(1));
        Assert.Contains(battle.Attacker.Name, (await game.Take<PrivateChatPostResponseProto>()).Post.Content);

        await After(TimeSpan.FromDays(1));
        // The server ends the call by itself within the following day and tells the game its id.
        Assert.Contains(called.ClanAvengings[0].ClanAvengeUuid, (await game.Take<EndClanAvengingResponseProto>()).ClanAvengeUuids);
        // The call has already ended here, yet the game's own report of it must still succeed.
        var ended = await game.Ask<EndClanAvengingResponseProto>(CEndClanAvengingEvent, new EndClanAvengingRequestProto { Sender = game.Sender, ClanAvengeUuids = { called.ClanAvengings[0].ClanAvengeUuid } });
        Assert.Equal((Success, 1), (ended.Status, ended.ClanAvengeUuids.Count));
    }

    [Fact]
    public async Task A_gift_is_paid_once_and_in_time()
    {
        var ((giver, mates, _), lone) = (await Together(1), await Play());
        await Server.Do(turn =>
        {
            // What goes to squad mates is only shown to whoever has some that play.
            int Shown(string id) => Offers.Shown(turn, turn.PlayerOf(id), new(Content.Own.SalesPackages.Single(offer => offer.Name == "Lunch Money"))).Sdip.Count;
            // The giver has a mate who plays and sees four entries; the lone player sees one
            // fewer.
            Assert.Equal((4, 3), (Shown(giver.Id), Shown(lone.Id)));
            for (var i = 0; i < 2; i++) new Rewards(turn, turn.PlayerOf(giver.Id)).Grant(new RewardProto { Typ = RewardProto.Types.RewardType.Gift, StaticDataId = 1 });
            // Replaces whatever the gifts held with three of one item, so that the quantity can be
            // checked exactly.
            foreach (var gift in turn.PlayerOf(mates[0].Id).Presents.UserGifts) gift.Reward = new() { Typ = RewardProto.Types.RewardType.Item, StaticDataId = 6, Amt = 3 };
        });
        var (first, second) = ((await mates[0].Take<ReceivedGiftResponseProto>()).UserGifts.Single(), (await mates[0].Take<ReceivedGiftResponseProto>()).UserGifts.Single());
        Assert.Equal(giver.User.Name, first.GifterUser.Name);
        async Task<CollectGiftResponseProto> Collect(UserGiftProto gift) => await mates[0].Ask<CollectGiftResponseProto>(CCollectGiftEvent, new CollectGiftRequestProto { Sender = mates[0].SenderWithCaps, UgUuids = { gift.UgUuid } });
        // Collecting the same gift again must give the same answer, as if the first one had been
        // lost on the way.
        Assert.Equal(await Collect(first), await Collect(first));
        // This is the third time the gift is collected, and the quantity is still 3, not 9.
        Assert.Equal(3, (await Collect(first)).Reward.UpdatedUserItems.Single().Quantity);
        var told = await mates[0].Start();
        Assert.Empty((await giver.Start()).UserGifts);
        // Reports every gift as expired, but only the collected one may go.
        await mates[0].Ask<DeleteGiftResponseProto>(CDeleteGiftEvent, new DeleteGiftRequestProto { Sender = mates[0].Sender, ExpiredGifts = { told.UserGifts } });
        Assert.Equal([second.UgUuid], (await mates[0].Start()).UserGifts.Select(gift => gift.UgUuid)); // it can still be collected
        Options.Clock.Move(TimeSpan.FromHours(73));
        // The second gift could be collected until now; 73 hours later it is refused.
        Assert.Equal(FailExpired, (await Collect(second)).Status);

        // In a day each mate can give one, but not one after the other who is made up for it.
        await Server.Do(turn =>
        {
            for (var i = 0; i < 40; i++) Presents.Send(turn, turn.PlayerOf(giver.Id), 1);
            // Of 40 gifts sent in one turn 30 arrive. Comparing with the turn's time leaves out
            // the older gifts.
            Assert.Equal(30, turn.PlayerOf(mates[0].Id).Presents.UserGifts.Count(gift => gift.TimeReceived == turn.Now));
        });
    }
}
