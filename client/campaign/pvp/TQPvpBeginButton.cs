using Engine;

namespace Brindlecove;

/// <summary>Looks for an opponent, once the search is paid.</summary>
public sealed class TQPvpBeginButton : MenuButton
{
    public TQPvpBeginButton() : base("orange", "Find a Match", "icon-sword") => OnClick = Begin;

    public static void Begin()
    {
        if (!TQWhiteboard.isLoadingPvP && !TQWhiteboard.isLoadingTask && TQUtil.PreBattleCheck()) PZCombatManager.instance!.PayForSearch(Begin, Enter);
    }

    // The button goes with the popup it is on.
    static void Enter(int cash, int gems) => PZCombatManager.instance!.Run(Load(cash, gems));

    static IEnumerator<Wait> Load(int cash, int gems)
    {
        TQWhiteboard.isLoadingPvP = true;
        TQActionManager.Popup.CloseAllPopups?.Invoke();
        var battle = PZCombatManager.instance!;
        (battle.pvpMode, battle.CurrentBattleMode) = (true, BATTLE_MODE.PVP);
        TQActionManager.Scene.OnPuzzle?.Invoke();
        // The board comes to life with the view.
        yield return Wait.Until(static () => PZPuzzleManager.instance is not null);
        PZScrollingBackground.instance?.SetBackgrounds(null);
        battle.InitPvp(cash, gems);
    }
}
