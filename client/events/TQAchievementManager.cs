/*
 * Makes the component reachable through a static field once it is created; Init ignores its
 * argument.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

[Pending("achievements")]
public sealed class TQAchievementManager : Component
{
    public static TQAchievementManager? instance;

    public void Init(StartupResponseProto response) { }

    protected override void OnCreate() => instance = this;
}
