using Com.Sorvik.Proto;
using Talcor;

namespace Brindlecove;

// Squad mates lend one another a Zindle for one battle. It walks through the town of the one who asked, and fights as the fourth.
public sealed partial class TQClanManager
{
    /// <summary>How long the squad sees who has lent what.</summary>
    const long ShownMilliseconds = 5000;

    /// <summary>The Zindles that squad mates ask for, and those lent already: one request for each player, the newest last.</summary>
    public readonly List<ClanMemberTeamDonationProto> teamDonations = [];

    /// <summary>What the player is lending, until the server has said what comes of it.</summary>
    readonly HashSet<string> lending = [];

    /// <summary>What the player has asked for.</summary>
    public ClanMemberTeamDonationProto? MyTeamDonation => teamDonations.Find(static asked => TQWhiteboard.IsMe(asked.Solicitor));

    /// <summary>What the squad's chat shows: open requests, and for some seconds those that were just answered.</summary>
    public IEnumerable<ClanMemberTeamDonationProto> ShownTeamDonations => teamDonations.Where(static asked =>
        !asked.IsFulfilled || asked.Donations is [var lent, ..] && TQUtil.timeNowMillis - lent.TimeOfCreation < ShownMilliseconds);

    public bool IsLendingTo(ClanMemberTeamDonationProto asked) => lending.Contains(asked.DonationUuid);

    /// <summary>Asks the squad for a Zindle.</summary>
    public string SolicitTeamDonation(string message, int gems, Action<bool>? onAnswered) => Ask<SolicitTeamDonationResponseProto>(new SolicitTeamDonationRequestProto
    {
        Sender = TQWhiteboard.localMup, Msg = message, PowerLimit = TQBuildingManager.currClanHouse?.TeamDonationPowerLimit ?? 0, ClientTime = TQUtil.timeNowMillis, GemsSpent = gems,
    }, HandleSolicitTeamDonationResponseProto, onAnswered);

    /// <summary>Lends one of the player's Zindles.</summary>
    public void FulfillTeamDonation(ClanMemberTeamDonationProto asked, PZMonster zindle)
    {
        if (!lending.Add(asked.DonationUuid)) return;
        Ask<FulfillTeamDonationSolicitationResponseProto>(new FulfillTeamDonationSolicitationRequestProto
        {
            Sender = TQWhiteboard.localMup, Fump = zindle.userMonster, ClientTime = TQUtil.timeNowMillis, Solicitation = asked,
        }, HandleFulfillTeamDonationSolicitationResponse, isDone =>
        {
            lending.Remove(asked.DonationUuid);
            if (isDone) TQMiniEventManager.instance?.checkClanDonate(TQMath.CalculateMonsterStrength(zindle));
            TellDonationsChanged();
        });
        TellDonationsChanged();
    }

    /// <summary>The Zindle is used, or not wanted any more.</summary>
    public void InvalidateSolicitation(ClanMemberTeamDonationProto? asked)
    {
        if (asked is null) return;
        Ask<VoidTeamDonationSolicitationResponseProto>(new VoidTeamDonationSolicitationRequestProto { Sender = TQWhiteboard.localMup, Solicitations = { asked } },
            HandleVoidTeamDonationSolicitationResponseProto, null);
    }

    /// <summary>Takes along into battle what a squad mate has lent.</summary>
    public void ReBuildClanDonatedZindle() =>
        TQMonsterManager.instance?.clanDonatedMonster = MyTeamDonation is { Donations: [var lent, ..] } ? new PZMonster(lent) { isDonatedMonster = true } : null;

    public void AddClanTeamDonations(IReadOnlyCollection<ClanMemberTeamDonationProto> donations)
    {
        if (donations.Count == 0) return;
        var isJustLent = false;
        foreach (var asked in donations)
        {
            var before = teamDonations.Find(other => TQClanHelp.Same(other.Solicitor?.UserUuid, asked.Solicitor?.UserUuid));
            if (before is not null) Forget(before);
            teamDonations.Add(asked);
            if (before is { IsFulfilled: false } && asked is { IsFulfilled: true, Donations: [var lent, ..] })
            {
                isJustLent = true;
                TellLent(asked, lent);
            }
            if (!TQWhiteboard.IsMe(asked.Solicitor)) continue;
            Walk(asked, comes: true);
            MessageBroker.Publish(Messages.MY_CLAN_TEAM_DONATION_CHANGED_NOTIFICATION);
        }
        TellDonationsChanged();
        if (isJustLent) After((ShownMilliseconds + 1000) / 1000f, TellDonationsChanged);
    }

    // What the server tells, the player and squad mates alike

    public bool HandleSolicitTeamDonationResponseProto(SolicitTeamDonationResponseProto message)
    {
        if (message is not { Status: ResponseStatus.Success, Solicitation: { } asked }) return Refuse("Server failed to solicit team donation.");
        AddClanTeamDonations([asked]);
        TQAnalyticsManager.instance?.LogRequestZindle();
        return true;
    }

    public bool HandleFulfillTeamDonationSolicitationResponse(FulfillTeamDonationSolicitationResponseProto message)
    {
        if (message.Status == ResponseStatus.FailAlreadyFulfilled) return Fail("Sorry, this team donation request has already been fulfilled.");
        if (message is not { Status: ResponseStatus.Success, Solicitation: { } asked }) return Refuse("Server failed to fulfill team donation.");
        AddClanTeamDonations([asked]);
        if (asked.Donations is [var lent, ..] && TQMonsterManager.instance?.GetMonsterByMonsterUUID(lent.MonsterForUserUuid) is { } mine)
            mine.currHP = 0;
        MessageBroker.Publish(Messages.MY_TEAM_CHANGED_NOTIFICATION);
        return true;
    }

    public bool HandleVoidTeamDonationSolicitationResponseProto(VoidTeamDonationSolicitationResponseProto message)
    {
        if (message.Status != ResponseStatus.Success) return Refuse("Server failed to void team donation.");
        RemoveDonations(asked => message.ClanTeamDonateUuid.Contains(asked.DonationUuid));
        return true;
    }

    void RemoveDonations(Predicate<ClanMemberTeamDonationProto> isGone)
    {
        if (teamDonations.FindAll(isGone) is not { Count: > 0 } gone) return;
        foreach (var asked in gone) Forget(asked);
        if (gone.Exists(static asked => TQWhiteboard.IsMe(asked.Solicitor))) MessageBroker.Publish(Messages.MY_CLAN_TEAM_DONATION_CHANGED_NOTIFICATION);
        TellDonationsChanged();
    }

    void Forget(ClanMemberTeamDonationProto asked)
    {
        teamDonations.Remove(asked);
        if (TQWhiteboard.IsMe(asked.Solicitor)) Walk(asked, comes: false);
    }

    // What the player has lent to others has the same uuid there, and stays in the player's own town.
    void Walk(ClanMemberTeamDonationProto asked, bool comes)
    {
        if (!isTownLoaded || asked.Donations is not [var lent, ..] || TQBuildingManager.instance is not { } town) return;
        if (comes) town.AddMonsterToScene(new PZMonster(lent), town.playerUnits);
        else town.RemoveMonsterFromScene(lent.MonsterForUserUuid, town.playerUnits);
    }

    static void TellLent(ClanMemberTeamDonationProto asked, UserMonsterSnapshotProto lent)
    {
        var zindle = TQDataManager.instance.Get<MonsterProto>(lent.MonsterId)?.DisplayName ?? "Hero";
        TQSolvaneManager.instance?.RecordZindleDonated(asked.Solicitor?.UserUuid ?? "", TQWhiteboard.localMup?.Clan?.Name ?? "", zindle, lent.CurrentLvl);
        if (TQWhiteboard.IsMe(asked.Solicitor)) Tell($"{Safe(lent.User?.Name)} just donated a Level {lent.CurrentLvl} {zindle} to your team!");
    }

    static void TellDonationsChanged() => MessageBroker.Publish(Messages.CLAN_TEAM_DONATIONS_CHANGED_NOTIFICATION);

    static bool Refuse(string text)
    {
        TQPopupManager.CreatePopup(text);
        return false;
    }
}
