using Engine;

namespace Brindlecove;

[Pending("battles")]
public sealed class PZCombatManager : Component
{
    public static PZCombatManager? instance;

    public bool pvpMode;
    public BATTLE_MODE CurrentBattleMode;
    public PZCombatUnit? activePlayer, activeEnemy;
    public PZWinLosePopup? winLosePopup;

    public void onApplicationPause(bool pause) { }
    public void onApplicationQuit() { }

    protected override void OnCreate() => instance = this;
}
