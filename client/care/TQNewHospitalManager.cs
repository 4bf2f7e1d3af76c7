using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

[Pending("healing")]
public sealed class TQNewHospitalManager : Component
{
    public static TQNewHospitalManager? instance;

    public void Init(StartupResponseProto response) { }

    public bool removeMonsterFromQueue(PZMonster zindle) => false;

    /// <summary>A hospital has opened, or is gone.</summary>
    public void AssignHospital(TQBuilding building) { }
    public void RemoveHospital(TQBuilding building) { }

    protected override void OnCreate() => instance = this;
}
