using Com.Sorvik.Proto;

namespace Brindlecove;

/// <summary>What an attack on another player would bring.</summary>
public static class PvPUtil
{
    public static int CashWinnings(PvpProto opponent) => Loot.Total(TQWhiteboard.records, opponent, ResourceType.Cash, TQUtil.timeNowMillis);

    public static int OilWinnings(PvpProto opponent) => Loot.Total(TQWhiteboard.records, opponent, ResourceType.Oil, TQUtil.timeNowMillis);

    /// <summary>The opponent's generators, and what is taken of each.</summary>
    public static IEnumerable<Loot> Generators(PvpProto opponent) => Loot.Of(TQWhiteboard.records, opponent, TQUtil.timeNowMillis);
}
