using Com.Sorvik.Proto;
using static Com.Sorvik.Proto.ResponseStatus;

namespace Brindlecove.Server;

/// <summary>Revenge for a squad mate who has asked for it. Each of the squad can take it once, and it costs nothing.</summary>
static class Avenging
{
    const long Minute = 60_000;

    /// <summary>Asks the squad to avenge a defence, lost or won: each once, in time, and one after the other.</summary>
    public static BeginClanAvengingResponseProto Call(Turn turn, BeginClanAvengingRequestProto request)
    {
        var (player, squad) = (turn.Player, Squad.Of(turn, turn.Player) ?? throw new Refusal(FailNotInClan));
        Refusal.If(request.RecentNBattles.Count != 1, FailOther);
        var told = request.RecentNBattles[0];
        var battle = player.History.FirstOrDefault(battle => battle.BattleEndTime == told.BattleEndTime && battle.Attacker.UserUuid == told.Attacker?.UserUuid && battle.Defender.UserUuid == player.Id);
        Refusal.If(battle is null, FailDoesntExist);
        Refusal.If(battle!.ClanAvenged, FailAlreadyBeenUsed);
        Refusal.If(battle.BattleEndTime + turn.Content.Constants.PvpConstant.RequestClanToAvengeTimeLimitMins * Minute < turn.Now - Timers.Grace, FailExpired);
        Refusal.If(squad.Data.ClanAvengings.Any(call => call.Defender.UserUuid == player.Id && IsOpen(turn, call, turn.Now)), FailRequestAlreadyFiled);
        battle.ClanAvenged = true;
        var call = new PvpClanAvengeProto
        {
            ClanAvengeUuid = $"{Guid.NewGuid()}", Attacker = turn.PlayerOf(battle.Attacker.UserUuid).Short, Defender = player.Short, DefenderClanUuid = squad.Id, BattleEndTime = battle.BattleEndTime, AvengeRequestTime = turn.Now,
        };
        squad.Data.ClanAvengings.Add(call);
        new Deeds(turn).CalledForRevenge();
        var reply = new BeginClanAvengingResponseProto { Status = Success, Sender = player.Short, ClanAvengings = { call.Clone() } };
        squad.Tell(reply, player.Id);
        return reply;
    }

    /// <summary>The player's own calls are over. They may have been ended already.</summary>
    public static EndClanAvengingResponseProto End(Turn turn, EndClanAvengingRequestProto request)
    {
        var player = turn.Player;
        if (Squad.Of(turn, player) is { } squad && squad.Data.ClanAvengings.Where(call => call.Defender.UserUuid == player.Id && request.ClanAvengeUuids.Contains(call.ClanAvengeUuid)).ToList() is { Count: > 0 } over)
            End(squad, over, player.Id);
        return new() { Status = Success, Sender = player.Short, ClanAvengeUuids = { request.ClanAvengeUuids } };
    }

    /// <param name="asker">Whoever has asked for it has their answer.</param>
    public static void End(Squad squad, List<PvpClanAvengeProto> over, string asker = "")
    {
        foreach (var call in over) squad.Data.ClanAvengings.Remove(call);
        squad.Tell(new EndClanAvengingResponseProto { Status = Success, Sender = over[0].Defender, ClanAvengeUuids = { over.Select(call => call.ClanAvengeUuid) } }, asker);
    }

    /// <summary>A battle for a mate begins. Whoever has looked at the opponent in time may take their time.</summary>
    public static AvengeClanMateResponseProto Answer(Turn turn, AvengeClanMateRequestProto request)
    {
        var (player, duel) = (turn.Player, turn.Player.Get<Duel>());
        var asked = duel.Asked.FirstOrDefault(asked => asked.ClanAvengeUuid == request.ClanAvenge?.ClanAvengeUuid) ?? throw new Refusal(FailDoesntExist);
        Refusal.If(duel.Fetched?.Defender.UserUuid != asked.Attacker.UserUuid, FailOther);
        duel.Asked.Clear();
        Squad.Find(turn, asked.DefenderClanUuid)?.Data.ClanAvengings.FirstOrDefault(call => call.ClanAvengeUuid == asked.ClanAvengeUuid)?.UsersAvenging
            .Add(new PvpUserClanAvengeProto { UserUuid = player.Id, ClanUuid = asked.DefenderClanUuid, ClanAvengeUuid = asked.ClanAvengeUuid, AvengeTime = turn.Now });
        duel.IsAvenging = true;
        return new() { Status = Success };
    }

    public static bool IsOpen(Turn turn, PvpClanAvengeProto call, long time) => time < call.AvengeRequestTime + turn.Content.Constants.PvpConstant.BeginAvengingTimeLimitMins * Minute;

    extension(Turn turn)
    {
        /// <summary>What the player's squad asks of them now.</summary>
        public IEnumerable<PvpClanAvengeProto> AskedOf(Player player) => Squad.Of(turn, player)?.Data.ClanAvengings.Where(call =>
            IsOpen(turn, call, turn.Now) && player.Id != call.Attacker.UserUuid && player.Id != call.Defender.UserUuid && call.UsersAvenging.All(other => other.UserUuid != player.Id)) ?? [];
    }
}
