using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

[Pending("battle items")]
public sealed class BattleItemsManager : Component
{
    public static BattleItemsManager? instance;

    public TQBuilding? currentBattleItemFactory;

    /// <summary>" ({0}/{1} POWER)" of all items, those being made too.</summary>
    public string powerLimitString => "";

    public void Init(StartupResponseProto response) { }
    public void onApplicationQuit() { }

    protected override void OnCreate() => instance = this;
}
