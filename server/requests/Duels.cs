using Com.Sorvik.Proto;
using Goal = Com.Sorvik.Proto.MiniEventGoalProto.Types.MiniEventGoalType;

namespace Brindlecove.Server;

/// <summary>Battles against players. The game fights them, but who can be fought and what for is decided here.</summary>
static class Duels
{
    const int Offered = 3, LookedAt = 60, Remembered = 50;

    /// <summary>Three opponents, weaker and stronger ones in turns. When all have been seen, it begins again.</summary>
    public static QueueUpResponseProto Search(Turn turn, QueueUpRequestProto request)
    {
        var (player, duel) = (turn.Player, turn.Player.Get<Duel>());
        // Looking on costs: only those who were paid for are passed over, whoever is said to be seen.
        var seen = duel.Seen.Concat(duel.Offers.Take(duel.Paid).Select(static offer => offer.Defender.UserUuid)).Intersect(request.SeenUserUuids).ToHashSet();
        var near = turn.Rankings.Near(Standing.ByElo, player.Id, player.League.Elo, LookedAt).Select(other => turn.FindPlayer(other.Id)).OfType<Player>()
            .Concat(turn.Content.Own.Rivals.Players.OrderBy(rival => Math.Abs(rival.Elo - player.League.Elo)).Select(rival => turn.FindPlayer(rival.UserUuid)).OfType<Player>())
            .Distinct().Where(other => other != player && other.Team.Count > 0);
        var open = near.Where(other => other.League.ShieldEndTime <= turn.Now);
        List<Player> found = [.. open.Where(other => !seen.Contains(other.Id)).Take(Offered)];
        foreach (var others in (IEnumerable<Player>[])[open, near.Where(other => other.User.IsFake)])
            if (found.Count < Offered) found.AddRange(others.Except(found).Take(Offered - found.Count));
        duel.Offers.Clear();
        duel.Offers.Add(found.Select(other => turn.Offer(other, player)));
        duel.Seen.Clear();
        duel.Seen.Add(seen);
        duel.Paid = 0;
        // The line may have broken before a battle for a mate began.
        duel.IsAvenging = false;
        return new() { Status = ResponseStatus.Success, DefenderInfoList = { duel.Offers } };
    }

    /// <summary>The price of a search, which is told when the opponent has come. Each one costs again.</summary>
    public static void PaySearch(Turn turn, int gems)
    {
        var price = turn.Records.Working<TownHallProto>()?.PvpQueueCashCost ?? 0;
        turn.Player.Pay(ResourceType.Cash, price, gems, missing => GemPrices.AtPlainRate(turn.Content.Constants, missing));
        turn.Player.Get<Duel>().Paid++;
    }

    /// <summary>The team of somebody who has attacked the player or a squad mate, for revenge. It costs nothing.</summary>
    public static RetrieveUserMonsterTeamResponseProto Fetch(Turn turn, RetrieveUserMonsterTeamRequestProto request)
    {
        var (player, wanted) = (turn.Player, request.UserUuids.FirstOrDefault());
        var asked = turn.AskedOf(player).Where(asked => asked.Attacker.UserUuid == wanted).ToList();
        Refusal.If(!player.History.Any(battle => battle.Attacker.UserUuid == wanted && wanted != player.Id) && asked.Count == 0, ResponseStatus.FailDoesntExist);
        var (duel, offer) = (player.Get<Duel>(), turn.Offer(turn.PlayerOf(wanted!), player));
        (duel.Fetched, duel.IsAvenging) = (offer, false);
        duel.Asked.Clear();
        duel.Asked.Add(asked.Select(call => call.Clone()));
        return new() { Status = ResponseStatus.Success, UserMonsterTeam = { offer } };
    }

    public static BeginPvpBattleResponseProto Begin(Turn turn, BeginPvpBattleRequestProto request)
    {
        var (player, enemy) = (turn.Player, request.Enemy?.Defender?.UserUuid ?? "");
        Abandon(turn, player);
        var duel = player.Get<Duel>();
        duel.Kind = request.ExactingRevenge ? Goal.BattleRevengeWin : duel.IsAvenging ? Goal.BattleAvengeWin : Goal.NoGoal;
        duel.Enemy = (request.ExactingRevenge ? Avenge(player, duel, enemy, request.PreviousBattleEndTime) : duel.IsAvenging ? AvengeMate(duel, enemy) : Attack(duel, enemy)) ?? throw new Refusal(ResponseStatus.FailNotEnabled);
        // Each look at opponents is good for one battle. By the next one they may have less to give, or peace.
        duel.Offers.Clear();
        duel.Seen.Clear();
        duel.Fetched = null;
        if (duel.Kind == Goal.NoGoal) duel.Kind = EventGoals.OfWin(turn.Content.Find<PvpLeagueProto>(duel.Enemy.PvpLeagueStats?.LeagueId ?? 0));
        duel.StartTime = turn.Now;
        player.League.ShieldEndTime = Math.Min(player.League.ShieldEndTime, turn.Now);
        return new() { Status = ResponseStatus.Success };
    }

    /// <summary>Asked again, the end of a battle is what it was.</summary>
    public static EndPvpBattleResponseProto End(Turn turn, EndPvpBattleRequestProto request)
    {
        var duel = turn.Player.Get<Duel>();
        if (duel.Enemy is null && duel.End?.DefenderUuid == request.DefenderUuid) return duel.End;
        Refusal.If(duel.Enemy is null || duel.Enemy.Defender.UserUuid != request.DefenderUuid, ResponseStatus.FailDoesntExist);
        Refusal.If(request.UserWon && turn.Options.IsTooSoon(turn.Now - duel.StartTime, duel.Enemy!.DefenderMonsters.Count), ResponseStatus.FailNotComplete);
        return End(turn, turn.Player, request.UserWon, (request.CashStolenFromGenerator, request.OilStolenFromGenerator));
    }

    /// <summary>A battle that the player has left is lost.</summary>
    public static void Abandon(Turn turn, Player player)
    {
        if (player.Get<Duel>().Enemy is not null) End(turn, player, won: false, default);
    }

    public static SetDefendingMsgResponseProto SetMessage(Turn turn, SetDefendingMsgRequestProto request)
    {
        Refusal.If(request.Msg.Length > turn.Content.Constants.PvpConstant.DefendingMsgCharLimit, ResponseStatus.FailTooLong);
        Refusal.If(request.Msg.Any(char.IsControl), ResponseStatus.FailOther);
        turn.Player.User.PvpDefendingMessage = request.Msg;
        return new() { Status = ResponseStatus.Success };
    }

    static EndPvpBattleResponseProto End(Turn turn, Player player, bool won, (int, int) reported)
    {
        var duel = player.Get<Duel>();
        var (enemy, rewards) = (duel.Enemy, new Rewards(turn, player));
        var history = turn.Settle(player, enemy, won, turn.Now, reported);
        if (won)
        {
            var caught = enemy.DefenderMonsters.Select(zindle => zindle.MonsterIdDropped).Where(id => id > 0).ToList();
            foreach (var id in caught) rewards.GrantPieces(id, 1);
            new Deeds(turn, player).WonDuel(history, duel.Kind, caught);
        }
        Achievements.CountBattle(turn, player, duel.StartTime);
        var reply = new EndPvpBattleResponseProto
        {
            Status = ResponseStatus.Success, DefenderUuid = enemy.Defender.UserUuid, AttackerAttacked = true, AttackerWon = won,
            BattleThatJustEnded = history, StatsBefore = history.AttackerBefore, StatsAfter = history.AttackerAfter,
            UpdatedOrNew = { rewards.Granted.UpdatedOrNewMonsters },
        };
        (duel.Enemy, duel.End) = (null, reply.Clone());
        // The league travels only with the player.
        turn.Tell(player);
        turn.Tell(turn.PlayerOf(enemy.Defender.UserUuid));
        return reply;
    }

    static PvpProto? Attack(Duel duel, string enemy)
    {
        if (duel.Paid == 0) return null;
        duel.Paid = 0;
        return duel.Offers.FirstOrDefault(offer => offer.Defender.UserUuid == enemy);
    }

    // Any attack can be answered once, whether it was won or lost.
    static PvpProto? Avenge(Player player, Duel duel, string enemy, long endTime)
    {
        var attack = player.History.FirstOrDefault(battle => battle.BattleEndTime == endTime && battle.Attacker.UserUuid == enemy && !battle.ExactedRevenge);
        if (attack is null || duel.Fetched?.Defender.UserUuid != enemy) return null;
        attack.ExactedRevenge = true;
        return duel.Fetched;
    }

    static PvpProto? AvengeMate(Duel duel, string enemy)
    {
        duel.IsAvenging = false;
        return duel.Fetched?.Defender.UserUuid == enemy ? duel.Fetched : null;
    }

    extension(Player player)
    {
        /// <summary>The newest battles against players, on either side.</summary>
        public IReadOnlyList<PvpHistoryProto> History => player.Newest<PvpHistoryProto>(Remembered);

        public void Remember(PvpHistoryProto battle) => player.Add(battle.Clone(), Remembered);
    }
}
