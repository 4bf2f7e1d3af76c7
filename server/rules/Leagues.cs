using Com.Sorvik.Proto;

namespace Brindlecove.Server;

/// <summary>Six leagues, and a hundred places in each. Both follow from a player's elo, whoever it is.</summary>
static class Leagues
{
    const int Highest = 6, Places = 100;

    /// <summary>Puts a player where the elo belongs.</summary>
    public static void Place(Content content, UserPvpLeagueProto standing)
    {
        var rules = content.Own.Pvp;
        standing.Elo = Math.Max(standing.Elo, rules.FirstElo);
        var points = standing.Elo - rules.FirstElo;
        standing.LeagueId = Math.Min(1 + points / rules.EloPerLeague, Highest);
        var reached = points - (standing.LeagueId - 1) * rules.EloPerLeague;
        standing.Rank = Math.Max(Places - reached * Places / rules.EloPerLeague, 1);
    }

    /// <summary>What a battle means for both. The less it was expected, the more.</summary>
    public static void Count(Content content, UserPvpLeagueProto winner, UserPvpLeagueProto loser)
    {
        var expected = 1 / (1 + Math.Pow(10, (loser.Elo - winner.Elo) / 400.0));
        var points = Math.Max(1, (int)Math.Round(content.Own.Pvp.EloStep * (1 - expected)));
        (winner.Elo, loser.Elo) = (winner.Elo + points, loser.Elo - points);
        winner.BattlesWon++;
        loser.BattlesLost++;
        Place(content, winner);
        Place(content, loser);
    }
}
