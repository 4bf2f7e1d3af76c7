using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

[Pending("healing")]
public sealed class TQNewHospitalManager : Component
{
    public static TQNewHospitalManager? instance;

    public void Init(StartupResponseProto response) { }

    protected override void OnCreate() => instance = this;
}
