/*
 * Makes the town's camera component reachable through instance after OnCreate; DoCenterOnGroundPos
 * moves nothing.
 */
using Engine;
using System.Numerics;

namespace Brindlecove;

[Pending("the camera over the town")]
public sealed class TQTownCamera : Component
{
    public static TQTownCamera? instance;

    public void DoCenterOnGroundPos(Vector3 groundPos, float time) { }

    protected override void OnCreate() => instance = this;
}
