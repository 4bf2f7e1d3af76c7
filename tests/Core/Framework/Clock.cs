namespace Brindlecove.Tests.Core.Framework;

/// <summary>A machine's clock that stands still until the test moves it, in a zone two hours east.</summary>
sealed class Clock : TimeProvider
{
    public const long Start = 1_700_000_000_000;

    public long Now { get; set; } = Start;

    public override TimeZoneInfo LocalTimeZone { get; } = TimeZoneInfo.CreateCustomTimeZone("east", TimeSpan.FromHours(2), "east", "east");

    public override DateTimeOffset GetUtcNow() => DateTimeOffset.FromUnixTimeMilliseconds(Now);

    /// <summary>Puts a new clock into the machine, until the game is reset.</summary>
    public static Clock Install()
    {
        var clock = new Clock();
        TQDate.device = clock;
        return clock;
    }
}
