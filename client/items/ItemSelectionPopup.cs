namespace Brindlecove;

/// <summary>Lists the player's battle items.</summary>
[Pending("the popup itself")]
public static class ItemSelectionPopup
{
    /// <summary>To use in the running battle.</summary>
    public static void InitBattleItemsCombat() => TQActionManager.Popup.DisplayBlueError?.Invoke("Coming soon");
}
