/*
 * Builds the requests by which the player changes or looks up squads. Changes go through Ask,
 * which gets the request, the handler that applies the answer to the local state, and a callback
 * that hears whether it was done. Lookups go through Retrieve instead, which changes no squad
 * state and hands over the reply or null. CreateClan also ties a payment to its request, by the
 * tag that Ask returns.
 */
using Com.Sorvik.Proto;
using GrabType = Com.Sorvik.Proto.RetrieveClanInfoRequestProto.Types.ClanInfoGrabType;

namespace Brindlecove;

// What the player asks the server to change, or to tell. Whoever calls hears of the answer in any case, and is free again.
public sealed partial class TQClanManager
{
    /// <summary>Founds a squad with what the player has paid, and gives that back when the server refuses.</summary>
    public void CreateClan(CreateClanRequestProto squad, int cash, int gems, Action<bool>? onAnswered)
    {
        (squad.Sender, squad.CashChange, squad.GemsSpent) = (TQWhiteboard.localMup, -cash, gems);
        // The callback needs the tag that Ask returns only after taking the callback. It therefore
        // captures this variable, which has to hold the real tag by the time the answer is
        // handled.
        var tag = "";
        tag = Ask<CreateClanResponseProto>(squad, HandleCreateClanResponseProto, isDone =>
        {
            Payment.Settle(tag, isDone);
            if (isDone) TellFounded(squad, cash);
            onAnswered?.Invoke(isDone);
        });
        // Filed under the same tag by which Settle finds it. For a price of 500 the request
        // carries a CashChange of -500, while the payment is filed as 500.
        Payment.File(tag, ResourceType.Cash, cash, gems);
    }

    /// <summary>
    /// Nothing changes locally until the answer comes; the handler then clears the squad through
    /// Leave.
    /// </summary>
    public void LeaveClan(Action<bool>? onAnswered) =>
        Ask<LeaveClanResponseProto>(new LeaveClanRequestProto { Sender = TQWhiteboard.localMup }, HandleLeaveClanResponseProto, onAnswered);

    /// <summary>Joins a squad that is open to all, and applies to any other.</summary>
    public void JoinOrApplyToClan(string clanUuid, Action<bool>? onAnswered) => Ask<RequestJoinClanResponseProto>(
        new RequestJoinClanRequestProto { Sender = TQWhiteboard.localMup, ClanUuid = clanUuid, ClientTime = TQUtil.timeNowMillis }, HandleRequestJoinClanResponseProto, onAnswered);

    /// <summary>
    /// The application stays in pendingClanInvites until the server confirms, so a failed
    /// retraction leaves it noted.
    /// </summary>
    public void RetractJoinRequest(string clanUuid, Action<bool>? onAnswered) => Ask<RetractRequestJoinClanResponseProto>(
        new RetractRequestJoinClanRequestProto { Sender = TQWhiteboard.localMup, ClanUuid = clanUuid }, HandleRetractRequestJoinClanResponseProto, onAnswered);

    public void ApproveOrRejectRequestToJoinClan(string requesterUuid, bool accept, Action<bool>? onAnswered)
    {
        // No request is sent without a squad, but the callback is still called, so that the caller
        // does not wait for an answer that cannot come.
        if (!isInClan)
        {
            onAnswered?.Invoke(Fail("Attempting to respond to clan request while not clan leader."));
            return;
        }
        // Taken now, because the player's squad may be another by the time the answer arrives.
        var clan = TQWhiteboard.localMup?.Clan?.Name ?? "";
        Ask<ApproveOrRejectRequestToJoinClanResponseProto>(new ApproveOrRejectRequestToJoinClanRequestProto
        {
            Sender = TQWhiteboard.localMup, RequesterUuid = requesterUuid, Accept = accept,
        }, HandleApproveOrRejectRequestToJoinClanResponseProto, isDone =>
        {
            // Records the decision for the one who made it; the applicant's side is recorded in
            // the response handler.
            if (isDone && accept) TQSolvaneManager.instance?.RecordSquadRequestAccept(clan, requesterUuid);
            else if (isDone) TQSolvaneManager.instance?.RecordSquadRequestReject(clan, requesterUuid);
            onAnswered?.Invoke(isDone);
        });
    }

    public void TransferClanOwnership(string newClanOwnerUuid, Action<bool>? onAnswered) => Ask<TransferClanOwnershipResponseProto>(
        new TransferClanOwnershipRequestProto { Sender = TQWhiteboard.localMup, ClanOwnerUuidNew = newClanOwnerUuid }, HandleTransferClanOwnershipResponseProto, onAnswered);

    public void BootPlayerFromClan(string playerUuid, Action<bool>? onAnswered) => Ask<BootPlayerFromClanResponseProto>(
        new BootPlayerFromClanRequestProto { Sender = TQWhiteboard.localMup, PlayerToBootUuid = playerUuid }, HandleBootPlayerFromClanResponseProto, onAnswered);

    /// <summary>
    /// clanStatus is the rank wanted. Whether that is a step up or down is worked out by the
    /// handler, from the old and new rank in the answer.
    /// </summary>
    public void PromoteDemoteClanMember(string playerUuid, UserClanStatus clanStatus, Action<bool>? onAnswered) => Ask<PromoteDemoteClanMemberResponseProto>(
        new PromoteDemoteClanMemberRequestProto { Sender = TQWhiteboard.localMup, VictimUuid = playerUuid, UserClanStatus = clanStatus }, HandlePromoteDemoteClanMemberResponseProto, onAnswered);

    /// <summary>Changes what differs from the squad as it is.</summary>
    public void EditClan(FullClanProto clan, string description, bool requestNeeded, int iconId, Action<bool>? onAnswered)
    {
        // Each value travels with a flag, since an empty text, false or 0 alone would look like a
        // field left unset. If only the icon goes from 3 to 5, just IsChangeIcon and IconId = 5
        // are set. With no difference the request still goes out, without flags.
        var request = new ChangeClanSettingsRequestProto { Sender = TQWhiteboard.localMup };
        if (description != clan.Description) (request.IsChangeDescription, request.DescriptionNow) = (true, description);
        if (requestNeeded != clan.RequestToJoinRequired) (request.IsChangeJoinType, request.RequestToJoinRequired) = (true, requestNeeded);
        if (iconId != clan.ClanIconId) (request.IsChangeIcon, request.IconId) = (true, iconId);
        Ask<ChangeClanSettingsResponseProto>(request, HandleChangeClanSettingsResponseProto, onAnswered);
    }

    /// <summary>Squads whose name holds the text, or for nothing some that would fit the player.</summary>
    /// <param name="onFound">Gets none when there is no answer.</param>
    public void SearchClanListing(string search, Action<IReadOnlyList<FullClanProtoWithClanSize>?> onFound) =>
        Retrieve(new() { ClanName = search, GrabType = GrabType.ClanInfo, IsForBrowsingList = true }, reply => onFound(reply is null ? null : [.. reply.ClanInfo.Take(MAX_CLANS)]));

    /// <summary>One squad with its members.</summary>
    /// <param name="onFound">Gets none when there is no answer, or no such squad.</param>
    public void GetClanDetails(string clanUuid, Action<RetrieveClanInfoResponseProto?> onFound) =>
        Retrieve(new() { ClanUuid = clanUuid, GrabType = GrabType.All }, reply => onFound(reply is { ClanInfo.Count: > 0 } ? reply : null));

    /// <summary>
    /// Fills in the sender for both lookups and calls onFound once the answer is handled, whether
    /// it succeeded or not.
    /// </summary>
    static void Retrieve(RetrieveClanInfoRequestProto request, Action<RetrieveClanInfoResponseProto?> onFound)
    {
        request.Sender = TQWhiteboard.localMup;
        UWSNetworkManager.Instance.SendRequest(request, EventProtocolRequest.CRetrieveClanInfoEvent, tag =>
        {
            var reply = UWSNetworkManager.Instance.GetResponse<RetrieveClanInfoResponseProto>(tag);
            if (reply is not { Status: ResponseStatus.Success }) TQUtil.LogWarning($"Problem searching clans: {reply?.Status}");
            // A missing reply and a refused one both become null, so callers have a single case of
            // failure to check.
            onFound(reply is { Status: ResponseStatus.Success } ? reply : null);
        });
    }
}
