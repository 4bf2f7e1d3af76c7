/*
 * Makes the component created last reachable through a static field; both handlers take their
 * message and do nothing with it.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

[Pending("the offerwall")]
public sealed class TQAdNetworkManager : Component
{
    public static TQAdNetworkManager? Instance;

    public void Init(StartupResponseProto response) { }
    public void HandleEarnFreeDiamondsResponse(EarnFreeDiamondsResponseProto message) { }

    protected override void OnCreate() => Instance = this;
}
