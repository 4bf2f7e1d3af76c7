using Com.Sorvik.Proto;

namespace Brindlecove.Server;

/// <summary>Where a player stands in the rankings. Those without a name are in none yet, and whoever helps players is in none.</summary>
readonly record struct Standing(long? Strength, long? Elo)
{
    /// <summary>The rankings there are.</summary>
    public const string ByStrength = "strength", ByElo = "elo";

    public static Standing Of(FullUserProto user) => user.Name is "" or Accounts.Nameless || user.IsAdmin ? default : new(user.TotalStrength, user.PvpLeagueInfo?.Elo ?? 0);

    public IEnumerable<(string Kind, long Value)> Ranks
    {
        get
        {
            if (Strength is { } strength) yield return (ByStrength, strength);
            if (Elo is { } elo) yield return (ByElo, elo);
        }
    }
}
