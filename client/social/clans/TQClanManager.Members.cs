/*
 * Carries out the server's answers about squad membership. A handler weighs the status and whether
 * the news concerns the player or a squad mate: the player's own changes go through Enter, Leave
 * or SetRank, while a mate's change mostly brings a message and a refresh. userClanUuid,
 * CurrentClanStatus, playerClan and pendingClanInvites have to agree with one another, so Enter
 * and Leave set them together. They are written before TellChanged and OnPlayerClanChange, so that
 * whoever listens reads the new state.
 */
using Com.Sorvik.Proto;
using Engine;
using Talcor;

namespace Brindlecove;

// What the server says about members: the answers to the player's requests, and what others do. Each tells whether it was done.
public sealed partial class TQClanManager
{
    public bool HandleRequestJoinClanResponseProto(RequestJoinClanResponseProto message)
    {
        var isOwn = TQWhiteboard.IsMe(message.Sender);
        switch (message.Status)
        {
            // The guarded case takes the player's own answer; when a squad mate is the sender, the
            // same status drops to the unguarded case below.
            case ResponseStatus.SuccessJoin when isOwn:
                TQAnalyticsManager.instance?.LogSquadJoined(message.MinClan?.Name ?? "");
                // Without MinClan the uuid alone has to do, and without a Requester the player
                // enters as a Member.
                Enter(message.MinClan ?? new() { ClanUuid = message.ClanUuid }, message.Requester?.ClanStatus ?? UserClanStatus.Member);
                return true;
            case ResponseStatus.SuccessJoin:
                TellOthersChanged();
                return Tell($"{Safe(message.Requester?.Sender?.Name)} has just joined your squad. Go say hi!");
            case ResponseStatus.SuccessRequest when isOwn:
                // The check keeps a repeated answer from noting the same squad twice.
                if (!HasRequestedClan(message.ClanUuid)) pendingClanInvites.Add(message.ClanUuid);
                TellChanged();
                return true;
            case ResponseStatus.SuccessRequest:
                // An application is news only for those who lead. For the others the answer still
                // counts as done, hence true without a message.
                if (!IsLeading) return true;
                TellOthersChanged();
                return Tell($"{Safe(message.Sender?.Name)} has just requested to join your squad!");
            case ResponseStatus.FailClanIsFull: return Fail("Sorry, this squad is full. Please try another.");
            default: return Fail("Server failed to request to join squad request.");
        }
    }

    public bool HandleRetractRequestJoinClanResponseProto(RetractRequestJoinClanResponseProto message)
    {
        if (message.Status != ResponseStatus.Success)
        {
            // A failed retraction goes to the log alone, and the noted application stays as it
            // was.
            TQUtil.LogWarning($"Problem retracting join request: {message.Status}");
            return false;
        }
        if (!TQWhiteboard.IsMe(message.Sender)) TellOthersChanged();
        else
        {
            pendingClanInvites.Remove(message.ClanUuid);
            TellChanged();
        }
        return true;
    }

    public bool HandleApproveOrRejectRequestToJoinClanResponseProto(ApproveOrRejectRequestToJoinClanResponseProto message)
    {
        switch (message.Status)
        {
            case ResponseStatus.Success: break;
            case ResponseStatus.FailAlreadyInClan or ResponseStatus.FailNotAuthorized: return Fail("Hmm, it seems that this user has already joined another squad.");
            case ResponseStatus.FailClanIsFull: return Fail("Your squad is full. Boot a member and try again.");
            default: return Fail("Server failed to respond to squad request.");
        }
        // Requester is the one who applied, so isOwn means that the player was accepted or turned
        // away, not that the player decided.
        var (clan, isOwn) = (message.MinClan ?? new(), TQWhiteboard.IsMe(message.Requester));
        if (!isOwn)
        {
            TellOthersChanged();
            if (message.Accept) Tell($"{Safe(message.Requester?.Name)} has just joined your squad. Go say hi!");
        }
        else if (message.Accept)
        {
            // Enter empties pendingClanInvites, so only the rejection below has to remove its
            // single uuid.
            Enter(clan, UserClanStatus.Member);
            Tell($"You have just been accepted to {Safe(clan.Name)}!");
            TQSolvaneManager.instance?.RecordSquadRequestAccept("", message.Requester!.UserUuid);
        }
        else
        {
            pendingClanInvites.Remove(clan.ClanUuid);
            TellChanged();
            TQSolvaneManager.instance?.RecordSquadRequestReject(clan.Name, message.Requester!.UserUuid);
        }
        return true;
    }

    public bool HandleLeaveClanResponseProto(LeaveClanResponseProto message)
    {
        if (message.Status != ResponseStatus.Success) return Fail("Server failed to leave squad.");
        if (TQWhiteboard.IsMe(message.Sender)) Leave();
        else
        {
            // Fail only shows the news here and its result is dropped: the request itself
            // succeeded, so the handler still returns true.
            Fail($"{Safe(message.Sender?.Name)} has just left your squad.");
            ForgetMate(message.Sender?.UserUuid ?? "");
        }
        return true;
    }

    public bool HandleBootPlayerFromClanResponseProto(BootPlayerFromClanResponseProto message)
    {
        if (message.Status != ResponseStatus.Success) return Fail("Server failed to boot player from squad.");
        if (TQWhiteboard.IsMe(message.PlayerToBoot))
        {
            // Read before Leave, which clears the squad on the whiteboard and with it the name
            // that the message needs.
            var clan = TQWhiteboard.localUser?.Clan?.Name;
            Leave();
            if (!string.IsNullOrEmpty(clan)) Fail($"You have just been booted from {Safe(clan)}.");
        }
        else
        {
            Fail($"{Safe(message.PlayerToBoot?.Name)} has just been booted from the squad.");
            ForgetMate(message.PlayerToBoot?.UserUuid ?? "");
        }
        return true;
    }

    public bool HandleTransferClanOwnershipResponseProto(TransferClanOwnershipResponseProto message)
    {
        if (message.Status != ResponseStatus.Success) return Fail("Server failed to transfer squad ownership.");
        if (message.MinClan is { } clan) TQWhiteboard.MinimumClanUpdate(clan);
        // Ownership moves between two players: the new owner becomes Leader, and the sender who
        // gave it away becomes JuniorLeader. Any other member keeps the present rank and just gets
        // the news.
        var isLeader = TQWhiteboard.IsMe(message.ClanOwnerNew);
        if (isLeader) SetRank(UserClanStatus.Leader);
        else if (TQWhiteboard.IsMe(message.Sender)) SetRank(UserClanStatus.JuniorLeader);
        TellOthersChanged();
        return Tell(isLeader ? "You have just become the new squad leader!" : $"{Safe(message.ClanOwnerNew?.Name)} has just become the new squad leader!");
    }

    public bool HandlePromoteDemoteClanMemberResponseProto(PromoteDemoteClanMemberResponseProto message)
    {
        if (message.Status != ResponseStatus.Success) return Fail("Server failed to promote or demote player from squad.");
        var (rank, before) = (message.UserClanStatus, message.PrevUserClanStatus);
        // A larger value of UserClanStatus counts as a lower rank, so a rise in the number is a
        // demotion.
        var isDemoted = before < rank;
        // A demotion to Member is recorded with Member, the new rank; a promotion from Captain
        // with Captain, the old one.
        Record(message.Victim?.UserUuid ?? "", isDemoted, isDemoted ? rank : before);
        var isOwn = TQWhiteboard.IsMe(message.Victim);
        if (isOwn) SetRank(rank);
        TellOthersChanged();
        // The part that both wordings share; the next line puts "You have" or the escaped name in
        // front of it.
        var news = $"just been {(isDemoted ? "demoted" : "promoted")} to {StringForClanStatus(rank)}{(isDemoted ? "." : "!")}";
        news = isOwn ? $"You have {news}" : $"{Safe(message.Victim?.Name)} has {news}";
        if (isDemoted) Fail(news);
        else Tell(news);
        return true;
    }

    bool HandleCreateClanResponseProto(CreateClanResponseProto message)
    {
        if (message is { Status: ResponseStatus.Success, ClanInfo: { } clan })
        {
            Enter(clan, UserClanStatus.Leader);
            return true;
        }
        TQUtil.LogWarning($"Problem creating squad: {message.Status}");
        // The refusals that the player can mend by choosing another name, tag or text get their
        // own wording; any other status gets the general one.
        TQPopupManager.CreatePopup("Notification", message.Status switch
        {
            ResponseStatus.FailNameTaken => "Sorry, This name is already in use.",
            ResponseStatus.FailTagTaken => "Sorry, This tag is already in use.",
            ResponseStatus.FailNotValidLanguage => "Sorry, The squad name or description contains profanity.",
            _ => "Sorry, Something went wrong! Please try again.",
        }, ["Okay"], ["greenmenuoption"], [static () => TQActionManager.Popup.CloseTopPopupLayer?.Invoke()], "green", b_localiseText: false, topCloseButton: false);
        return false;
    }

    bool HandleChangeClanSettingsResponseProto(ChangeClanSettingsResponseProto message)
    {
        if (message is not { Status: ResponseStatus.Success, MinClan: { } clan })
        {
            TQUtil.LogWarning($"Problem changing clan description: {message.Status}");
            return Fail("Server failed to change squad settings.");
        }
        TQWhiteboard.MinimumClanUpdate(clan);
        // Uuid and rank are the same as before, but the icon may be new, and this event is what
        // makes TQClanIcon draw it.
        TQActionManager.Clan.OnPlayerClanChange?.Invoke(clan.ClanUuid, CurrentClanStatus, clan.ClanIconId);
        return true;
    }

    // The one way in, for founding, joining and being accepted.
    void Enter(MinimumClanProto clan, UserClanStatus rank)
    {
        // Applications to other squads no longer matter once the player is in one.
        pendingClanInvites.Clear();
        // Must come before SetRank, which copies userClanUuid into playerClan.
        userClanUuid = clan.ClanUuid;
        SetRank(rank);
        TQWhiteboard.MinimumClanUpdate(clan);
        // Existing help data is kept and only pointed at the new squad; UpdateClanData is called
        // when there is none yet.
        if (clanHelpUtil is { } helps) helps.clanUuid = userClanUuid;
        else UpdateClanData(null);
        TellChanged();
        TQActionManager.Clan.OnPlayerClanChange?.Invoke(userClanUuid, rank, clan.ClanIconId);
    }

    // The one way out, for leaving, being booted and the end of a squad.
    void Leave()
    {
        pendingClanInvites.Clear();
        (userClanUuid, CurrentClanStatus, playerClan) = ("", 0, null);
        TQWhiteboard.MinimumClanUpdate(null);
        UpdateClanData(null);
        // The predicate accepts every request, so the list is emptied. Forget also takes a Zindle
        // lent to the player out of the town, if the town is loaded.
        RemoveDonations(static _ => true);
        TellChanged();
        // Icon id 0 is what turns TQClanIcon to its sprite for players without a squad.
        TQActionManager.Clan.OnPlayerClanChange?.Invoke("", UserClanStatus.Member, 0);
    }

    void SetRank(UserClanStatus rank)
    {
        CurrentClanStatus = rank;
        // Built anew from userClanUuid and the given rank, so a caller that changes the squad has
        // to set the uuid first.
        playerClan = new() { UserUuid = TQWhiteboard.localMup?.UserUuid ?? "", ClanUuid = userClanUuid, Status = rank };
    }

    void ForgetMate(string userUuid)
    {
        // Someone who is gone can neither be helped nor be lent a Zindle, so both kinds of request
        // go before the views are refreshed.
        clanHelpUtil?.RemoveClanHelpsForUserUuid(userUuid);
        RemoveDonations(asked => TQClanHelp.Same(asked.Solicitor?.UserUuid, userUuid));
        TellOthersChanged();
    }

    // What players have written is no code.
    static string Safe(string? name) => TextLayout.Escape(name ?? "");

    /// <summary>The player's squad, rank or applications have changed.</summary>
    static void TellChanged() => MessageBroker.Publish(Messages.GAMESTATE_UPDATE_NOTIFICATION);

    /// <summary>Whoever looks at the player's squad looks at it anew.</summary>
    static void TellOthersChanged()
    {
        // The general notice goes out even when no detail screen exists; the refresh is then
        // skipped.
        TellChanged();
        TQClanDetailScreen.instance?.Refresh();
    }

    static void TellFounded(CreateClanRequestProto squad, int cash)
    {
        TQAnalyticsManager.instance?.LogSquadCreated(squad.Name);
        // The last value is turned round: true stands for a squad that anyone can join without
        // applying.
        TQSolvaneManager.instance?.RecordCreateClan(cash, squad.Name, squad.Tag, $"{squad.ClanIconId}", squad.Description, !squad.RequestToJoinClanRequired);
    }

    // Demotions are counted by the new rank, promotions by the old one.
    static void Record(string userUuid, bool isDemoted, UserClanStatus rank)
    {
        if (TQSolvaneManager.instance is not { } statistics) return;
        var clan = TQWhiteboard.localMup?.Clan?.Name ?? "";
        // The flag is needed beside the rank: a demotion to Captain arrives as (true, Captain), a
        // promotion from Captain as (false, Captain). A pair without a case is not recorded.
        switch (isDemoted, rank)
        {
            case (true, UserClanStatus.Member): statistics.RecordDemoteToMember(clan, userUuid); break;
            case (true, UserClanStatus.Captain): statistics.RecordDemoteToCaptain(clan, userUuid); break;
            case (false, UserClanStatus.JuniorLeader): statistics.RecordPromoteJunior(clan, userUuid); break;
            case (false, UserClanStatus.Captain): statistics.RecordPromoteCaptain(clan, userUuid); break;
        }
    }
}
