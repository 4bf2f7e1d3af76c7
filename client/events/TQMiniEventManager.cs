/*
 * Puts itself in a static field on creation, which is null until then; calls to its other methods
 * change nothing and return at once.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

[Pending("the mini event")]
public sealed class TQMiniEventManager : Component
{
    public static TQMiniEventManager? instance;

    public void Init(UserMiniEventProto? miniEvent) { }
    public void CheckBuildStrength(int structId) { }
    public void HandleUpdateMiniEventResponseProto(UpdateMiniEventResponseProto message) { }

    protected override void OnCreate() => instance = this;
}
