using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

[Pending("battle items")]
public sealed class BattleItemsManager : Component
{
    public static BattleItemsManager? instance;

    public TQBuilding? currentBattleItemFactory;

    public void Init(StartupResponseProto response) { }
    public void onApplicationQuit() { }

    protected override void OnCreate() => instance = this;
}
