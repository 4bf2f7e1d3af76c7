/*
 * Tells the player's turns from the enemy's in the schedule.
 */
namespace Brindlecove;

public enum CombatTurn { PLAYER, ENEMY }
