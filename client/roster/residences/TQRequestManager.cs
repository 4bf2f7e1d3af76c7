/*
 * Keeps two lists of slot invites: those that ask the player for help and those by which friends
 * have agreed to help the player. News from the server comes in through AddInventorySlotsRequests,
 * which sorts it into the lists, checks whether residences have gained enough helpers, and
 * announces what is new. Answers go out through AcceptAndRejectInvitesWithAcceptUuids, which
 * removes invites at once and puts them back after some refusals.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>Who is asked to help in whose residence. Each invite is kept once, however often the server tells of it.</summary>
public sealed class TQRequestManager : Component
{
    public static TQRequestManager? instance;

    /// <summary>Friends who want the player's help, and friends who have agreed to help the player.</summary>
    public readonly List<UserFacebookInviteForSlotProto> fbUnacceptedRequestsFromFriends = [], fbAcceptedRequestsFromMe = [];

    public void AddInventorySlotsRequests(IEnumerable<UserFacebookInviteForSlotProto> invites)
    {
        var me = TQWhiteboard.localUser?.FacebookId ?? "";
        var all = invites.ToList();
        // A TimeAccepted of 0 means not yet accepted. Invites that fit neither list, such as one
        // the player has accepted for a friend, are left out.
        var asked = all.FindAll(invite => invite.TimeAccepted == 0 && IsMe(invite.RecipientFacebookId));
        var helped = all.FindAll(invite => invite.TimeAccepted != 0 && IsMe(invite.Inviter?.FacebookId));
        // Removes the old copy from both lists first, so an invite told of again is replaced, not
        // doubled.
        foreach (var invite in asked.Concat(helped)) Forget(invite.InviteUuid);
        fbUnacceptedRequestsFromFriends.AddRange(asked);
        fbAcceptedRequestsFromMe.AddRange(helped);
        if (helped.Count > 0)
        {
            CheckResidencesForFbCompletion();
            Talcor.MessageBroker.Publish(Talcor.Messages.FB_INVITE_ACCEPTED_NOTIFICATION);
        }
        if (asked.Count > 0)
        {
            Talcor.MessageBroker.Publish(Talcor.Messages.NEW_FB_INVITE_NOTIFICATION);
            TQActionManager.UI.OnRequestsAcceptOrReject?.Invoke();
        }

        // An empty id matches nothing, so without a known Facebook id neither list grows.
        bool IsMe(string? id) => me.Length > 0 && me.Equals(id, StringComparison.OrdinalIgnoreCase);
    }

    public void CheckResidencesForFbCompletion()
    {
        // CheckBuilding raises the level once enough friends have agreed: if the next level takes
        // 3, the second acceptance changes nothing and the third redeems them. The loop walks a
        // copy in case a check changes the collection.
        foreach (var residence in TQBuildingManager.residences.ToList()) TQResidenceManager.instance?.CheckBuilding(residence.structUUID);
    }

    /// <summary>The friends who help at this level of a residence.</summary>
    public IEnumerable<UserFacebookInviteForSlotProto> AcceptedFbRequestsForUserStructUuid(string uuid, int level) =>
        fbAcceptedRequestsFromMe.Where(invite => invite.StructFbLvl == level && invite.UserStructUuid.Equals(uuid, StringComparison.OrdinalIgnoreCase));

    // What the player answers

    public void AcceptInvite(UserFacebookInviteForSlotProto invite, Action? onAgreed = null) => AcceptAndRejectInvitesWithAcceptUuids([invite.InviteUuid], [], onAgreed);

    public void RejectInvite(UserFacebookInviteForSlotProto invite) => AcceptAndRejectInvitesWithAcceptUuids([], [invite.InviteUuid]);

    /// <summary>What is answered goes at once. If the server refuses, it comes back, unless it is too late for any answer.</summary>
    public void AcceptAndRejectInvitesWithAcceptUuids(List<string> accepted, List<string> rejected, Action? onAgreed = null)
    {
        if (accepted.Count + rejected.Count == 0) return;
        // Taken before Forget removes them, as Answered needs the full invites to restore them.
        var answered = fbUnacceptedRequestsFromFriends.FindAll(invite => accepted.Contains(invite.InviteUuid) || rejected.Contains(invite.InviteUuid));
        foreach (var uuid in accepted.Concat(rejected)) Forget(uuid);
        UWSNetworkManager.Instance.SendRequest(new AcceptAndRejectFbInviteForSlotsRequestProto
        {
            Sender = new() { MinUserProto = TQWhiteboard.localMup, FacebookId = TQWhiteboard.localUser?.FacebookId ?? "" }, AcceptedInviteUuids = { accepted }, RejectedInviteUuids = { rejected },
        }, EventProtocolRequest.CAcceptAndRejectFbInviteForSlotsEvent, Answered);
        TQActionManager.UI.OnRequestsAcceptOrReject?.Invoke();

        // Expired or used invites stay gone without an error; other failures bring the invites
        // back through the same sorting and announcing as fresh ones.
        void Answered(string tag)
        {
            // A missing reply becomes an empty message, so the status can still be read.
            var reply = UWSNetworkManager.Instance.GetResponse<AcceptAndRejectFbInviteForSlotsResponseProto>(tag) ?? new();
            // Runs before onAgreed, so the lists are up to date when the caller goes on.
            HandleAcceptAndRejectFbInviteForSlotsResponseProto(reply);
            if (reply.Status == ResponseStatus.Success) onAgreed?.Invoke();
            else if (!IsTooLate(reply.Status)) AddInventorySlotsRequests(answered);
        }
    }

    // What the server tells, asked or not

    public void JustReceivedFriendInvite(InviteFbFriendsForSlotsResponseProto message)
    {
        if (message.Status == ResponseStatus.Success) AddInventorySlotsRequests(message.InvitesNew);
        else TQActionManager.Popup.DisplayRedError?.Invoke("Server failed to invite fb friends for slots.");
    }

    public void HandleAcceptAndRejectFbInviteForSlotsResponseProto(AcceptAndRejectFbInviteForSlotsResponseProto message)
    {
        if (message.Status == ResponseStatus.Success) AddInventorySlotsRequests(message.AcceptedInvites);
        else if (!IsTooLate(message.Status)) TQActionManager.Popup.DisplayRedError?.Invoke("Server failed to accept/reject slot invites.");
    }

    protected override void OnCreate() => instance = this;

    static bool IsTooLate(ResponseStatus status) => status is ResponseStatus.FailExpired or ResponseStatus.FailAlreadyBeenUsed;

    void Forget(string uuid)
    {
        fbUnacceptedRequestsFromFriends.RemoveAll(invite => invite.InviteUuid == uuid);
        fbAcceptedRequestsFromMe.RemoveAll(invite => invite.InviteUuid == uuid);
    }
}
