/*
 * Answers requests about squads, from founding and searching to membership, ranks and settings. A
 * handler first finds the player's squad or the one named through the Need helpers, which throw a
 * Refusal when something is missing, then checks rank and limits, changes the squad, and builds
 * its reply from the new state. Applicants share the entry list with the members and differ only
 * by the status Requesting, so code that means members has to leave them out. Joining at once and
 * being accepted both run through Enter, and both end with TellAll and a greeting for the
 * newcomer.
 */
using Com.Sorvik.Proto;
using static Com.Sorvik.Proto.ResponseStatus;
using static Com.Sorvik.Proto.RetrieveClanInfoRequestProto.Types;

namespace Brindlecove.Server;

/// <summary>
/// Founding, finding, joining and leaving squads, and ranks in them. Whoever asks gets the reply; the others hear the same unasked, and nobody both.
/// </summary>
static class Squads
{
    /// <summary>
    /// LookedAt is how many squads near the player's strength are sorted before MostFound of them
    /// are sent: 60 candidates, at most 25 answers. MostWaiting limits the open applications of one
    /// squad, and MostAskedAnHour the new ones a single player makes.
    /// </summary>
    const int MostFound = 25, LookedAt = 60, ShortestTag = 3, Badges = 18, MostWaiting = 100, MostAskedAnHour = 50;

    public static CreateClanResponseProto Found(Turn turn, CreateClanRequestProto request)
    {
        var (player, constants) = (turn.Player, turn.Content.Constants);
        var limits = constants.ClanConstants;
        // Everything that can be refused for its content is checked before the payment below, so a
        // taken name or a bad badge costs nothing.
        NeedNoSquad(turn, player);
        Refusal.If(IsTaken(Squad.Called, request.Name), FailNameTaken);
        Refusal.If(IsTaken(Squad.Tagged, request.Tag), FailTagTaken);
        NeedText(request.Name, 1, limits.MaxCharLengthForClanName);
        NeedText(request.Tag, ShortestTag, limits.MaxCharLengthForClanTag);
        NeedText(request.Description, 1, limits.MaxCharLengthForClanDescription, mayHaveLines: true);
        NeedBadge(request.ClanIconId);
        // The function prices whatever cash is missing in gems, so that GemsSpent can make up for
        // the shortfall.
        player.Pay(ResourceType.Cash, limits.CoinPriceToCreateClan, request.GemsSpent, missing => GemPrices.ForResource(constants, ResourceType.Cash, missing));
        var squad = Squad.Found(turn, new FullClanProto
        {
            ClanUuid = $"{Guid.NewGuid()}", Name = request.Name, Tag = request.Tag, Description = request.Description, CreateTime = turn.Now, ClanIconId = request.ClanIconId,
            RequestToJoinRequired = request.RequestToJoinClanRequired,
        });
        // The squad is created without members; this makes the founder its leader before the reply
        // reads the squad.
        squad.Enter(player, UserClanStatus.Leader);
        return new() { Status = Success, Sender = player.Short, ClanInfo = squad.Short };

        // Compares by Accounts.Key and not by the raw text, so spellings that give the same key
        // count as the same name or tag.
        bool IsTaken(string kind, string name) => turn.Store.Find(kind, Accounts.Key(name)) is not null;
    }

    /// <summary>Where anybody can join they are in at once. Elsewhere a leader answers.</summary>
    public static RequestJoinClanResponseProto Join(Turn turn, RequestJoinClanRequestProto request)
    {
        var (player, squad) = (turn.Player, Need(turn, request.ClanUuid));
        NeedNoSquad(turn, player);
        Refusal.If(SquadHouse.Of(turn.Records) is null, FailNotEnabled);
        Refusal.If(squad.IsFull, FailClanIsFull);
        // Both are read before the player gets an entry. As the player is in no squad, a known one
        // is an earlier applicant. Looked up later, Find would succeed for every applicant, and
        // the leaders would never hear of a new one.
        var (isOpen, isKnown) = (!squad.Clan.RequestToJoinRequired, squad.Find(player.Id) is not null);
        // Its leaders hear of each one.
        Refusal.If(!isOpen && !isKnown && !player.MayStill(turn, "application", MostAskedAnHour, Limits.Hour), FailOther);
        // Whoever looks at the squad looks at all of them, so the one who has waited longest makes way.
        if (!isOpen && !isKnown && squad.All.Count - squad.Size >= MostWaiting)
            turn.As(turn.PlayerOf(squad.All.First(entry => entry.Status == UserClanStatus.Requesting).UserUuid), turn.Now, () => Withdraw(turn, new() { ClanUuid = squad.Id }));
        // Either way the player has an entry in the squad afterwards, which the reply below relies
        // on when it looks up their row.
        if (isOpen) Enter(turn, squad, player);
        else player.Apply(turn, squad);
        var reply = new RequestJoinClanResponseProto
        {
            Status = isOpen ? SuccessJoin : SuccessRequest, Sender = player.Short, ClanUuid = squad.Id, Requester = squad.Row(squad.Find(player.Id)!), MinClan = squad.Short, FullClan = squad.WithSize,
        };
        // Leaders hear of each application once, however often it is made.
        if (isOpen || !isKnown) squad.Tell(reply, player.Id, onlyLeaders: !isOpen);
        // Applicants stop here: the squad's shared data and chat are for members only.
        if (!isOpen) return reply;
        TellAll(turn, squad, player);
        SmallTalk.Greet(turn, squad, player);
        return reply;
    }

    /// <summary>Games take a success for being in no squad, so whoever is in one is refused.</summary>
    public static RetractRequestJoinClanResponseProto Withdraw(Turn turn, RetractRequestJoinClanRequestProto request)
    {
        // Join also runs this on behalf of the applicant who has to make way, so turn.Player may
        // be somebody other than the one who sent the request.
        var player = turn.Player;
        NeedNoSquad(turn, player);
        var reply = new RetractRequestJoinClanResponseProto { Status = Success, Sender = player.Short, ClanUuid = request.ClanUuid };
        // Null means there was no application to take back. The player still gets a success, but
        // the leaders hear nothing.
        if (player.Withdraw(turn, request.ClanUuid) is not null) Need(turn, request.ClanUuid).Tell(reply, onlyLeaders: true);
        return reply;
    }

    /// <summary>A leader accepts or refuses somebody who wants to join.</summary>
    public static ApproveOrRejectRequestToJoinClanResponseProto Answer(Turn turn, ApproveOrRejectRequestToJoinClanRequestProto request)
    {
        // The squad is always the answering player's own; the request only names the applicant.
        var (player, squad) = (turn.Player, NeedOwn(turn));
        // Games read "not authorized" as a player who has joined another squad.
        Refusal.If(!squad.RankOf(player).Leads, FailOther);
        var other = turn.PlayerOf(request.RequesterUuid);
        // The applicant may have joined another squad since applying, in which case the
        // application can no longer be answered.
        NeedNoSquad(turn, other);
        Refusal.If(squad.RankOf(other) != UserClanStatus.Requesting, FailDidNotRequest);
        // Only accepting needs a free place, so a full squad can still turn applicants away.
        Refusal.If(request.Accept && squad.IsFull, FailClanIsFull);
        // Done before the reply is built, so that a newcomer is already counted in the squad it
        // describes.
        if (request.Accept) Enter(turn, squad, other);
        else other.Withdraw(turn, squad.Id);
        var reply = new ApproveOrRejectRequestToJoinClanResponseProto
        {
            Status = Success, Sender = player.Short, Requester = other.Short, Accept = request.Accept, MinClan = squad.Short, FullClan = squad.WithSize,
        };
        if (!request.Accept)
        {
            // Someone turned away has no entry in the squad any more, so they are told directly.
            // Of the squad, only the leaders hear of it.
            turn.Push(other.Id, reply);
            squad.Tell(reply, player.Id, onlyLeaders: true);
            return reply;
        }
        squad.Tell(reply, player.Id);
        // The newcomer did not send this request and so gets the squad's data as a push, just as
        // after an open Join.
        TellAll(turn, squad, other);
        SmallTalk.Greet(turn, squad, other);
        return reply;
    }

    /// <summary>A leader leaves only with the squad itself, when nobody else is in it.</summary>
    public static LeaveClanResponseProto Leave(Turn turn, LeaveClanRequestProto request)
    {
        var (player, squad) = (turn.Player, NeedOwn(turn));
        // Size leaves out applicants, so a leader with nobody but applicants around may still go.
        Refusal.If(squad.RankOf(player) == UserClanStatus.Leader && squad.Size > 1, FailOwnerOfClanWithOthersStillIn);
        var reply = new LeaveClanResponseProto { Status = Success, Sender = player.Short };
        // Sent while the player still has an entry, since Leave changes who belongs to the squad.
        squad.Tell(reply, player.Id);
        squad.Leave(player);
        return reply;
    }

    public static BootPlayerFromClanResponseProto Boot(Turn turn, BootPlayerFromClanRequestProto request)
    {
        var (player, squad) = (turn.Player, NeedOwn(turn));
        // NeedMate refuses the player's own id and mere applicants, so nobody boots themselves and
        // an application has to go through Answer.
        var other = NeedMate(turn, squad, request.PlayerToBootUuid);
        // Rests on both ranks, the booter's and the other's; being a leader of some kind is not
        // enough by itself.
        Refusal.If(!squad.RankOf(player).MayBoot(squad.RankOf(other)), FailNotAuthorized);
        var reply = new BootPlayerFromClanResponseProto { Status = Success, Sender = player.Short, PlayerToBoot = other.Short };
        // Told before the removal, so that the booted player is still in the squad when the news
        // goes round.
        squad.Tell(reply, player.Id);
        squad.Leave(other);
        return reply;
    }

    public static TransferClanOwnershipResponseProto HandOver(Turn turn, TransferClanOwnershipRequestProto request)
    {
        var (player, squad) = (turn.Player, NeedOwn(turn));
        Refusal.If(squad.RankOf(player) != UserClanStatus.Leader, FailNotAuthorized);
        // Has to be a full member. Both ranks then change together: the old leader becomes a
        // JuniorLeader as the other takes over, which leaves the squad with one leader throughout.
        var other = NeedMate(turn, squad, request.ClanOwnerUuidNew);
        (squad.Find(player.Id)!.Status, squad.Find(other.Id)!.Status) = (UserClanStatus.JuniorLeader, UserClanStatus.Leader);
        var reply = new TransferClanOwnershipResponseProto { Status = Success, Sender = player.Short, ClanOwnerNew = other.Short, MinClan = squad.Short, FullClan = squad.WithSize };
        squad.Tell(reply, player.Id);
        return reply;
    }

    public static PromoteDemoteClanMemberResponseProto Rank(Turn turn, PromoteDemoteClanMemberRequestProto request)
    {
        var (player, squad) = (turn.Player, NeedOwn(turn));
        var other = NeedMate(turn, squad, request.VictimUuid);
        // Kept because the entry is overwritten below, while the permission check and the reply
        // both need the old rank.
        var before = squad.RankOf(other);
        // Weighs three ranks: the player's own, the one the other has now and the one wished for.
        Refusal.If(!squad.RankOf(player).MayRank(before, request.UserClanStatus), FailNotAuthorized);
        squad.Find(other.Id)!.Status = request.UserClanStatus;
        var reply = new PromoteDemoteClanMemberResponseProto
        {
            Status = Success, Sender = player.Short, Victim = other.Short, PrevUserClanStatus = before, UserClanStatus = request.UserClanStatus,
        };
        squad.Tell(reply, player.Id);
        return reply;
    }

    /// <summary>Only what is marked as changed changes.</summary>
    public static ChangeClanSettingsResponseProto Change(Turn turn, ChangeClanSettingsRequestProto request)
    {
        var (player, squad) = (turn.Player, NeedOwn(turn));
        Refusal.If(!squad.RankOf(player).Leads, FailNotAuthorized);
        // Description and badge are both checked before anything is set, so a bad badge cannot
        // leave a new description behind.
        if (request.IsChangeDescription) NeedText(request.DescriptionNow, 1, turn.Content.Constants.ClanConstants.MaxCharLengthForClanDescription, mayHaveLines: true);
        if (request.IsChangeIcon) NeedBadge(request.IconId);
        if (request.IsChangeDescription) squad.Clan.Description = request.DescriptionNow;
        if (request.IsChangeJoinType) squad.Clan.RequestToJoinRequired = request.RequestToJoinRequired;
        if (request.IsChangeIcon) squad.Clan.ClanIconId = request.IconId;
        // Comes after all the changes, so that what is shared is the finished state.
        squad.Share();
        return new() { Status = Success, Sender = player.Short, MinClan = squad.Short, FullClan = squad.WithSize };
    }

    /// <summary>One squad with its members, or those with something in their name; without a name those that fit the player.</summary>
    public static RetrieveClanInfoResponseProto Show(Turn turn, RetrieveClanInfoRequestProto request)
    {
        var reply = new RetrieveClanInfoResponseProto { Status = Success, ClanUuid = request.ClanUuid, ClanName = request.ClanName };
        // An empty id makes this a search, and the reply then lists squads without their members.
        if (request.ClanUuid.Length == 0)
        {
            // Squads found by strength come with free and open ones first. The sorting is stable,
            // so among equals the order of the ranking stays. The cut to 25 comes after it, so a
            // full squad nearby can lose its place to one further off that has room.
            reply.ClanInfo.Add((request.ClanName.Length > 0 ? Called(turn, request.ClanName) : Fitting(turn)).Take(MostFound).Select(found => found.WithSize));
            return reply;
        }
        var squad = Need(turn, request.ClanUuid);
        squad.SetRight();
        // Members leaves out the squad's description and ClanInfo leaves out the members; any
        // other kind of request gets both.
        if (request.GrabType != ClanInfoGrabType.Members) reply.ClanInfo.Add(squad.WithSize);
        if (request.GrabType == ClanInfoGrabType.ClanInfo) return reply;
        // The rank is the one in the squad being looked at, so leading another squad does not
        // reveal its applicants.
        var seesAll = squad.RankOf(turn.Player).Leads;
        // Ordered by the numeric value of the status, and within one status by the earliest
        // RequestTime.
        reply.Members.Add(squad.All.Where(entry => seesAll || entry.Status != UserClanStatus.Requesting).OrderBy(entry => entry.Status).ThenBy(entry => entry.RequestTime).Select(squad.Row));
        return reply;
    }

    /// <summary>Tells a player all that the squad shares. The start-up tells the same.</summary>
    public static void TellAll(Turn turn, Squad squad, Player player) =>
        turn.Push(player.Id, new RetrieveClanDataResponseProto { Mup = player.Short, ClanData = new(squad.Told) { ClanChats = { turn.Messages(squad.Chat) } } });

    /// <summary>
    /// Both ways for a player to become a plain member lead through here, so Neighbourhood.Prepare
    /// runs each time, while the player is not yet entered as one. A founder does not pass through
    /// it.
    /// </summary>
    static void Enter(Turn turn, Squad squad, Player player)
    {
        Neighbourhood.Prepare(turn, squad, player);
        squad.Enter(player, UserClanStatus.Member);
    }

    /// <summary>
    /// Ids whose squad cannot be found drop out through OfType, so fewer than were found in the
    /// store may come back.
    /// </summary>
    static IEnumerable<Squad> Called(Turn turn, string name) =>
        turn.Store.Search(Squad.Called, Accounts.Key(name), MostFound).Select(id => Squad.Find(turn, id)).OfType<Squad>();

    // Those that can be joined first, then by how near they are to the player's own strength.
    static IEnumerable<Squad> Fitting(Turn turn) =>
        turn.Rankings.Near(Squad.ByStrength, "", turn.Player.User.TotalStrength, LookedAt).Select(found => Squad.Find(turn, found.Id)).OfType<Squad>()
            .OrderBy(squad => squad.IsFull).ThenBy(squad => squad.Clan.RequestToJoinRequired);

    static Squad Need(Turn turn, string id) => Squad.Find(turn, id) ?? throw new Refusal(FailDoesntExist);

    static Squad NeedOwn(Turn turn) => Squad.Of(turn, turn.Player) ?? throw new Refusal(FailNotInClan);

    /// <summary>
    /// Takes the player as an argument because Answer checks the applicant and not the one who
    /// asks.
    /// </summary>
    static void NeedNoSquad(Turn turn, Player player) => Refusal.If(Squad.Of(turn, player) is not null, FailAlreadyInClan);

    static Player NeedMate(Turn turn, Squad squad, string id)
    {
        // The pattern covers both a stranger without an entry and an applicant; either gets the
        // same refusal as someone with no squad.
        Refusal.If(id == turn.Player.Id || squad.Find(id) is null or { Status: UserClanStatus.Requesting }, FailNotInClan);
        return turn.PlayerOf(id);
    }

    static void NeedText(string text, int shortest, int longest, bool mayHaveLines = false)
    {
        // Length counts UTF-16 units, so many emoji take up two or more.
        Refusal.If(text.Length > longest, FailTooLong);
        // A tag of two letters fails here, as does text that Names.IsSeen rejects. Control
        // characters are refused except for a line feed where lines are allowed; a tab or a
        // carriage return is refused even there.
        Refusal.If(text.Length < shortest || !Names.IsSeen(text) || text.Any(letter => char.IsControl(letter) && !(mayHaveLines && letter == '\n')), FailNoContentSent);
    }

    /// <summary>
    /// Accepts 1 to 18 inclusive; 0 and 19 are refused.
    /// </summary>
    static void NeedBadge(int id) => Refusal.If(id is < 1 or > Badges, FailOther);
}
