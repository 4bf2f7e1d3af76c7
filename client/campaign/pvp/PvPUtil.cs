using Com.Sorvik.Proto;

namespace Brindlecove;

/// <summary>What an attack on another player would bring.</summary>
public static class PvPUtil
{
    public static int CashWinnings(PvpProto opponent) => Loot.Total(TQWhiteboard.records, opponent, ResourceType.Cash, TQUtil.timeNowMillis);

    public static int OilWinnings(PvpProto opponent) => Loot.Total(TQWhiteboard.records, opponent, ResourceType.Oil, TQUtil.timeNowMillis);

    /// <summary>The league of a player; the first one for who has none.</summary>
    public static PvpLeagueProto LeagueOf(int id) => TQDataManager.instance.Get<PvpLeagueProto>(id) ?? TQDataManager.instance.GetAll<PvpLeagueProto>().Values.First();

    /// <summary>38th</summary>
    public static string Place(int rank) => $"{rank}{TQUtil.LeagueRankSuffix(rank)}";

    /// <summary>How far a battle has brought a player up; a league is a hundred places.</summary>
    public static int PlacesGained(UserPvpLeagueProto? before, UserPvpLeagueProto? after) =>
        before is null || after is null ? 0 : 100 * (after.LeagueId - before.LeagueId) + before.Rank - after.Rank;

    /// <summary>+1,250</summary>
    public static string Signed(int change) => $"{change:+#,0;-#,0;0}";

    /// <summary>The opponent's generators, and what is taken of each.</summary>
    public static IEnumerable<Loot> Generators(PvpProto opponent) => Loot.Of(TQWhiteboard.records, opponent, TQUtil.timeNowMillis);
}
