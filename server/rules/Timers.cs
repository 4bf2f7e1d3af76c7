using Com.Sorvik.Proto;

namespace Brindlecove.Server;

/// <summary>Everything that takes its time.</summary>
static class Timers
{
    /// <summary>Games set their clocks by the server's, so theirs are a little late. They may also be this much early.</summary>
    public const long Grace = SpeedUps.Grace;

    /// <summary>Milliseconds that something still takes, less what items took off; 0 when it is done.</summary>
    public static long Left(Turn turn, Player player, GameActionType action, string owner, long start, long length)
    {
        var saved = SpeedUps.Since(start, player.Belongings.ItemsInUse, action, owner, id => turn.Content.Items.GetValueOrDefault(id));
        return Math.Max(0, start + length - saved - turn.Now - Grace);
    }
}
