using Com.Sorvik.Proto;

namespace Brindlecove.Server;

/// <summary>Neighbours who came while the player was away. They are worked out when the player returns.</summary>
static class Absence
{
    const long Hour = 3_600_000;

    // A point of the defensive board is worth so much of the team's strength.
    const double BoardShare = 0.02;

    public static void WorkOut(Turn turn, Player player)
    {
        var (duel, rules) = (player.Get<Duel>(), turn.Content.Own.Pvp);
        var since = Math.Max(player.User.LastLogoutTime, duel.AwayUntil);
        duel.AwayUntil = turn.Now;
        if (since == 0 || player.User.Level < turn.Content.Constants.PvpConstant.PvpRequiredMinLvl || player.Team.Count == 0) return;
        // However often the start-up is asked, the same ones came.
        var chance = new Random((int)(since ^ player.User.CreateTime));
        var pause = rules.HoursBetweenVisits * Hour;
        var time = Peace(since) + chance.NextInt64(pause);
        for (var visits = 0; visits < rules.MostVisits && time < turn.Now; visits++)
        {
            Visit(turn, player, time, chance);
            time = Math.Max(Peace(time), time + pause) + chance.NextInt64(pause);
        }

        long Peace(long from) => Math.Max(from, player.League.ShieldEndTime);
    }

    static void Visit(Turn turn, Player player, long time, Random chance)
    {
        var near = turn.Content.Own.Rivals.Players.Select(rival => turn.FindPlayer(rival.UserUuid)).OfType<Player>().OrderBy(rival => Math.Abs(rival.League.Elo - player.League.Elo)).Take(6).ToList();
        if (near.Count == 0) return;
        var rival = near[chance.Next(near.Count)];
        var defence = Strength(turn, player) * (1 + BoardShare * DefenceBoard.Power(turn.Content, player.Pvp.UserPvpBoardObstacles));
        var attack = Strength(turn, rival);
        turn.Settle(rival, turn.Offer(player, rival), chance.NextDouble() * (attack + defence) < attack, time, (int.MaxValue, int.MaxValue));
    }

    static double Strength(Turn turn, Player player) => player.Team.Sum(zindle => turn.Skills(zindle).Strength);
}
