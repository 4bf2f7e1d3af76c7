/*
 * Enlarges a residence either with gems or with friends who accept an invitation, and checks that
 * the two ways respect each other. InitializeAsync links three players to Facebook ids and raises
 * the residence of "me" to level 2, which bounds the extra room. Invite, Increase and Now act for
 * "me", while Accept answers for whichever player is given. An invitation is for one level of room
 * and is of use only until that level is reached.
 */
using Brindlecove.Server;
using Com.Sorvik.Proto;
using static Com.Sorvik.Proto.EventProtocolRequest;
using SlotType = Com.Sorvik.Proto.IncreaseMonsterInventorySlotRequestProto.Types.IncreaseSlotType;

namespace Brindlecove.Tests.Server;

/// <summary>More room in a residence of level 2. Its first level of friends needs one and costs nothing, the second needs two or 15 gems.</summary>
public class SlotTests : ServerTest
{
    const int Residence = 700;

    RawGame me = null!, friend = null!, other = null!;
    string residence = "";

    public override async Task InitializeAsync()
    {
        await base.InitializeAsync();
        (me, friend, other) = (await Linked("me"), await Linked("friend"), await Linked("other"));
        residence = me.Town.OwnerNormStructs.First(building => building.StructId == Residence).UserStructUuid;
        // The next level of a building has the next StructId, while its uuid stays; therefore the
        // tests keep the uuid and look the building up by it.
        await Server.Do(turn => turn.PlayerOf(me.User.UserUuid).Town.OwnerNormStructs.First(building => building.UserStructUuid == residence).StructId = Residence + 1);
    }

    /// <summary>
    /// Starts the game with a Facebook id, since invitations are addressed to such ids and not to
    /// the server's own.
    /// </summary>
    async Task<RawGame> Linked(string id)
    {
        var game = await Connect();
        await game.Start(new() { FbId = id });
        return game;
    }

    static MinimumUserProtoWithFacebookId Sender(RawGame game) => new() { MinUserProto = game.Sender, FacebookId = game.User.FacebookId };

    async Task<InviteFbFriendsForSlotsResponseProto> Invite(int level, params string[] friends) => await me.Ask<InviteFbFriendsForSlotsResponseProto>(CInviteFbFriendsForSlotsEvent,
        new InviteFbFriendsForSlotsRequestProto { Sender = Sender(me), Invites = { friends.Select(id => new InviteFbFriendsForSlotsRequestProto.Types.FacebookInviteStructure { FbFriendId = id, UserStructUuid = residence, UserStructFbLvl = level }) } });

    static async Task<ResponseStatus> Accept(RawGame game, string uuid) => (await game.Ask<AcceptAndRejectFbInviteForSlotsResponseProto>(CAcceptAndRejectFbInviteForSlotsEvent,
        new AcceptAndRejectFbInviteForSlotsRequestProto { Sender = Sender(game), AcceptedInviteUuids = { uuid } })).Status;

    async Task<ResponseStatus> Increase(SlotType type, params string[] uuids) => (await me.Ask<IncreaseMonsterInventorySlotResponseProto>(CIncreaseMonsterInventorySlotEvent,
        new IncreaseMonsterInventorySlotRequestProto { Sender = me.Sender, IncreaseSlotType = type, UserStructUuid = residence, UserFbInviteForSlotUuids = { uuids } })).Status;

    /// <summary>
    /// Reads the level of the extra room and the gems from the server's state, so a refused request
    /// can be shown to have cost nothing.
    /// </summary>
    async Task<(int Level, int Gems)> Now()
    {
        var now = (0, 0);
        await Server.Do(turn => now = (turn.PlayerOf(me.User.UserUuid).Town.OwnerNormStructs.First(building => building.UserStructUuid == residence).FbInviteStructLvl, turn.PlayerOf(me.User.UserUuid).User.Gems));
        return now;
    }

    [Fact]
    public async Task Gems_make_room_level_by_level_up_to_that_of_the_residence()
    {
        // The first level is free and leaves the 100 gems of a new player, the second takes 15 and
        // leaves 85, and a third would exceed the residence's level of 2.
        Assert.Equal(ResponseStatus.Success, await Increase(SlotType.Purchase));
        Assert.Equal((1, 100), await Now());
        Assert.Equal(ResponseStatus.Success, await Increase(SlotType.Purchase));
        Assert.Equal((2, 85), await Now());
        Assert.Equal(ResponseStatus.FailAtMaxLevelAlready, await Increase(SlotType.Purchase));
        Assert.Equal((2, 85), await Now());
    }

    [Fact]
    public async Task Friends_who_accept_make_room_once()
    {
        // Takes the free first level, so that the invitations below are about the second, which
        // needs two friends.
        await Increase(SlotType.Purchase);
        // Level 1 has been reached, so nobody can be invited for it any more.
        Assert.Equal(ResponseStatus.FailOther, (await Invite(1, "friend")).Status);
        Assert.Equal(ResponseStatus.FailTooLong, (await Invite(2, new string('x', 101))).Status);
        // "stranger" belongs to no player here and is invited all the same.
        var invites = (await Invite(2, "friend", "other", "stranger")).InvitesNew;
        Assert.Equal(3, invites.Count);
        // Ids are compared without regard to case, so "FRIEND" has his invitation already and gets
        // no second one.
        Assert.Empty((await Invite(2, "FRIEND")).InvitesNew);
        // A friend is sent only the invitation meant for him, not the other two.
        Assert.Equal(invites[0], Assert.Single((await friend.Take<InviteFbFriendsForSlotsResponseProto>()).InvitesNew));
        // An invitation can be accepted only by the one it names.
        Assert.Equal(ResponseStatus.FailExpired, await Accept(other, invites[0].InviteUuid));

        Assert.Equal(ResponseStatus.Success, await Accept(friend, invites[0].InviteUuid));
        Assert.Equal(ResponseStatus.FailAlreadyBeenUsed, await Accept(friend, invites[0].InviteUuid));
        Assert.True(Assert.Single((await me.Take<AcceptAndRejectFbInviteForSlotsResponseProto>()).AcceptedInvites).TimeAccepted > 0);
        // One acceptance is not enough for level 2, and the failed attempt does not use it up: it
        // counts again below.
        Assert.Equal(ResponseStatus.FailOther, await Increase(SlotType.RedeemFacebookInvites, invites[0].InviteUuid));
        Assert.Equal(ResponseStatus.Success, await Accept(other, invites[1].InviteUuid));
        string[] both = [invites[0].InviteUuid, invites[1].InviteUuid];
        // The second round repeats the request. It succeeds, but the level stays at 2 and the gems
        // at 100.
        for (var i = 0; i < 2; i++) Assert.Equal(ResponseStatus.Success, await Increase(SlotType.RedeemFacebookInvites, both));
        Assert.Equal((2, 100), await Now());
    }

    [Fact]
    public async Task Whoever_answers_after_the_gems_is_too_late()
    {
        var invite = Assert.Single((await Invite(1, "friend")).InvitesNew);
        // Reaches level 1 without the friend, which leaves his invitation for that level without a
        // purpose.
        await Increase(SlotType.Purchase);
        Assert.Equal(ResponseStatus.FailExpired, await Accept(friend, invite.InviteUuid));
    }
}
