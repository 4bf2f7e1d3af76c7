using Com.Sorvik.Proto;

namespace Brindlecove.Rules;

/// <summary>Items that were used on something that takes its time.</summary>
public static class SpeedUps
{
    /// <summary>Games set their clocks by the server's, so the two may differ by this much.</summary>
    public const long Grace = 2000;

    /// <summary>
    /// Milliseconds that the items used on an action take off it. What belongs to it keeps its name from one action to the next, so only
    /// those used since this one began count.
    /// </summary>
    public static long Since(IPlayerRecords player, long start, GameActionType action, string owner)
    {
        var saved = 0L;
        for (var i = 0; i < player.ItemsInUse.Count; i++)
            if (player.ItemsInUse[i] is var usage && usage.ActionType == action && usage.UserDataUuid == owner && usage.TimeOfEntry >= start - Grace)
                saved += (player.Data.Find<ItemProto>(usage.ItemId)?.Amount ?? 0) * 60_000L;
        return saved;
    }
}
