using Com.Sorvik.Proto;

namespace Brindlecove.Server;

/// <summary>Everything that takes its time.</summary>
static class Timers
{
    /// <summary>Games set their clocks by the server's, so theirs are a little late. They may also be this much early.</summary>
    public const long Grace = SpeedUps.Grace;

    /// <summary>Milliseconds that something still takes; 0 when it is done.</summary>
    public static long Left(Turn turn, Player player, GameActionType action, string owner, long start, long length) =>
        Math.Max(0, Timing.End(turn.RecordsOf(player), action, owner, start, length) - turn.Now - Grace);
}
