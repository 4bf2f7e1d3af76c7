using Com.Sorvik.Proto;

namespace Brindlecove.Rules;

/// <summary>Events that come back every week, by universal time. Whoever has been there rests for a while, or pays.</summary>
public static class WeeklyEvents
{
    /// <summary>The minute in which its time runs out still counts; midnight ends it in any case.</summary>
    public static bool IsLive(PersistentEventProto weekly, long now)
    {
        var time = DateTimeOffset.FromUnixTimeMilliseconds(now);
        var minute = time.Hour * 60 + time.Minute;
        return (int)time.DayOfWeek + 1 == (int)weekly.DayOfWeek && minute >= weekly.StartHour * 60 && minute <= weekly.StartHour * 60 + weekly.EventDurationMinutes;
    }

    /// <summary>Milliseconds until the player may enter again.</summary>
    public static long Rest(PersistentEventProto weekly, UserPersistentEventProto? entry, long now) =>
        entry is null ? 0 : Math.Max(0, entry.CoolDownStartTime + weekly.CooldownMinutes * 60_000L - now);

    /// <summary>Gems to enter already; nothing in the last minutes.</summary>
    public static int Price(IGameData data, long rest) => rest == 0 ? 0 : GemPrices.ForTime(data.Constants, rest, canBeFree: true);
}
