using Com.Sorvik.Proto;

namespace Brindlecove.Rules;

/// <summary>
/// The store takes play money. Everybody has a little of it for each month that has begun since they came, and keeps what they do not spend.
/// </summary>
public static class PlayMoney
{
    const long Month = 30 * 86_400_000L;

    /// <param name="owed">Paid already, for purchases that the server has not heard of yet.</param>
    public static int Left(int perMonth, FullUserProto player, int owed, long now)
    {
        // Whoever has set a clock back has still begun their first month.
        var months = Math.Max(0, now - player.CreateTime) / Month + 1;
        return (int)Math.Min(perMonth * months - (long)player.SalesValue - owed, int.MaxValue);
    }

    /// <summary>When there will be enough for a price.</summary>
    public static long EnoughAt(int perMonth, FullUserProto player, int owed, int price)
    {
        var months = ((long)player.SalesValue + owed + price + perMonth - 1) / Math.Max(1, perMonth);
        return player.CreateTime + Math.Max(0, months - 1) * Month;
    }
}
