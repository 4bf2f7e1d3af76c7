using Com.Sorvik.Proto;
using Occasion = Brindlecove.Server.RivalLine.Types.Occasion;

namespace Brindlecove.Server;

/// <summary>Neighbours in the squad of somebody who plays: they help, lend, ask, take revenge, talk and give.</summary>
sealed class Mates(Turn turn, Squad squad, Player player)
{
    const int FewestWishes = 2, MostWishes = 5, KeptForPlayers = 3;
    const long Minute = 60_000, Hour = 60 * Minute;

    static readonly TimeSpan talkEvery = TimeSpan.FromMinutes(25);

    readonly SquadLife life = squad.Chat.Get<SquadLife>();

    List<RivalPlayer> mates = [];

    public void LiveOn()
    {
        Join();
        mates = [.. squad.Members.Select(entry => turn.Content.Rivals.GetValueOrDefault(entry.UserUuid)).OfType<RivalPlayer>()];
        if (mates.Count > 0)
        {
            Work();
            Help();
            Lend();
            Borrow();
            Avenge();
            Fight();
            Give();
            SmallTalk.GoOn(turn, squad.Chat, ChatScope.Clan, mates, talkEvery, squad.Members.Where(entry => entry.IsNeighbour(turn)).Min(entry => entry.RequestTime));
        }
        EndCalls();
    }

    // A new squad of players is soon heard of by those who have none. Each of them comes once: whoever is refused or booted stays away.
    void Join()
    {
        if (squad.Leader?.IsNeighbour(turn) != false) return;
        foreach (var free in turn.Content.Own.Rivals.Players.Where(rival => rival.Clan == 0 && !life.Came.Contains(rival.UserUuid)))
        {
            var due = squad.Clan.CreateTime + Lots.Of(squad.Id + free.UserUuid).Between(TimeSpan.FromMinutes(10), TimeSpan.FromHours(5));
            if (turn.Let(free.UserUuid, due, () => Squads.Join(turn, new() { ClanUuid = squad.Id }))) life.Came.Add(free.UserUuid);
        }
    }

    // Two to five have something to be helped with. Where nobody has looked for a while they have begun it meanwhile.
    void Work()
    {
        foreach (var help in squad.Data.ClanHelpings.Where(IsMates).Where(help => Chores.End(help) <= turn.Now).ToList()) Chores.Finish(turn, help);
        var busy = squad.Data.ClanHelpings.Where(IsMates).Select(help => help.Mup.UserUuid).ToHashSet();
        var wanted = Lots.Of(squad.Id, turn.Now / (6 * Hour)).Next(FewestWishes, MostWishes + 1);
        if (busy.Count >= wanted || busy.Count >= FewestWishes && life.NextWork > turn.Now) return;
        var (lot, wasQuiet) = (Lots.Of(squad.Id, turn.Now), life.NextWork < turn.Now - Hour);
        foreach (var mate in Shuffled(lot, mate => !busy.Contains(mate.UserUuid)).Take(wasQuiet ? wanted - busy.Count : Math.Max(1, FewestWishes - busy.Count)))
        {
            var begin = turn.Now - (wasQuiet ? lot.NextInt64(Hour) : 0);
            turn.As(turn.PlayerOf(mate.UserUuid), begin, () => SquadHelp.Ask(turn, new() { Notice = { Chores.Begin(turn, turn.Player, lot) } }));
            life.NextWork = turn.Now + lot.NextInt64(5 * Minute, 20 * Minute);
        }
    }

    // Half a minute after a player has asked comes the first, then one after the other. They leave places where they help one another.
    void Help()
    {
        foreach (var help in squad.Data.ClanHelpings.ToList())
        {
            var (lot, isMates) = (Lots.Of(help.ClanHelpUuid), IsMates(help));
            var (first, pause, places) = isMates ? (20 * Minute, 40 * Minute, help.MaxHelpers - KeptForPlayers) : (Minute / 2, lot.NextInt64(Minute, 4 * Minute), help.MaxHelpers);
            if (Next() > turn.Now) continue;
            foreach (var mate in Shuffled(lot, mate => mate.UserUuid != help.Mup.UserUuid && !help.HelperUuids.Contains(mate.UserUuid)))
            {
                if (help.HelperUuids.Count >= places || Next() > turn.Now) break;
                turn.Let(mate.UserUuid, Next(), () => SquadHelp.Give(turn, new() { ClanHelpUuids = { help.ClanHelpUuid } }));
            }

            long Next() => help.TimeRequested + first + pause * help.HelperUuids.Count(turn.Content.Rivals.ContainsKey);
        }
    }

    // A player gets the best that the limit allows within minutes, a mate whatever is left after hours, and has it fight soon.
    void Lend()
    {
        foreach (var loan in squad.Data.ClanDonationSolicitations.ToList())
        {
            var (lot, isMates) = (Lots.Of(loan.DonationUuid), turn.Content.Rivals.ContainsKey(loan.Solicitor.UserUuid));
            var due = loan.TimeOfSolicitation + (isMates ? lot.NextInt64(2 * Hour, 3 * Hour) : lot.NextInt64(Minute, 4 * Minute));
            if (!loan.IsFulfilled && due <= turn.Now && life.NextLoan <= turn.Now)
            {
                var isLent = Best(loan) is { } best && turn.Let(best.UserUuid, due, () => SquadLoans.Lend(turn, new() { Solicitation = loan, Fump = best }));
                // Who has nothing now looks again later.
                if (!isLent) life.NextLoan = turn.Now + 10 * Minute;
            }
            if (isMates && loan.IsFulfilled) turn.Let(loan.Solicitor.UserUuid, loan.Donations[0].TimeOfCreation + Hour, () => SquadLoans.End(turn, new() { Solicitations = { loan } }));
        }
    }

    FullUserMonsterProto? Best(ClanMemberTeamDonationProto loan) => mates.Where(mate => mate.UserUuid != loan.Solicitor.UserUuid).Select(mate => turn.PlayerOf(mate.UserUuid))
        .SelectMany(mate => mate.Roster.UsersMonsters.Where(zindle => zindle.CurrentHealth >= turn.Skills(zindle).BaseHealth && turn.Skills(zindle).TeamCost <= loan.PowerAvailability && !mate.IsBusy(zindle.UserMonsterUuid)))
        .MaxBy(zindle => turn.Skills(zindle).Strength);

    // Every few hours somebody asks for a Zindle.
    void Borrow()
    {
        if (life.NextLoanAsked > turn.Now || squad.Data.ClanDonationSolicitations.Any(loan => turn.Content.Rivals.ContainsKey(loan.Solicitor.UserUuid))) return;
        var (lot, due) = (Lots.Of(squad.Id, turn.Now), Math.Max(life.NextLoanAsked, turn.Now - Hour));
        life.NextLoanAsked = due + lot.NextInt64(3 * Hour, 6 * Hour);
        turn.As(turn.PlayerOf(lot.Any(mates)!.UserUuid), due, () => SquadLoans.Ask(turn, new() { Msg = SmallTalk.Line(turn, Occasion.Wish, lot.Next()) }));
    }

    // A call of a player is heard within the hour. Whoever answers it tells how it went.
    void Avenge()
    {
        foreach (var call in squad.Data.ClanAvengings.Where(call => !turn.Content.Rivals.ContainsKey(call.Defender.UserUuid)).ToList())
        {
            var lot = Lots.Of(call.ClanAvengeUuid);
            var due = call.AvengeRequestTime + lot.NextInt64(5 * Minute, 50 * Minute);
            if (due > turn.Now || call.UsersAvenging.Count > 0 || mates.Where(mate => mate.UserUuid != call.Attacker.UserUuid).ToList() is not { Count: > 0 } able) continue;
            var strength = call.Attacker.Strength;
            var mate = able.OrderBy(mate => Math.Abs(mate.Strength - strength)).Take(3).ElementAt(lot.Next(Math.Min(3, able.Count)));
            turn.Let(mate.UserUuid, due, () => Answer(call, won: lot.NextDouble() * (mate.Strength + strength) < mate.Strength));
        }
    }

    // The mate whose turn it is fights at once.
    void Answer(PvpClanAvengeProto call, bool won)
    {
        var opponent = Duels.Fetch(turn, new() { UserUuids = { call.Attacker.UserUuid } }).UserMonsterTeam[0];
        Avenging.Answer(turn, new() { ClanAvenge = call });
        turn.Settle(turn.Player, opponent, won, turn.Now, (int.MaxValue, int.MaxValue));
        turn.Tell(turn.PlayerOf(call.Attacker.UserUuid));
        Chat.Write(turn, new()
        {
            RecipientUuid = call.Defender.UserUuid,
            Content = won ? $"I have successfully avenged you and defeated {call.Attacker.Name}" : $"I have attacked {call.Attacker.Name} but was unable to avenge you",
        });
    }

    // Once or twice a day somebody of the player's strength beats a mate, who calls for revenge.
    void Fight()
    {
        if (life.NextFight > turn.Now) return;
        var (lot, due) = (Lots.Of(squad.Id, turn.Now), Math.Max(life.NextFight, turn.Now - 2 * Hour));
        life.NextFight = due + lot.NextInt64(10 * Hour, 20 * Hour);
        if (lot.Any(Near(turn.Content.Own.Rivals.Players.Where(rival => !mates.Contains(rival)))) is not { } rival || lot.Any(Near(mates)) is not { } mate) return;
        turn.As(turn.PlayerOf(rival.UserUuid), due, () =>
            turn.Settle(turn.Player, turn.Offer(turn.PlayerOf(mate.UserUuid), turn.Player), won: true, turn.Now, (int.MaxValue, int.MaxValue)));
        turn.As(turn.PlayerOf(mate.UserUuid), due, () => Avenging.Call(turn, new() { RecentNBattles = { turn.Player.History[0] } }));

        List<RivalPlayer> Near(IEnumerable<RivalPlayer> rivals) => [.. rivals.OrderBy(rival => Math.Abs(rival.Elo - player.League.Elo)).Take(5)];
    }

    // Nobody is left with a call that cannot be answered any more.
    void EndCalls()
    {
        var over = squad.Data.ClanAvengings.Where(call => !Avenging.IsOpen(turn, call, turn.Now - Timers.Grace)).ToList();
        if (over.Count > 0) Avenging.End(squad, over);
    }

    // Every other day there is a gift for those who play.
    void Give()
    {
        if (life.NextGift > turn.Now) return;
        var lot = Lots.Of(squad.Id, turn.Now);
        var isFirst = life.NextGift == 0;
        life.NextGift = turn.Now + (isFirst ? lot.NextInt64(2 * Hour, 12 * Hour) : lot.NextInt64(30 * Hour, 60 * Hour));
        if (!isFirst) Presents.Send(turn, turn.PlayerOf(lot.Any(mates)!.UserUuid), lot.Any(turn.Content.Data.Gifts)!.GiftId);
    }

    List<RivalPlayer> Shuffled(Random lot, Func<RivalPlayer, bool> which) => [.. mates.Where(which).OrderBy(_ => lot.Next())];

    bool IsMates(ClanHelpProto help) => turn.Content.Rivals.ContainsKey(help.Mup.UserUuid);
}
