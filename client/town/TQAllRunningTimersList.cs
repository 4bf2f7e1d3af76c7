/*
 * Keeps the latest created timer panel reachable through Instance; UpdateTimers has an empty body.
 */
using Engine;

namespace Brindlecove;

[Pending("the panel of running timers")]
public sealed class TQAllRunningTimersList : Component
{
    public static TQAllRunningTimersList? Instance;

    public void UpdateTimers() { }

    protected override void OnCreate() => Instance = this;
}
