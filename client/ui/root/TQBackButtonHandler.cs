/*
 * Answers the back key by undoing one thing per press. OnBackButton picks LeaveTown or LeaveBattle
 * by the current scene, and each checks its cases in a fixed order and stops at the first that
 * applies. Fields that are null just drop their case.
 */
using Engine;

namespace Brindlecove;

/// <summary>What Escape, or the phone's back key, does when no popup claims it: it ends a purchase or a selection, leaves the battle, or asks to leave the game.</summary>
public sealed class TQBackButtonHandler : Component
{
    public static TQBackButtonHandler? instance;

    public TQPopup? retreatPopup;
    public PZWinLosePopup? winLosePopup;

    /// <summary>The button that runs away from a battle; only while it is fully seen can one leave.</summary>
    public Widget? RunawaySprite;
    public PZQuitPvPButton? quitPvPButton;
    public PZElementCompareButton? elements;

    /// <summary>It closes itself, unless somebody has to be chosen.</summary>
    public PZDeployPopup? deployPopup;
    public Node? secretGiftPopup;

    public void OnBackButton()
    {
        if (TQTutorialManager.IsOn) return;
        if (TQWhiteboard.currSceneType == SceneType.CITY) LeaveTown();
        else if (TQPopupManager.instance.topLayer == 0) LeaveBattle();
    }

    public void CloseGame() => Game.RequestQuit();

    protected override void OnCreate() => instance = this;

    protected override void Listen() => Hear(ref TQActionManager.Controls.OnBackButton, OnBackButton);

    void LeaveTown()
    {
        // The quit question below counts as a layer too, so a second press ends here instead of
        // stacking another question.
        if (secretGiftPopup is { Active: true } || TQPopupManager.instance.topLayer > 0 || TQTutorialManager.instance is { currUi: not null }) return;
        if (TQBuildingManager.instance?.hoveringToBuild is { } building)
        {
            building.Cancel();
            return;
        }
        if (TQTaskBar.instance is { } bar && bar.taskButtons.Exists(button => button.gameObj.Active))
        {
            TQBuildingManager.instance?.FullDeselect();
            return;
        }
        // Labels, sprites and actions belong together by index; CreatePopup throws when their
        // counts differ.
        TQPopupManager.CreatePopup("Quit Game?", "Are you sure?", ["No", "Yes"], ["greymenuoption", "greenmenuoption"],
        [
            () => TQActionManager.Popup.CloseTopPopupLayer?.Invoke(),
            () =>
            {
                TQActionManager.Popup.CloseTopPopupLayer?.Invoke();
                CloseGame();
            },
        ], topCloseButton: true);
    }

    void LeaveBattle()
    {
        if (elements is { isOpen: true } chart)
        {
            chart.CloseImage();
            return;
        }
        if (deployPopup is { Active: true }) return;
        if (BattleItemsManager.instance is { currentlySelectedBattleItem: not null } items)
        {
            items.PutAway();
            return;
        }
        var hasResult = winLosePopup is { IsRunning: true };
        // Without a combat manager neither pattern matches, and the last branch fails as well, so
        // only a shown result can still react.
        if (PZCombatManager.instance is { pvpMode: true } or { CurrentBattleMode: not BATTLE_MODE.PVE })
        {
            // A live quit button goes first, even over a result. Without one, retreating needs an
            // Alpha of exactly 1: at 0.9 the press does nothing.
            if (quitPvPButton is { Node.IsLive: true } quit) quit.Ask();
            else if (!hasResult && retreatPopup is { IsRunning: false } retreat && RunawaySprite is { Alpha: 1 }) Open(retreat);
            else if (hasResult) winLosePopup!.OnDoneButton();
        }
        else if (hasResult) winLosePopup!.OnDoneButton();
        else if (PZCombatManager.instance is { CanRunAway: true, activePlayer.alive: true } && retreatPopup is { } retreat) Open(retreat);
    }

    /// <summary>
    /// The event puts the popup on TQPopupManager's stack, so topLayer is no longer 0 and further
    /// presses don't reach LeaveBattle until it is closed.
    /// </summary>
    static void Open(TQPopup popup) => TQActionManager.Popup.OnPopup?.Invoke(popup);
}
