/*
 * Routes server messages by their type to the manager that handles them. UWSNetworkManager asks
 * AnswersNothing on arrival: those types skip the reply table and go straight to the push queue.
 * Other messages are filed as replies, and are queued as well only if no handler is registered for
 * their tag. Once a frame its Update runs the reply handlers and then calls Deliver on the main
 * thread for each queued message, inside a guard that logs exceptions.
 */
using Com.Sorvik.Proto;
using Google.Protobuf;

namespace Brindlecove;

/// <summary>Who hears of what the server sends unasked, and of replies that nobody handles himself.</summary>
static class PushedMessages
{
    /// <summary>Messages that are never a reply, so that nobody looks for them among the replies.</summary>
    public static bool AnswersNothing(IMessage? message) => message is UpdateClientUserResponseProto
        or PurgeClientStaticDataResponseProto or ReceivedGroupChatResponseProto or ForceLogoutResponseProto;

    /// <summary>Hands a message to its subsystem. One that is not there yet learns everything from the start-up.</summary>
    public static void Deliver(string tag, IMessage message)
    {
        // There is no default case: a type not listed here passes without effect, though as a
        // reply it still lies in the reply table for whoever takes it by tag. A newly pushed type
        // therefore needs its own case.
        switch (message)
        {
            // The tag goes along because the manager compares it with
            // BypassResourceCapacityCheckTag to decide whether this one update may exceed the
            // storage limits.
            case UpdateClientUserResponseProto update: TQUpdateUserClientManager.Instance.UpdateUserClient(tag, update); break;
            // Used without a null test, so the data manager has to exist before this message is
            // delivered.
            case PurgeClientStaticDataResponseProto data: TQDataManager.instance.LoadStaticData(data); break;
            case ForceLogoutResponseProto logout: ZIVLoader.instance?.HandleForceLogout(logout); break;
            case SendAdminMessageResponseProto news: UWSNetworkManager.Instance.ShowAdminMessage(news); break;

            // Group posts are listed in AnswersNothing and come only this way. A private post may
            // also be a reply, and then gets here only if its tag has no handler.
            case ReceivedGroupChatResponseProto post: TQChatManager.instance?.ReceiveGroupChatMessage(post); break;
            case PrivateChatPostResponseProto post: TQChatManager.instance?.ReceivePrivateChatMessage(post); break;
            case BeginClanAvengingResponseProto begin: TQChatManager.instance?.HandleBeginClanAvengingResponseProto(begin); break;
            case EndClanAvengingResponseProto end: TQChatManager.instance?.HandleEndClanAvengingResponseProto(end); break;
            case CollectGiftResponseProto gift: TQChatManager.instance?.HandleCollectGiftResponseProto(gift); break;
            case DeleteGiftResponseProto gift: TQChatManager.instance?.HandleDeleteGiftResponseProto(gift); break;
            case ReceivedGiftResponseProto gift:
                // An unset scope reads as 0 and is turned into Private, so the chat manager never
                // gets 0 from here. This changes the message itself, and the reply table may hold
                // the same object.
                if (gift.Scope == 0) gift.Scope = ChatScope.Private;
                TQChatManager.instance?.HandleReceivedGiftResponseProto(gift);
                break;

            // For the clan messages a registered reply handler takes precedence: the message then
            // goes to that handler alone and does not reach the clan manager through this switch.
            case GiveClanHelpResponseProto help: TQClanManager.instance?.HandleGiveClanHelpResponseProto(help); break;
            case SolicitClanHelpResponseProto help: TQClanManager.instance?.HandleSolicitClanHelpResponseProto(help); break;
            case EndClanHelpResponseProto help: TQClanManager.instance?.HandleEndClanHelpResponseProto(help); break;
            case RequestJoinClanResponseProto join: TQClanManager.instance?.HandleRequestJoinClanResponseProto(join); break;
            case RetractRequestJoinClanResponseProto join: TQClanManager.instance?.HandleRetractRequestJoinClanResponseProto(join); break;
            case ApproveOrRejectRequestToJoinClanResponseProto join: TQClanManager.instance?.HandleApproveOrRejectRequestToJoinClanResponseProto(join); break;
            case RetrieveClanDataResponseProto data: TQClanManager.instance?.HandleOnReceivedClanData(data); break;
            case TransferClanOwnershipResponseProto leader: TQClanManager.instance?.HandleTransferClanOwnershipResponseProto(leader); break;
            case LeaveClanResponseProto leave: TQClanManager.instance?.HandleLeaveClanResponseProto(leave); break;
            case BootPlayerFromClanResponseProto boot: TQClanManager.instance?.HandleBootPlayerFromClanResponseProto(boot); break;
            case FulfillTeamDonationSolicitationResponseProto gift: TQClanManager.instance?.HandleFulfillTeamDonationSolicitationResponse(gift); break;
            case SolicitTeamDonationResponseProto wish: TQClanManager.instance?.HandleSolicitTeamDonationResponseProto(wish); break;
            case VoidTeamDonationSolicitationResponseProto wish: TQClanManager.instance?.HandleVoidTeamDonationSolicitationResponseProto(wish); break;
            case PromoteDemoteClanMemberResponseProto member:
                // Each status is filled in separately, before the handler sees it: with 0 as the
                // new status and a nonzero previous one, only the new one becomes Member.
                if (member.UserClanStatus == 0) member.UserClanStatus = UserClanStatus.Member;
                if (member.PrevUserClanStatus == 0) member.PrevUserClanStatus = UserClanStatus.Member;
                TQClanManager.instance?.HandlePromoteDemoteClanMemberResponseProto(member);
                break;

            case AcceptAndRejectFbInviteForSlotsResponseProto answer: TQRequestManager.instance?.HandleAcceptAndRejectFbInviteForSlotsResponseProto(answer); break;
            case InviteFbFriendsForSlotsResponseProto invite: TQRequestManager.instance?.JustReceivedFriendInvite(invite); break;
            case UpdateMiniEventResponseProto update: TQMiniEventManager.instance?.HandleUpdateMiniEventResponseProto(update); break;
            case SetFacebookIdResponseProto id: TQFacebookManager.instance?.HandleSetFacebookIdResponseProto(id); break;
            // As with the managers above, a message that comes while the instance is null is
            // dropped, not kept for later.
            case EarnFreeDiamondsResponseProto gems: TQAdNetworkManager.Instance?.HandleEarnFreeDiamondsResponse(gems); break;
        }
    }
}
