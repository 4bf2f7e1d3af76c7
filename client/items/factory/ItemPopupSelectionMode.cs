namespace Brindlecove;

/// <summary>What the list is opened for.</summary>
public enum ItemPopupSelectionMode { BATTLE_ITEMS = 0, INFO = 1, AVATAR = 2, BATTLE_ITEMS_COMBAT = 3, DONATION = 4 }
