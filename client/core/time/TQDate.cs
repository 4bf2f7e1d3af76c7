namespace Brindlecove;

/// <summary>A moment on the server's clock, which every time in the game is taken from.</summary>
public sealed class TQDate : IComparable<TQDate>, IEquatable<TQDate>
{
    /// <summary>The machine's own clock and time zone; a test may set another.</summary>
    public static TimeProvider device = TimeProvider.System;

    /// <summary>Seconds by which the server's clock is ahead of the machine's.</summary>
    public static long delta;

    static readonly TQDate currentDate = new();

    static TQDate() => GameState.Resetting += () => (device, delta) = (TimeProvider.System, 0);

    /// <summary>Now.</summary>
    public TQDate() : this(Now) { }

    /// <summary>A moment that was read off the machine's clock, in milliseconds since 1970.</summary>
    public TQDate(long timeStamp) : this(Add(Add(DateTime.UnixEpoch, timeStamp), delta * 1000)) { }

    TQDate(DateTime moment) => RelativeDate = moment;

    internal static DateTime Now => Add(device.GetUtcNow().UtcDateTime, delta * 1000);

    /// <summary>Now, in one object that everyone shares: its value changes with the next call.</summary>
    public static TQDate Date
    {
        get
        {
            currentDate.RelativeDate = Now;
            return currentDate;
        }
    }

    /// <summary>The moment on the server's clock.</summary>
    public DateTime RelativeDate { get; private set; }

    /// <summary>The same moment on the machine's clock.</summary>
    public DateTime ActualDate => Add(RelativeDate, -delta * 1000);

    public DateTime LocalDate => TimeZoneInfo.ConvertTimeFromUtc(RelativeDate, device.LocalTimeZone);

    /// <summary>Milliseconds until this moment; negative when it is past.</summary>
    public long timeIntervalSinceNow => Milliseconds(RelativeDate - Now);

    public long timeIntervalSince1970 => Milliseconds(RelativeDate - DateTime.UnixEpoch);

    /// <summary>Learns the server's time, in milliseconds since 1970.</summary>
    public static void SetServerTime(long serverTime) =>
        delta = (long)Math.Round((Add(DateTime.UnixEpoch, serverTime) - device.GetUtcNow().UtcDateTime).TotalSeconds);

    /// <summary>A moment that the server told.</summary>
    public static TQDate DateWithTimeIntervalSince1970(long milliseconds) => new(Add(DateTime.UnixEpoch, milliseconds));

    public static TQDate DateWithTimeIntervalSinceNow(long milliseconds) => new(Add(Now, milliseconds));

    public static TQDate DateWithTimeInterval(long milliseconds, TQDate date) => new(Add(date.RelativeDate, milliseconds));

    public TQDate dateByAddingTimeIntervalSeconds(long seconds) => new(Add(RelativeDate, seconds * 1000));

    public TQDate dateByAddingTimeIntervalMilliseconds(long milliseconds) => new(Add(RelativeDate, milliseconds));

    public long timeIntervalSinceDate(TQDate date) => Milliseconds(RelativeDate - date.RelativeDate);

    public int CompareTo(TQDate? other) => other is null ? 1 : RelativeDate.CompareTo(other.RelativeDate);
    public bool Equals(TQDate? other) => other is not null && RelativeDate == other.RelativeDate;
    public override bool Equals(object? other) => Equals(other as TQDate);
    public override int GetHashCode() => RelativeDate.GetHashCode();
    public override string ToString() => RelativeDate.ToString();

    // Times come from outside: one beyond the calendar stands for its first or last moment.
    static DateTime Add(DateTime time, long milliseconds) =>
        new((long)Int128.Clamp(time.Ticks + (Int128)milliseconds * TimeSpan.TicksPerMillisecond, 0, DateTime.MaxValue.Ticks), DateTimeKind.Utc);

    static long Milliseconds(TimeSpan span) => span.Ticks / TimeSpan.TicksPerMillisecond;
}
