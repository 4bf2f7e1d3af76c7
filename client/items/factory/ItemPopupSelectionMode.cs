namespace Brindlecove;

/// <summary>Where the player's battle items are looked at: in the town they can be thrown away, in battle used.</summary>
public enum ItemPopupSelectionMode { BATTLE_ITEMS, BATTLE_ITEMS_COMBAT }
