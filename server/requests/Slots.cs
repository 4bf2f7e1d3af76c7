/*
 * Adds bonus slots to a residence, one level at a time, for gems or for invites that friends
 * accepted. Invite stores an invite with the player and a copy with the friend, if one is found;
 * Answer stamps or removes both, and Increase later redeems the player's own. The two copies are
 * tied only by their uuid, so a change to one has to be made to the other as well. An invite holds
 * for one residence and one level.
 */
using Com.Sorvik.Proto;
using SlotType = Com.Sorvik.Proto.IncreaseMonsterInventorySlotRequestProto.Types.IncreaseSlotType;

namespace Brindlecove.Server;

/// <summary>More room in the residences: for gems, or because friends help out. An invite is kept by both sides.</summary>
static class Slots
{
    const int MostInvites = 1000;

    public static IncreaseMonsterInventorySlotResponseProto Increase(Turn turn, IncreaseMonsterInventorySlotRequestProto request)
    {
        var (player, residence) = (turn.Player, new Town(turn).Building(request.UserStructUuid));
        var byFriends = request.IncreaseSlotType == SlotType.RedeemFacebookInvites;
        var all = player.Roster.InvitesFromMeForSlots;
        // The named invites serve only to recognise a repeated request. This has to come before
        // the next level is looked up, which the first request may have used up.
        var named = byFriends ? all.Where(invite => request.UserFbInviteForSlotUuids.Contains(invite.InviteUuid)).ToList() : [];
        // Asked again because the answer was lost.
        if (named.Count > 0 && named.TrueForAll(invite => invite.RedeemedTime > 0)) return new() { Status = ResponseStatus.Success };

        var next = BonusSlots.Next(turn.Content, residence) ?? throw new Refusal(ResponseStatus.FailAtMaxLevelAlready);
        if (byFriends)
        {
            // All accepted invites for this residence and level count, named or not, and all are
            // redeemed: if 3 are needed and 5 were accepted, the 5 are used up. With none at all
            // it is refused, whatever the level needs.
            var helpers = all.Where(invite => invite is { TimeAccepted: > 0, RedeemedTime: 0 } && IsFor(invite, residence.UserStructUuid, next.StructInfo.Level)).ToList();
            Refusal.If(helpers.Count == 0 || helpers.Count < next.NumAcceptedFbInvites, ResponseStatus.FailOther);
            foreach (var invite in helpers) invite.RedeemedTime = turn.Now;
        }
        else
        {
            Refusal.If(request.IncreaseSlotType != SlotType.Purchase, ResponseStatus.FailOther);
            player.Spend(ResourceType.Gems, next.NumGemsRequired);
        }
        // From here on, invites for the level just reached no longer fit, and Answer treats them
        // as too late.
        residence.FbInviteStructLvl++;
        return new() { Status = ResponseStatus.Success };
    }

    public static InviteFbFriendsForSlotsResponseProto Invite(Turn turn, InviteFbFriendsForSlotsRequestProto request)
    {
        var player = turn.Player;
        // Nobody could answer somebody whom the network does not know.
        Refusal.If(player.User.FacebookId.Length == 0, ResponseStatus.FailOther);
        var reply = Reply(player);
        // Redeemed and unanswered invites count too. With 990 stored, 10 more pass and 11 are
        // refused.
        Refusal.If(player.Roster.InvitesFromMeForSlots.Count + request.Invites.Count > MostInvites, ResponseStatus.FailOther);
        foreach (var asked in request.Invites)
        {
            Refusal.If(asked.FbFriendId.Length > Accounts.LongestFacebookId, ResponseStatus.FailTooLong);
            var residence = new Town(turn).Building(asked.UserStructUuid);
            var next = BonusSlots.Next(turn.Content, residence);
            // Only the very next level can be asked for, and players cannot invite themselves. One
            // bad entry refuses the whole request, including the invites made before it.
            Refusal.If(next is null || next.StructInfo.Level != asked.UserStructFbLvl || asked.FbFriendId.Length == 0 || IsCalled(player, asked.FbFriendId), ResponseStatus.FailOther);
            // The same friend for the same residence and level is skipped without an error, so a
            // repeated request adds nothing.
            if (player.Roster.InvitesFromMeForSlots.Any(invite => Same(invite.RecipientFacebookId, asked.FbFriendId) && IsFor(invite, asked.UserStructUuid, asked.UserStructFbLvl))) continue;
            var invite = new UserFacebookInviteForSlotProto
            {
                InviteUuid = $"{Guid.NewGuid()}", Inviter = Named(player), RecipientFacebookId = asked.FbFriendId, TimeOfInvite = turn.Now, UserStructUuid = asked.UserStructUuid, StructFbLvl = asked.UserStructFbLvl,
            };
            player.Roster.InvitesFromMeForSlots.Add(invite);
            reply.InvitesNew.Add(invite);
            // An invite to somebody without an account here stays with the inviter alone.
            if (turn.Find(Accounts.Facebook, asked.FbFriendId) is not { } friend) continue;
            // The clone keeps the two players from sharing one object, at the price that Answer
            // has to update both.
            friend.Roster.InvitesToMeForSlots.Add(invite.Clone());
            var news = Reply(player);
            news.InvitesNew.Add(invite);
            turn.Push(friend.Id, news);
        }
        return reply;

        static InviteFbFriendsForSlotsResponseProto Reply(Player player) => new() { Status = ResponseStatus.Success, Sender = Named(player) };
    }

    public static AcceptAndRejectFbInviteForSlotsResponseProto Answer(Turn turn, AcceptAndRejectFbInviteForSlotsRequestProto request)
    {
        var (player, mine) = (turn.Player, turn.Player.Roster.InvitesToMeForSlots);
        var reply = new AcceptAndRejectFbInviteForSlotsResponseProto { Status = ResponseStatus.Success, Sender = Named(player) };
        foreach (var uuid in request.AcceptedInviteUuids)
        {
            var invite = mine.FirstOrDefault(invite => invite.InviteUuid == uuid);
            // An unknown uuid is null, passes this check and is refused as expired on the next
            // line.
            Refusal.If(invite is { TimeAccepted: > 0 }, ResponseStatus.FailAlreadyBeenUsed);
            if (invite is null || TheirsOf(invite) is not { } theirs || IsTooLate(invite)) throw new Refusal(ResponseStatus.FailExpired);
            // Increase reads only the inviter's copy, so without the second stamp the help would
            // not count.
            invite.TimeAccepted = theirs.TimeAccepted = turn.Now;
            reply.AcceptedInvites.Add(invite);
            var news = new AcceptAndRejectFbInviteForSlotsResponseProto { Status = ResponseStatus.Success, Sender = Named(player), AcceptedInvites = { invite } };
            turn.Push(invite.Inviter.MinUserProto.UserUuid, news);
        }
        // Unknown and already accepted invites are ignored, among them those accepted a moment ago
        // by the same request. The list is copied because the loop removes from it.
        foreach (var invite in mine.Where(invite => request.RejectedInviteUuids.Contains(invite.InviteUuid) && invite.TimeAccepted == 0).ToList())
        {
            mine.Remove(invite);
            if (TheirsOf(invite) is { } theirs) Inviter(invite).Roster.InvitesFromMeForSlots.Remove(theirs);
        }
        return reply;

        Player Inviter(UserFacebookInviteForSlotProto invite) => turn.PlayerOf(invite.Inviter.MinUserProto.UserUuid);

        // Null when the inviter no longer has the invite, which refuses an acceptance but lets a
        // rejection go ahead.
        UserFacebookInviteForSlotProto? TheirsOf(UserFacebookInviteForSlotProto invite) =>
            Inviter(invite).Roster.InvitesFromMeForSlots.FirstOrDefault(other => other.InviteUuid == invite.InviteUuid);

        // Gems may have made the room meanwhile.
        bool IsTooLate(UserFacebookInviteForSlotProto invite) =>
            Inviter(invite).Town.OwnerNormStructs.FirstOrDefault(building => building.UserStructUuid == invite.UserStructUuid) is not { } residence || residence.FbInviteStructLvl >= invite.StructFbLvl;
    }

    static bool IsFor(UserFacebookInviteForSlotProto invite, string residence, int level) => invite.UserStructUuid == residence && invite.StructFbLvl == level;

    static bool IsCalled(Player player, string facebookId) => Same(player.User.FacebookId, facebookId);

    /// <summary>
    /// Letter case is ignored, so an id in other capitals neither gets a second invite nor hides
    /// that it is the player's own.
    /// </summary>
    static bool Same(string one, string other) => one.Equals(other, StringComparison.OrdinalIgnoreCase);

    /// <summary>
    /// The uuid in here is what Answer later uses to find the inviter.
    /// </summary>
    static MinimumUserProtoWithFacebookId Named(Player player) => new()
    {
        FacebookId = player.User.FacebookId, MinUserProto = new() { UserUuid = player.Id, Name = player.User.Name, AvatarMonsterId = player.User.AvatarMonsterId },
    };
}
