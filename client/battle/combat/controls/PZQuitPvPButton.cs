/*
 * Asks before it takes the player to the town: a press opens a popup, and only its second choice
 * runs Leave. The button starts inactive, so whoever owns it has to switch it on.
 */
using Engine;

namespace Brindlecove;

/// <summary>Goes back to the town while opponents are still being looked at.</summary>
public sealed class PZQuitPvPButton : IconButton
{
    public PZQuitPvPButton() : base("runicon")
    {
        OnClick = Ask;
        Active = false;
    }

    public void Ask() => TQPopupManager.CreatePopup("Leave?", "Are you sure you would like to leave?", ["Cancel", "Leave"], ["greymenuoption", "greenmenuoption"],
        [static () => TQActionManager.Popup.CloseTopPopupLayer?.Invoke(), Leave], "green", topCloseButton: true);

    void Leave()
    {
        TQAnalyticsManager.instance?.LogFindMatch("quit");
        TQActionManager.Puzzle.ForceHideSwap?.Invoke();
        TQActionManager.Popup.CloseAllPopups?.Invoke();
        // Set before OnCity, so that its listeners already find the town as current scene.
        TQWhiteboard.currSceneType = SceneType.CITY;
        Active = false;
        TQActionManager.Scene.OnCity?.Invoke();
    }
}
