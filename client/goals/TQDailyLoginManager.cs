using Engine;

namespace Brindlecove;

[Pending("the calendar")]
public sealed class TQDailyLoginManager : Component
{
    public static TQDailyLoginManager? Instance;

    /// <summary>The server has told of at least one collected day.</summary>
    public bool hasCollectedDay1 { get; private set; }

    /// <summary>When the next daily reward is due; 0 before that is known.</summary>
    public long nextNotificationTime { get; private set; }

    protected override void OnCreate() => Instance = this;
}
