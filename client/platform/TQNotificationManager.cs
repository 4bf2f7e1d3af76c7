using Engine;

namespace Brindlecove;

[Pending("notifications")]
public sealed class TQNotificationManager : Component
{
    public static TQNotificationManager? instance;

    protected override void OnCreate() => instance = this;
}
