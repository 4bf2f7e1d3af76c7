using Engine;

namespace Brindlecove;

[Pending("the game's own statistics")]
public sealed class TQAnalyticsManager : Component
{
    public static TQAnalyticsManager? instance;

    public void LogUserCreated() { }
    public void LogNewUserCreate() { }

    protected override void OnCreate() => instance = this;
}
