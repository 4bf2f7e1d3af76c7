using Com.Sorvik.Proto;

namespace Brindlecove;

/// <summary>The ribbon that says how rare a Zindle is.</summary>
public static class BattleTag
{
    public static string Of(MonsterProto kind) => $"battle{kind.Quality.ToString().ToLowerInvariant()}tag";
}
