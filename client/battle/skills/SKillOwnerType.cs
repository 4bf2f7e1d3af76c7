namespace Brindlecove;

/// <summary>Whose skill it is.</summary>
public enum SKillOwnerType { NONE, PLAYER, ENEMY }
