/*
 * These tests play the squad rules of a running server from the outside: each player is a RawGame
 * that sends a request and gets a typed reply. SquadTest holds the shared steps, which give a
 * player money and the house, found a squad and let others join; SquadTests builds its cases on
 * them. A case usually checks the status of the reply, then takes the messages that reached the
 * other players, then asks the server again with Show or Start. State that no request could bring
 * about is set inside Server.Do, through Change, and read back through Look.
 */
using Brindlecove.Server;
using Com.Sorvik.Proto;
using Google.Protobuf;
using static Com.Sorvik.Proto.EventProtocolRequest;
using static Com.Sorvik.Proto.ResponseStatus;
using static Com.Sorvik.Proto.RetrieveClanInfoRequestProto.Types;
using static Com.Sorvik.Proto.UserClanStatus;

namespace Brindlecove.Tests.Server;

/// <summary>Several games in squads on one server.</summary>
public abstract class SquadTest : ServerTest
{
    /// <summary>
    /// A player without this structure is refused with FailNotEnabled when joining, as the last
    /// check of Squads_are_found_by_name_and_by_strength shows.
    /// </summary>
    const int SquadHouse = 1100;

    /// <summary>
    /// The default cash is exactly what founding a squad costs, so a founder ends with 0 and can't
    /// found a second one unless given more.
    /// </summary>
    private protected async Task<RawGame> PlayWithHouse(int cash = 2000)
    {
        var game = await Play();
        await Change(game, player =>
        {
            player.User.Cash = cash;
            // The id is built from the player's own id, so houses of different players never share
            // one.
            player.Town.OwnerNormStructs.Add(new FullUserStructureProto { UserStructUuid = $"{game.Id}-house", StructId = SquadHouse, Coordinates = new() });
        });
        // Changing the player makes the server send an update. It is taken here so that the next
        // Take of this type in a test gets the update that the test itself caused.
        await game.Take<UpdateClientUserResponseProto>();
        return game;
    }

    /// <summary>
    /// Asserts success itself, so a test that only needs a squad fails here, at the cause, and not
    /// later with an empty id. The founder must have the house and the cash.
    /// </summary>
    private protected async Task<string> Found(RawGame game, string name, bool byRequest = false)
    {
        var reply = await game.Ask<CreateClanResponseProto>(CCreateClanEvent, Founding(game, name, byRequest));
        Assert.Equal(Success, reply.Status);
        return reply.ClanInfo.ClanUuid;
    }

    /// <summary>
    /// The tag is cut from the name, at most five characters: "Knitters" gives "Knitt", while
    /// "Kind" stays whole. The length is checked first because the range would throw on a shorter
    /// name. Two names with the same first five characters would also share a tag, and a taken tag
    /// is refused.
    /// </summary>
    private protected static CreateClanRequestProto Founding(RawGame game, string name, bool byRequest = false) => new()
    {
        Sender = game.Sender, Name = name, Tag = name.Length > 5 ? name[..5] : name, Description = "We knit.", ClanIconId = 4, RequestToJoinClanRequired = byRequest,
    };

    /// <summary>
    /// Returns the whole reply and asserts nothing, since depending on the squad the right answer
    /// is SuccessJoin, SuccessRequest or a refusal.
    /// </summary>
    private protected static Task<RequestJoinClanResponseProto> Join(RawGame game, string squad) =>
        game.Ask<RequestJoinClanResponseProto>(CRequestJoinClanEvent, new RequestJoinClanRequestProto { Sender = game.Sender, ClanUuid = squad });

    /// <summary>A squad of a leader and some members.</summary>
    private protected async Task<(RawGame Leader, RawGame[] Members, string Squad)> Together(int members)
    {
        var leader = await PlayWithHouse();
        var squad = await Found(leader, "Knitters");
        var others = new RawGame[members];
        // Members join one after another, so their order in the array is also their order of
        // joining. The squad is open to all, hence SuccessJoin and not SuccessRequest.
        for (var i = 0; i < members; i++)
        {
            others[i] = await PlayWithHouse();
            Assert.Equal(SuccessJoin, (await Join(others[i], squad)).Status);
        }
        return (leader, others, squad);
    }

    /// <summary>
    /// The player is looked up within the turn, so the change works on what the server holds at
    /// that moment and not on a copy the game was sent.
    /// </summary>
    private protected Task Change(RawGame game, Action<Player> change) => Server.Do(turn => change(turn.PlayerOf(game.Id)));

    /// <summary>
    /// Do hands back no value, so the result leaves the turn through a captured variable. It is set
    /// by the time the await ends. Return plain values from look, as an object of the server could
    /// change after the turn.
    /// </summary>
    private protected async Task<T> Look<T>(Func<Turn, T> look)
    {
        var seen = default(T);
        await Server.Do(turn => seen = look(turn));
        return seen!;
    }
}

public class SquadTests : SquadTest
{
    static Task<LeaveClanResponseProto> Leave(RawGame game) => game.Ask<LeaveClanResponseProto>(CLeaveClanEvent, new LeaveClanRequestProto { Sender = game.Sender });

    /// <summary>
    /// Any refusal comes back as a status. Tests that use this only to set up ranks ignore it, so a
    /// wrong setup shows up only in their later checks.
    /// </summary>
    static async Task<ResponseStatus> Rank(RawGame game, RawGame other, UserClanStatus rank) => (await game.Ask<PromoteDemoteClanMemberResponseProto>(CPromoteDemoteClanMemberEvent,
        new PromoteDemoteClanMemberRequestProto { Sender = game.Sender, VictimUuid = other.Id, UserClanStatus = rank })).Status;

    static async Task<ResponseStatus> Boot(RawGame game, RawGame other) => (await game.Ask<BootPlayerFromClanResponseProto>(CBootPlayerFromClanEvent,
        new BootPlayerFromClanRequestProto { Sender = game.Sender, PlayerToBootUuid = other.Id })).Status;

    static async Task<ResponseStatus> HandOver(RawGame game, RawGame other) => (await game.Ask<TransferClanOwnershipResponseProto>(CTransferClanOwnership,
        new TransferClanOwnershipRequestProto { Sender = game.Sender, ClanOwnerUuidNew = other.Id })).Status;

    static async Task<ResponseStatus> Withdraw(RawGame game, string squad) =>
        (await game.Ask<RetractRequestJoinClanResponseProto>(CRetractRequestJoinClanEvent, new RetractRequestJoinClanRequestProto { Sender = game.Sender, ClanUuid = squad })).Status;

    static async Task<ResponseStatus> Answer(RawGame game, RawGame other, bool accept) => (await game.Ask<ApproveOrRejectRequestToJoinClanResponseProto>(CApproveOrRejectRequestToJoinClanEvent,
        new ApproveOrRejectRequestToJoinClanRequestProto { Sender = game.Sender, RequesterUuid = other.Id, Accept = accept })).Status;

    /// <summary>
    /// With a squad id it asks for everything, members included; without one it asks for squads
    /// only, either those matching the name or, with both arguments empty, the server's own list.
    /// </summary>
    static Task<RetrieveClanInfoResponseProto> Show(RawGame game, string squad = "", string name = "") => game.Ask<RetrieveClanInfoResponseProto>(CRetrieveClanInfoEvent,
        new RetrieveClanInfoRequestProto { Sender = game.Sender, ClanUuid = squad, ClanName = name, GrabType = squad.Length > 0 ? ClanInfoGrabType.All : ClanInfoGrabType.ClanInfo });

    [Fact]
    public async Task A_founder_leads_and_others_join()
    {
        var (founder, friend) = (await PlayWithHouse(), await PlayWithHouse());
        var squad = await Found(founder, "Knitters");
        Assert.Equal(0, (await founder.Take<UpdateClientUserResponseProto>()).Sender.Cash);
        // The founder has no cash left by now, yet the answer is about membership: that check
        // comes before the one for money.
        Assert.Equal(FailAlreadyInClan, (await founder.Ask<CreateClanResponseProto>(CCreateClanEvent, Founding(founder, "Others"))).Status);

        var joined = await Join(friend, squad);
        Assert.Equal((SuccessJoin, Member, friend.User.Name, "Knitters", 4), (joined.Status, joined.Requester.ClanStatus, joined.Requester.Sender.Name, joined.MinClan.Name, joined.MinClan.ClanIconId));
        Assert.Equal(friend.Id, (await friend.Take<RetrieveClanDataResponseProto>()).Mup.UserUuid);
        // Protobuf messages compare by value, so this proves that the founder was sent the very
        // content the newcomer got as a reply.
        Assert.Equal(joined, await founder.Take<RequestJoinClanResponseProto>());
        var shown = await Show(founder, squad);
        Assert.Equal([(founder.Id, Leader), (friend.Id, Member)], shown.Members.Select(row => (row.Sender.UserUuid, row.ClanStatus)));
        Assert.Equal(2, shown.ClanInfo.Single().ClanSize);
        // The limit is lowered only once both are in. The squad is then exactly full, and the
        // third player is turned away without filling a squad of the usual size.
        await Server.Do(turn => turn.Content.Constants.ClanConstants.MaxClanSize = 2);
        Assert.Equal(FailClanIsFull, (await Join(await PlayWithHouse(), squad)).Status);

        // After the restart only what was stored is left. The same device must lead to the same
        // player, still a plain member of the same squad.
        await Restart();
        var again = await (await Connect(friend.Device)).Start();
        Assert.Equal((squad, Member), (again.UserClanInfo.Single().ClanUuid, again.UserClanInfo[0].Status));
        Assert.Equal(("Knitters", true), (again.Sender.Clan.Name, again.ClanData is not null));
    }

    [Fact]
    public async Task Whoever_has_waited_longest_makes_way_at_a_crowded_door()
    {
        var (leader, late) = (await PlayWithHouse(), await PlayWithHouse());
        var squad = await Found(leader, "Knitters", byRequest: true);
        await Server.Do(turn =>
        {
            // A hundred applicants are made directly in one turn, which spares a hundred
            // connections. Each needs its own device name to become an account of its own.
            for (var i = 0; i < 100; i++) Accounts.Create(turn, $"device {i}", "", isReady: true).Apply(turn, Squad.Find(turn, squad)!);
        });
        // With 100 already waiting, one more is still let in. The count below stays at 100 instead
        // of 101, so somebody earlier has made way, and the newcomer stands last.
        Assert.Equal(SuccessRequest, (await Join(late, squad)).Status);
        var waiting = (await Show(leader, squad)).Members.Where(row => row.ClanStatus == Requesting).ToList();
        Assert.Equal((100, late.Id), (waiting.Count, waiting[^1].Sender.UserUuid));
    }

    /// <summary>
    /// Each row spoils one thing, and the last row shows that a line break is fine in the
    /// description though not in the name. Names and tags are compared without regard to case: "THE
    /// night SHIFT" clashes with a squad the server already has. The name that is too long has 16
    /// characters.
    /// </summary>
    [Theory]
    [InlineData("   ", "KNIT", "We knit.", 4, FailNoContentSent)]
    [InlineData("Knit\nters", "KNIT", "We knit.", 4, FailNoContentSent)]
    [InlineData("Sixteen letters!", "KNIT", "We knit.", 4, FailTooLong)]
    [InlineData("Knitters", "KN", "We knit.", 4, FailNoContentSent)]
    [InlineData("Knitters", "KNIT", "", 4, FailNoContentSent)]
    [InlineData("Knitters", "KNIT", "We\nknit.", 19, FailOther)]
    [InlineData("THE night SHIFT", "KNIT", "We knit.", 4, FailNameTaken)]
    [InlineData("Knitters", "soup", "We knit.", 4, FailTagTaken)]
    [InlineData("Knitters", "KNIT", "We\nknit.", 4, Success)]
    public async Task What_squads_may_be_called(string name, string tag, string text, int badge, ResponseStatus status)
    {
        var game = await PlayWithHouse();
        var reply = await game.Ask<CreateClanResponseProto>(CCreateClanEvent, new CreateClanRequestProto { Sender = game.Sender, Name = name, Tag = tag, Description = text, ClanIconId = badge });
        Assert.Equal(status, reply.Status);
        // An update of the player follows a refusal as well, so Take finds one in every row: 2000
        // when nothing was paid, 0 after success.
        Assert.Equal(status == Success ? 0 : 2000, (await game.Take<UpdateClientUserResponseProto>()).Sender.Cash);
    }

    [Fact]
    public async Task Founding_costs_what_the_server_says()
    {
        // Founding costs 2000, so 1300 are missing here and gems must cover them. Four gems are
        // too few and five are enough, which leaves 5 of the 10.
        var game = await PlayWithHouse(cash: 700);
        async Task<ResponseStatus> Try(int gems)
        {
            // The cash change sent is nonsense on purpose. The player still loses all 700, so the
            // server reckons the price itself.
            var request = Founding(game, "Knitters");
            (request.GemsSpent, request.CashChange) = (gems, -1);
            return (await game.Ask<CreateClanResponseProto>(CCreateClanEvent, request)).Status;
        }
        await Change(game, player => player.User.Gems = 10);
        // The elements are awaited from left to right, so the two refused tries come first and
        // must take nothing, or the final amounts would be wrong.
        Assert.Equal([FailInsufficientCash, FailInsufficientFunds, Success], [await Try(0), await Try(4), await Try(5)]);
        Assert.Equal((0, 5), await Look(turn => (turn.PlayerOf(game.Id).User.Cash, turn.PlayerOf(game.Id).User.Gems)));
    }

    [Fact]
    public async Task Who_wants_to_join_is_refused_by_one_and_taken_by_another()
    {
        var (first, second, game) = (await PlayWithHouse(), await PlayWithHouse(), await PlayWithHouse());
        var (closed, kind) = (await Found(first, "Closed", byRequest: true), await Found(second, "Kind", byRequest: true));
        // A second request to the same squad is answered like the first, and a player may wait at
        // several squads at once.
        Assert.Equal([SuccessRequest, SuccessRequest, SuccessRequest], [(await Join(game, closed)).Status, (await Join(game, closed)).Status, (await Join(game, kind)).Status]);
        var late = await PlayWithHouse();
        await Join(late, closed);
        // Withdrawing before the leader looks leaves only one applicant in the list checked
        // further down.
        await Withdraw(late, closed);
        // Asking again is no news.
        Assert.Equal([game.Id, late.Id], [(await first.Take<RequestJoinClanResponseProto>()).Sender.UserUuid, (await first.Take<RequestJoinClanResponseProto>()).Sender.UserUuid]);
        Assert.Equal([closed, kind], (await game.Start()).UserClanInfo.Select(entry => entry.ClanUuid));
        Assert.Equal([Leader, Requesting], (await Show(first, closed)).Members.Select(row => row.ClanStatus));
        Assert.Equal([Leader], (await Show(second, closed)).Members.Select(row => row.ClanStatus)); // others do not see who wants to join
        Assert.Equal(FailDidNotRequest, await Answer(first, await PlayWithHouse(), accept: true)); // nobody is drafted

        Assert.Equal(Success, await Answer(first, game, accept: false));
        // This takes the refusal out of the way, so that the next answer taken is the acceptance
        // by the other squad.
        var refused = await game.Take<ApproveOrRejectRequestToJoinClanResponseProto>();
        Assert.Equal((false, closed), (refused.Accept, refused.MinClan.ClanUuid));
        // The player asks the first squad again, so a request is open there when the second squad
        // accepts. That acceptance must clear it.
        await Join(game, closed);
        Assert.Equal(Success, await Answer(second, game, accept: true));
        Assert.True((await game.Take<ApproveOrRejectRequestToJoinClanResponseProto>()).Accept);
        await game.Take<RetrieveClanDataResponseProto>();
        Assert.Equal(FailAlreadyInClan, await Answer(first, game, accept: true));
        Assert.Single((await Show(first, closed)).Members); // whoever has joined wants to join nothing else
        Assert.Equal(FailAlreadyInClan, await Withdraw(game, closed));
    }

    [Fact]
    public async Task What_one_leader_does_reaches_the_others()
    {
        var (leader, members, squad) = await Together(2);
        var junior = members[0];
        // The promotion comes first because the checks below expect a junior leader, not just the
        // leader, to hear about requests.
        await Rank(leader, junior, JuniorLeader);
        // The squad is closed here so that those who join below have to wait for an answer. The
        // new icon serves as a visible sign that members were told.
        await leader.Ask<ChangeClanSettingsResponseProto>(CChangeClanSettingsEvent,
            new ChangeClanSettingsRequestProto { Sender = leader.Sender, IsChangeJoinType = true, RequestToJoinRequired = true, IsChangeIcon = true, IconId = 9 });
        foreach (var other in members) Assert.Equal(9, (await other.Take<UpdateClientUserResponseProto>()).Sender.Clan.ClanIconId);

        var (refused, gone) = (await PlayWithHouse(), await PlayWithHouse());
        await Join(refused, squad);
        await Answer(leader, refused, accept: false);
        // The var pattern only gives the awaited message a name within the expression. It matches
        // even null, so the default branch is never taken.
        Assert.Equal((false, refused.Id), await junior.Take<ApproveOrRejectRequestToJoinClanResponseProto>() is var answer ? (answer.Accept, answer.Requester.UserUuid) : default);
        await Join(gone, squad);
        // Founding a squad of one's own drops the open request elsewhere, and both the leader and
        // the junior leader are told as if it had been withdrawn.
        await Found(gone, "Others");
        Assert.Equal([gone.Id, gone.Id], [(await junior.Take<RetractRequestJoinClanResponseProto>()).Sender.UserUuid, (await leader.Take<RetractRequestJoinClanResponseProto>()).Sender.UserUuid]);
    }

    /// <summary>
    /// The rows fit one rule: whoever acts must lead, outrank the other and give a rank below their
    /// own. A junior leader may make a member captain but not a captain junior leader. Requesting
    /// is no rank to give, not even for the leader.
    /// </summary>
    [Theory]
    [InlineData(Leader, JuniorLeader, Captain, true)]
    [InlineData(Leader, Member, JuniorLeader, true)]
    [InlineData(Leader, Member, Leader, false)]
    [InlineData(Leader, Member, Requesting, false)]
    [InlineData(JuniorLeader, Member, Captain, true)]
    [InlineData(JuniorLeader, Captain, Member, true)]
    [InlineData(JuniorLeader, Captain, JuniorLeader, false)]
    [InlineData(JuniorLeader, JuniorLeader, Member, false)]
    [InlineData(Captain, Member, Captain, false)]
    [InlineData(Member, Captain, Member, false)]
    public async Task Who_may_change_whose_rank(UserClanStatus own, UserClanStatus other, UserClanStatus next, bool may)
    {
        var (leader, members, squad) = await Together(2);
        // Two members are needed because the one who acts may be a member too: members[0] acts
        // unless the row is about the leader, and members[1] is always the one acted on.
        if (own != Leader) await Rank(leader, members[0], own);
        await Rank(leader, members[1], other);
        Assert.Equal(may ? Success : FailNotAuthorized, await Rank(own == Leader ? leader : members[0], members[1], next));
        // The status alone isn't enough: after a refusal the old rank must still be there.
        Assert.Equal(may ? next : other, (await Show(leader, squad)).Members.Single(row => row.Sender.UserUuid == members[1].Id).ClanStatus);
    }

    /// <summary>
    /// A captain may not boot even a plain member, and a junior leader may not boot an equal.
    /// </summary>
    [Theory]
    [InlineData(JuniorLeader, JuniorLeader, false)]
    [InlineData(JuniorLeader, Captain, true)]
    [InlineData(Captain, Member, false)]
    public async Task Who_may_boot_whom(UserClanStatus own, UserClanStatus other, bool may)
    {
        var (leader, members, _) = await Together(2);
        await Rank(leader, members[0], own);
        await Rank(leader, members[1], other);
        Assert.Equal(may ? Success : FailNotAuthorized, await Boot(members[0], members[1]));
        // These two hold in every row: a leader can't boot themselves, and nobody but the leader
        // can hand the squad over.
        Assert.Equal(FailNotInClan, await Boot(leader, leader));
        Assert.Equal(FailNotAuthorized, await HandOver(members[0], leader));
        // After a refusal no message goes out, so the Takes below would have nothing to find.
        if (!may) return;
        Assert.Equal([members[1].Id, members[1].Id], [(await members[1].Take<BootPlayerFromClanResponseProto>()).PlayerToBoot.UserUuid, (await leader.Take<BootPlayerFromClanResponseProto>()).PlayerToBoot.UserUuid]);
        Assert.Empty((await members[1].Start()).UserClanInfo);
    }

    [Fact]
    public async Task A_leader_hands_over_before_leaving_and_the_last_one_ends_the_squad()
    {
        var (leader, members, squad) = await Together(1);
        var heir = members[0];
        // The leader can't go while somebody else is in. After the handover the same request
        // succeeds.
        Assert.Equal(FailOwnerOfClanWithOthersStillIn, (await Leave(leader)).Status);
        Assert.Equal(Success, await HandOver(leader, heir));
        Assert.Equal(heir.Id, (await heir.Take<TransferClanOwnershipResponseProto>()).ClanOwnerNew.UserUuid);
        Assert.Equal(Success, (await Leave(leader)).Status);
        Assert.Equal(leader.Id, (await heir.Take<LeaveClanResponseProto>()).Sender.UserUuid);

        // The squad now takes newcomers by request only, so the former leader waits at the door
        // instead of joining, and the heir remains the last one in.
        await heir.Ask<ChangeClanSettingsResponseProto>(CChangeClanSettingsEvent, new ChangeClanSettingsRequestProto { Sender = heir.Sender, IsChangeJoinType = true, RequestToJoinRequired = true, IsChangeIcon = true, IconId = 9 });
        Assert.Equal(9, (await heir.Start()).Sender.Clan.ClanIconId);
        Assert.Equal(SuccessRequest, (await Join(leader, squad)).Status);
        Assert.Equal(Success, (await Leave(heir)).Status);
        // When the squad ends, whoever still waits is sent a refusal, so no request is left open.
        Assert.Equal((false, squad), await leader.Take<ApproveOrRejectRequestToJoinClanResponseProto>() is var answer ? (answer.Accept, answer.MinClan.ClanUuid) : default);
        Assert.Equal(FailDoesntExist, (await Join(leader, squad)).Status);
        Assert.Empty((await Show(leader, name: "knit")).ClanInfo);
        // The first founding used up the leader's cash, so without this the second would fail for
        // want of money, not because of the name.
        await Change(leader, player => player.User.Cash = 2000);
        await Found(leader, "Knitters"); // the name is free again
    }

    [Fact]
    public async Task Squads_are_found_by_name_and_by_strength()
    {
        var game = await PlayWithHouse();
        // The names are sorted before comparing, so this says nothing about the order in which the
        // server lists its squads.
        Assert.Equal(["Captain Nap", "Mild Peril", "Odd Socks", "Soup Group", "The Night Shift"], (await Show(game)).ClanInfo.Select(found => found.Clan.Name).Order());
        Assert.True((await Show(game)).ClanInfo[^1].Clan.RequestToJoinRequired);
        // The search finds any part of a name, across the space and whatever the case: "P gR" lies
        // within "Soup Group".
        Assert.Equal("Soup Group", Assert.Single((await Show(game, name: "P gR")).ClanInfo).Clan.Name);
        Assert.Equal(FailNotEnabled, (await Join(await Play(), (await Show(game)).ClanInfo[0].Clan.ClanUuid)).Status); // no house
    }
}
