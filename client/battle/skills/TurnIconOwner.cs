namespace Brindlecove;

/// <summary>On whose cards of the coming turns an effect is shown.</summary>
public enum TurnIconOwner { NONE, PLAYER, ENEMY }
