namespace Brindlecove;

/// <summary>What the squad window shows: squads to choose from, the player's own, founding one, requests for help, changing the own one, or that of somebody else.</summary>
public enum ClanPopupMode { BROWSE, DETAILS, CREATE, HELP, EDIT, PLAYER_CLAN }
