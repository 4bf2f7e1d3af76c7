namespace Brindlecove;

/// <summary>The points of a battle at which its skills do their work.</summary>
public enum SkillTriggerPoint
{
    NONE, PLAYER_TURN_START, PLAYER_TURN_END, ENEMY_TURN_START, ENEMY_TURN_END, PLAYER_MOVE_END, PLAYER_MOVE_START,

    /// <summary>The board has settled after a move of the player.</summary>
    GEM_STOP_MOVING,
    ON_BEGIN, PLAYER_ATTACK_BEGIN, ENEMY_ATTACK_BEGIN,
}
