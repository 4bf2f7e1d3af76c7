using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

[Pending("the clan")]
public sealed class TQClanManager : Component
{
    public static TQClanManager? instance;

    /// <summary>Takes what squad mates have lent for battles.</summary>
    public void ReBuildClanDonatedZindle() { }

    /// <summary>The helps asked for and given; none before the clan is known.</summary>
    public static TQClanHelpUtil? clanHelpUtil;

    /// <summary>The Zindles that clan mates ask for, and those lent already.</summary>
    public readonly List<ClanMemberTeamDonationProto> teamDonations = [];

    /// <summary>What the player has asked for.</summary>
    public ClanMemberTeamDonationProto? MyTeamDonation =>
        teamDonations.Find(static asked => string.Equals(asked.Solicitor?.UserUuid, TQWhiteboard.localMup?.UserUuid, StringComparison.OrdinalIgnoreCase));

    public bool isInClan => false;

    public bool HelpAlreadyRequested(GameActionType action, string userDataUuid) => false;

    /// <summary>Asks the clan to help with something that takes its time.</summary>
    public void DoSolicitClanHelp(GameActionType action, int staticDataId, string userDataUuid, int maxHelpers, Action onAsked) { }

    /// <summary>Takes back what a player asked for.</summary>
    public void InvalidateSolicitation(ClanMemberTeamDonationProto? asked) { }

    public void Init(List<FullUserClanProto> clans) { }

    /// <summary>The town stands: what the clan has lent goes for a walk there, and requests whose time is over end.</summary>
    public void UpdateClanDataAndCleanup() { }

    public void HandleLeaveClanResponseProto(LeaveClanResponseProto message) { }
    public void HandleRequestJoinClanResponseProto(RequestJoinClanResponseProto message) { }
    public void HandleRetractRequestJoinClanResponseProto(RetractRequestJoinClanResponseProto message) { }
    public void HandleApproveOrRejectRequestToJoinClanResponseProto(ApproveOrRejectRequestToJoinClanResponseProto message) { }
    public void HandleTransferClanOwnershipResponseProto(TransferClanOwnershipResponseProto message) { }
    public void HandleBootPlayerFromClanResponseProto(BootPlayerFromClanResponseProto message) { }
    public void HandlePromoteDemoteClanMemberResponseProto(PromoteDemoteClanMemberResponseProto message) { }
    public void HandleSolicitClanHelpResponseProto(SolicitClanHelpResponseProto message) { }
    public void HandleGiveClanHelpResponseProto(GiveClanHelpResponseProto message) { }
    public void HandleEndClanHelpResponseProto(EndClanHelpResponseProto message) { }
    public void HandleSolicitTeamDonationResponseProto(SolicitTeamDonationResponseProto message) { }
    public void HandleFulfillTeamDonationSolicitationResponse(FulfillTeamDonationSolicitationResponseProto message) { }
    public void HandleVoidTeamDonationSolicitationResponseProto(VoidTeamDonationSolicitationResponseProto message) { }
    public void HandleOnReceivedClanData(RetrieveClanDataResponseProto message) { }

    protected override void OnCreate() => instance = this;
}
