using Com.Sorvik.Proto;

namespace Brindlecove.Server;

/// <summary>Revenge for a squad mate who has asked for it. Each of the squad can take it once, and it costs nothing.</summary>
static class Avenging
{
    const long Minute = 60_000;

    public static AvengeClanMateResponseProto Answer(Turn turn, AvengeClanMateRequestProto request)
    {
        var (player, duel) = (turn.Player, turn.Player.Get<Duel>());
        // Whoever has looked at the opponent in time may take their time.
        var asked = turn.AskedOf(player, duel.FetchTime).FirstOrDefault(asked => asked.ClanAvengeUuid == request.ClanAvenge?.ClanAvengeUuid) ?? throw new Refusal(ResponseStatus.FailDoesntExist);
        Refusal.If(duel.Fetched?.Defender.UserUuid != asked.Attacker.UserUuid, ResponseStatus.FailOther);
        asked.UsersAvenging.Add(new PvpUserClanAvengeProto { UserUuid = player.Id, ClanUuid = asked.DefenderClanUuid, ClanAvengeUuid = asked.ClanAvengeUuid, AvengeTime = turn.Now });
        duel.IsAvenging = true;
        return new() { Status = ResponseStatus.Success };
    }

    extension(Turn turn)
    {
        /// <summary>What the player's squad asks of them, as it was open at a time.</summary>
        public IEnumerable<PvpClanAvengeProto> AskedOf(Player player, long time) => player.User.Clan is not { ClanUuid.Length: > 0 } squad ? []
            : turn.Owner("squad", squad.ClanUuid).Get<ClanDataProto>().ClanAvengings.Where(asked => time < asked.AvengeRequestTime + turn.Content.Constants.PvpConstant.BeginAvengingTimeLimitMins * Minute
                && player.Id != asked.Attacker.UserUuid && player.Id != asked.Defender.UserUuid && asked.UsersAvenging.All(other => other.UserUuid != player.Id));
    }
}
