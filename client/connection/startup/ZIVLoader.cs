using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

[Pending("the start of the game")]
public sealed class ZIVLoader : Component
{
    public static ZIVLoader? instance;

    public bool is_Loading;

    public void HandleForceLogout(ForceLogoutResponseProto message) { }
}
