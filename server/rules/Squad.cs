using Com.Sorvik.Proto;

namespace Brindlecove.Server;

/// <summary>
/// A squad: who belongs to it in which rank, and what its members ask of one another. All of that is kept here alone; players only have a copy of its
/// name and badge.
/// </summary>
sealed class Squad
{
    /// <summary>What squads are known by, and where they stand.</summary>
    public const string Called = "squad", Tagged = "squad tag", ByStrength = "squad";

    readonly Turn turn;
    readonly Owner owner;

    Squad(Turn turn, Owner owner) => (this.turn, this.owner) = (turn, owner);

    public string Id => Clan.ClanUuid;

    public FullClanProto Clan => owner.Get<SquadRecord>().Clan;

    /// <summary>What its members ask for.</summary>
    public ClanDataProto Data => owner.Get<ClanDataProto>();

    /// <summary>The same as members are told: whoever asks is shown as they are today.</summary>
    public ClanDataProto Told
    {
        get
        {
            var told = Data.Clone();
            foreach (var help in told.ClanHelpings) help.Mup = turn.PlayerOf(help.Mup.UserUuid).Short;
            foreach (var loan in told.ClanDonationSolicitations) loan.Solicitor = turn.PlayerOf(loan.Solicitor.UserUuid).Short;
            foreach (var call in told.ClanAvengings) (call.Defender, call.Attacker) = (turn.PlayerOf(call.Defender.UserUuid).Short, turn.FindPlayer(call.Attacker.UserUuid)?.Short ?? call.Attacker);
            return told;
        }
    }

    /// <summary>Where its members talk.</summary>
    public Owner Chat => owner;

    /// <summary>What is kept of its last wars.</summary>
    public IList<SquadWar> Wars => owner.Get<WarsOfSquad>().Wars;

    /// <summary>Members, and those who want to be.</summary>
    public IList<FullUserClanProto> All => owner.Get<SquadRecord>().Members;

    public IEnumerable<FullUserClanProto> Members => All.Where(entry => entry.Status != UserClanStatus.Requesting);

    public FullUserClanProto? Leader => Members.FirstOrDefault(entry => entry.Status == UserClanStatus.Leader);

    public int Size => All.Count(entry => entry.Status != UserClanStatus.Requesting);

    public bool IsFull => Size >= turn.Content.Constants.ClanConstants.MaxClanSize;

    public MinimumClanProto Short => new()
    {
        ClanUuid = Clan.ClanUuid, Name = Clan.Name, Tag = Clan.Tag, Description = Clan.Description, CreateTime = Clan.CreateTime, ClanIconId = Clan.ClanIconId,
        RequestToJoinRequired = Clan.RequestToJoinRequired,
    };

    public FullClanProtoWithClanSize WithSize => new() { Clan = Clan.Clone(), ClanSize = Size };

    /// <summary>None when there is no such squad, or no longer.</summary>
    public static Squad? Find(Turn turn, string id) =>
        id.Length is > 0 and <= Turn.LongestId && turn.Owner("squad", id) is var owner && owner.Get<SquadRecord>().Clan is not null ? new(turn, owner) : null;

    /// <summary>That of a player, or none.</summary>
    public static Squad? Of(Turn turn, Player player) =>
        player.User.Clan is { } clan && Find(turn, clan.ClanUuid) is { } squad && squad.Members.Any(entry => entry.UserUuid == player.Id) ? squad : null;

    public static Squad Found(Turn turn, FullClanProto clan)
    {
        var squad = new Squad(turn, turn.Owner("squad", clan.ClanUuid));
        squad.owner.Get<SquadRecord>().Clan = clan;
        turn.Change(store =>
        {
            store.Name(Called, Accounts.Key(clan.Name), clan.ClanUuid);
            store.Name(Tagged, Accounts.Key(clan.Tag), clan.ClanUuid);
        });
        return squad;
    }

    /// <summary>None for whoever is no member; those who want to be have a rank of their own.</summary>
    public FullUserClanProto? Find(string playerId) => All.FirstOrDefault(entry => entry.UserUuid == playerId);

    public UserClanStatus RankOf(Player player) => Find(player.Id)?.Status ?? UserClanStatus.DummyUserclanstatus;

    /// <summary>What a member asks to be helped with.</summary>
    public ClanHelpProto? Helping(Player player, GameActionType action, string owner) =>
        Data.ClanHelpings.FirstOrDefault(help => help.HelpType == action && help.UserDataUuid == owner && help.Mup.UserUuid == player.Id);

    /// <summary>The Zindle that a member asks for or has been lent.</summary>
    public ClanMemberTeamDonationProto? LoanOf(Player player) => Data.ClanDonationSolicitations.FirstOrDefault(loan => loan.Solicitor.UserUuid == player.Id);

    /// <summary>Makes somebody a member, who then wants to join no other squad.</summary>
    public void Enter(Player player, UserClanStatus rank)
    {
        if (Find(player.Id) is { } old) All.Remove(old);
        player.WithdrawAll(turn);
        All.Add(new FullUserClanProto { UserUuid = player.Id, ClanUuid = Id, Status = rank, RequestTime = turn.Now });
        player.User.Clan = Short;
        new Deeds(turn, player).JoinedSquad();
        Rank();
    }

    /// <summary>A member goes, and with them all that they asked for and got. The squad ends with its last one.</summary>
    public void Leave(Player player)
    {
        End(player, _ => true);
        var loans = Take(Data.ClanDonationSolicitations, loan => loan.Solicitor.UserUuid == player.Id).ConvertAll(loan => loan.DonationUuid);
        var calls = Take(Data.ClanAvengings, call => call.Defender.UserUuid == player.Id).ConvertAll(call => call.ClanAvengeUuid);
        All.Remove(Find(player.Id)!);
        player.User.Clan = null;
        if (loans.Count > 0) Tell(new VoidTeamDonationSolicitationResponseProto { Status = ResponseStatus.Success, Sender = player.Short, ClanTeamDonateUuid = { loans } });
        if (calls.Count > 0) Tell(new EndClanAvengingResponseProto { Status = ResponseStatus.Success, Sender = player.Short, ClanAvengeUuids = { calls } });
        if (Size > 0) Rank();
        else Dissolve();
    }

    /// <summary>
    /// Players may have been set back to where they were, or be gone, after their records were damaged; and a clock that was set back leaves what was
    /// asked in the future.
    /// </summary>
    public void SetRight()
    {
        foreach (var entry in All.Where(entry => turn.FindPlayer(entry.UserUuid) is not { } player || entry.Status != UserClanStatus.Requesting && player.User.Clan?.ClanUuid != Id).ToList()) All.Remove(entry);
        if (Size > 0 && Members.All(entry => entry.Status != UserClanStatus.Leader)) Members.MinBy(entry => entry.Status)!.Status = UserClanStatus.Leader;
        Take(Data.ClanHelpings, help => !IsMember(help.Mup));
        Take(Data.ClanDonationSolicitations, loan => !IsMember(loan.Solicitor));
        Take(Data.ClanAvengings, call => !IsMember(call.Defender));
        foreach (var entry in All) entry.RequestTime = Math.Min(entry.RequestTime, turn.Now);
        foreach (var help in Data.ClanHelpings) help.TimeRequested = Math.Min(help.TimeRequested, turn.Now);
        foreach (var loan in Data.ClanDonationSolicitations) loan.TimeOfSolicitation = Math.Min(loan.TimeOfSolicitation, turn.Now);
        foreach (var call in Data.ClanAvengings) call.AvengeRequestTime = Math.Min(call.AvengeRequestTime, turn.Now);

        bool IsMember(MinimumUserProto player) => Members.Any(entry => entry.UserUuid == player.UserUuid);
    }

    /// <summary>A member needs no more help with something, and the others hear of it. What was done with it stays so.</summary>
    public void End(Player player, Func<ClanHelpProto, bool> which)
    {
        var ended = Data.ClanHelpings.Where(help => help.Mup.UserUuid == player.Id && which(help)).ToList();
        foreach (var help in ended)
        {
            Note(help);
            Data.ClanHelpings.Remove(help);
        }
        if (ended.Count > 0) Tell(new EndClanHelpResponseProto { Status = ResponseStatus.Success, Sender = player.Short, ClanHelpUuids = { ended.Select(help => help.ClanHelpUuid) } }, player.Id);
    }

    /// <summary>To be called before the number of helpers changes: until now it healed as fast as before.</summary>
    public void Note(ClanHelpProto help)
    {
        if (help.HelpType == GameActionType.Heal) Hospitals.MoveAhead(turn, turn.PlayerOf(help.Mup.UserUuid), help.UserDataUuid, 0);
    }

    /// <summary>Tells those members who play, but not whoever has asked for it: they have their answer.</summary>
    public void Tell(Google.Protobuf.IMessage message, string but = "", bool onlyLeaders = false) =>
        turn.Push(Members.Where(entry => entry.UserUuid != but && (!onlyLeaders || entry.Status.Leads)).Select(entry => entry.UserUuid), message);

    /// <summary>A new badge, text or rule reaches everybody's copy, and the games of those who play.</summary>
    public void Share()
    {
        foreach (var player in Members.Select(entry => turn.PlayerOf(entry.UserUuid)))
        {
            player.User.Clan = Short;
            turn.Tell(player);
        }
    }

    public MinimumUserProtoForClans Row(FullUserClanProto entry)
    {
        var player = turn.PlayerOf(entry.UserUuid);
        return new() { Sender = player.Short, ClanStatus = entry.Status, BattlesWon = player.League.BattlesWon, TournamentScore = War.Now(turn)?.PointsOf(this, player.Id) ?? 0 };
    }

    static List<T> Take<T>(IList<T> list, Func<T, bool> which)
    {
        var taken = list.Where(which).ToList();
        foreach (var one in taken) list.Remove(one);
        return taken;
    }

    // Those who look for a squad are shown one of their own strength first.
    void Rank()
    {
        var (id, strength) = (Id, (long)Members.Average(entry => turn.PlayerOf(entry.UserUuid).User.TotalStrength));
        turn.Change(store => store.Rank(ByStrength, id, strength));
    }

    void Dissolve()
    {
        var (clan, refused) = (Clan, All.Select(entry => turn.PlayerOf(entry.UserUuid)).ToList());
        foreach (var player in refused)
        {
            player.Withdraw(turn, Id);
            turn.Push(player.Id, new ApproveOrRejectRequestToJoinClanResponseProto { Status = ResponseStatus.Success, Requester = player.Short, MinClan = Short });
        }
        turn.Change(store =>
        {
            store.Unname(Called, Accounts.Key(clan.Name));
            store.Unname(Tagged, Accounts.Key(clan.Tag));
            store.Unrank(ByStrength, clan.ClanUuid);
        });
        owner.Get<SquadRecord>().Clan = null;
    }
}

/// <summary>Wanting to join a squad. A player may want to join several.</summary>
static class Applying
{
    extension(Player player)
    {
        public void Apply(Turn turn, Squad squad)
        {
            if (squad.Find(player.Id) is not null) return;
            squad.All.Add(new FullUserClanProto { UserUuid = player.Id, ClanUuid = squad.Id, Status = UserClanStatus.Requesting, RequestTime = turn.Now });
            player.Get<Applications>().Squads.Add(squad.Id);
        }

        /// <summary>The application itself, if there was one.</summary>
        public FullUserClanProto? Withdraw(Turn turn, string squadId)
        {
            player.Get<Applications>().Squads.Remove(squadId);
            if (Squad.Find(turn, squadId) is not { } squad || squad.Find(player.Id) is not { Status: UserClanStatus.Requesting } entry) return null;
            squad.All.Remove(entry);
            return entry;
        }

        /// <summary>Those who would have answered hear of it.</summary>
        public void WithdrawAll(Turn turn)
        {
            foreach (var id in player.Get<Applications>().Squads.ToList())
                if (player.Withdraw(turn, id) is not null)
                    Squad.Find(turn, id)!.Tell(new RetractRequestJoinClanResponseProto { Status = ResponseStatus.Success, Sender = player.Short, ClanUuid = id }, onlyLeaders: true);
        }

        /// <summary>What the start-up tells: where the player belongs, or else wants to.</summary>
        public IEnumerable<FullUserClanProto> ClanInfo(Turn turn) => Squad.Of(turn, player) is { } own ? [own.Find(player.Id)!]
            : player.Get<Applications>().Squads.Select(id => Squad.Find(turn, id)?.Find(player.Id)).OfType<FullUserClanProto>();
    }
}
