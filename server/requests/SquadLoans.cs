/*
 * Keeps a squad's requests for a borrowed Zindle in squad.Data.ClanDonationSolicitations, where
 * each moves from open to fulfilled to gone. Ask adds an open one, Lend attaches a snapshot of the
 * lender's Zindle and marks it fulfilled, and End removes it once told that it was used or sent
 * away. Ask and Lend make their checks before they touch the squad's data, and a failed check ends
 * the request with a Refusal. The caller gets the reply, while squad.Tell carries the news to the
 * others.
 */
using Com.Sorvik.Proto;
using static Com.Sorvik.Proto.ResponseStatus;

namespace Brindlecove.Server;

/// <summary>Members ask their squad for a Zindle that fights one battle for them. It is a copy: the lender's own is tired afterwards.</summary>
static class SquadLoans
{
    const int LongestText = 200;

    /// <summary>One at a time: a new wish takes the place of the old one. Whoever cannot wait pays.</summary>
    public static SolicitTeamDonationResponseProto Ask(Turn turn, SolicitTeamDonationRequestProto request)
    {
        var (player, constants) = (turn.Player, turn.Content.Constants);
        var squad = Squad.Of(turn, player) ?? throw new Refusal(FailNotInClan);
        var house = SquadHouse.Of(turn.Records) ?? throw new Refusal(FailNotEnabled);
        Refusal.If(request.Msg.Length > LongestText, FailTooLong);
        Refusal.If(request.Msg.Any(char.IsControl), FailOther);
        // A fulfilled loan has to be ended before another can be asked for, so the replacing
        // further down only ever drops one that nobody has answered.
        Refusal.If(squad.LoanOf(player) is { IsFulfilled: true }, FailFulfilledRequestExists);
        // Milliseconds still to wait, less the grace; zero or below means asking is free. With a
        // wait of 10 minutes and the last request 4 minutes ago, 360,000 less Timers.Grace remain,
        // and the price is reckoned from that in whole seconds.
        var left = player.User.LastTeamDonationSolicitation + constants.MinsToResolicitTeamDonation * 60_000L - turn.Now - Timers.Grace;
        Refusal.If(request.GemsSpent < 0 || left > 0 && request.GemsSpent == 0, FailNotComplete);
        Refusal.If(left > 0 && request.GemsSpent < GemPrices.ForSeconds(constants, left / 1000), FailInsufficientGems);
        player.Spend(ResourceType.Gems, request.GemsSpent);
        // Set only after the price was checked, because the remaining wait is worked out from the
        // old value.
        player.User.LastTeamDonationSolicitation = turn.Now;
        if (squad.LoanOf(player) is { } old) squad.Data.ClanDonationSolicitations.Remove(old);
        var loan = new ClanMemberTeamDonationProto
        {
            DonationUuid = $"{Guid.NewGuid()}", ClanUuid = squad.Id, Solicitor = player.Short, Msg = request.Msg, PowerAvailability = house.TeamDonationPowerLimit, TimeOfSolicitation = turn.Now,
        };
        squad.Data.ClanDonationSolicitations.Add(loan);
        new Deeds(turn).AskedForZindle();
        // The reply carries a clone, so what Lend later adds to the stored loan does not alter a
        // message already made.
        var reply = new SolicitTeamDonationResponseProto { Status = Success, Sender = player.Short, Solicitation = loan.Clone() };
        squad.Tell(reply, player.Id);
        return reply;
    }

    public static FulfillTeamDonationSolicitationResponseProto Lend(Turn turn, FulfillTeamDonationSolicitationRequestProto request)
    {
        var (player, squad) = (turn.Player, Squad.Of(turn, turn.Player) ?? throw new Refusal(FailNotInClan));
        // A request without a solicitation compares against null, finds nothing and ends in the
        // same refusal as an unknown loan or the player's own.
        var loan = squad.Data.ClanDonationSolicitations.FirstOrDefault(loan => loan.DonationUuid == request.Solicitation?.DonationUuid);
        Refusal.If(loan is null || loan.Solicitor.UserUuid == player.Id, FailDoesntExist);
        Refusal.If(loan!.IsFulfilled, FailAlreadyFulfilled);
        var zindle = player.FreeZindle(request.Fump?.UserMonsterUuid ?? "");
        Refusal.If(zindle.IsRestrictd, FailMonsterRestricted);
        // Only a Zindle at full health may be lent, and its cost may reach but not pass the limit
        // stored when the loan was asked for: with 40, a cost of 40 passes and 41 does not.
        Refusal.If(zindle.CurrentHealth < turn.Skills(zindle).Health(turn.Records.Benefits) || turn.Skills(zindle).TeamCost > loan.PowerAvailability, FailOther);
        // Taken before the lender's Zindle drops to zero health below, so the copy keeps the full
        // health it was checked for.
        loan.Donations.Add(new UserMonsterSnapshotProto
        {
            SnapshotUuid = $"{Guid.NewGuid()}", TimeOfCreation = turn.Now, Type = UserMonsterSnapshotProto.Types.SnapshotType.TeamDonate, RelevantTableUuid = loan.DonationUuid,
            MonsterForUserUuid = zindle.UserMonsterUuid, User = player.Short, MonsterId = zindle.MonsterId, CurrentExp = zindle.CurrentExp, CurrentLvl = zindle.CurrentLvl, CurrentHp = zindle.CurrentHealth,
            OffensiveSkillId = zindle.OffensiveSkillId, DefensiveSkillId = zindle.DefensiveSkillId,
        });
        loan.IsFulfilled = true;
        new Deeds(turn).Lent(turn.Skills(zindle));
        zindle.CurrentHealth = 0;
        var reply = new FulfillTeamDonationSolicitationResponseProto { Status = Success, Sender = player.Short, Solicitation = loan.Clone() };
        squad.Tell(reply, player.Id);
        return reply;
    }

    /// <summary>A lent Zindle has fought or was sent away: the player's own, or that of whoever the player is fighting. Told twice, it stays gone.</summary>
    public static VoidTeamDonationSolicitationResponseProto End(Turn turn, VoidTeamDonationSolicitationRequestProto request)
    {
        var player = turn.Player;
        var reply = new VoidTeamDonationSolicitationResponseProto { Status = Success, Sender = player.Short, ClanTeamDonateUuid = { request.Solicitations.Select(loan => loan.DonationUuid) } };
        // The second entry is null when the player has no duel or its defender cannot be found,
        // and the loop passes over it.
        foreach (var owner in (Player?[])[player, player.Get<Duel>().Enemy is { } enemy ? turn.FindPlayer(enemy.Defender.UserUuid) : null])
        {
            // The loan is looked up by its owner and then matched against the ids sent, so an id
            // that belongs to neither of the two changes nothing.
            if (owner is null || Squad.Of(turn, owner) is not { } squad || squad.LoanOf(owner) is not { } loan || !reply.ClanTeamDonateUuid.Contains(loan.DonationUuid)) continue;
            squad.Data.ClanDonationSolicitations.Remove(loan);
            squad.Tell(new VoidTeamDonationSolicitationResponseProto { Status = Success, Sender = player.Short, ClanTeamDonateUuid = { loan.DonationUuid } }, player.Id);
        }
        return reply;
    }
}
