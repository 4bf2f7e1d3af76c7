/*
 * Makes itself reachable through the static instance, which is null until OnCreate has run. Its
 * public methods take the server's messages about friends' invites for slots.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

[Pending("invites of friends to the residences")]
public sealed class TQRequestManager : Component
{
    public static TQRequestManager? instance;

    public void AddInventorySlotsRequests(IEnumerable<UserFacebookInviteForSlotProto> invites) { }
    public void HandleAcceptAndRejectFbInviteForSlotsResponseProto(AcceptAndRejectFbInviteForSlotsResponseProto message) { }
    public void JustReceivedFriendInvite(InviteFbFriendsForSlotsResponseProto message) { }

    protected override void OnCreate() => instance = this;
}
