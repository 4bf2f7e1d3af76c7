using Com.Sorvik.Proto;

namespace Brindlecove.Rules;

/// <summary>Zindles that come in pieces.</summary>
public static class Combining
{
    /// <summary>From the last piece on.</summary>
    public static long Milliseconds(MonsterProto kind) => kind.MinutesToCombinePieces * 60_000L;
}
