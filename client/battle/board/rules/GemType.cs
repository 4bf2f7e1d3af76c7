namespace Brindlecove;

/// <summary>What a gem of the board is.</summary>
public enum GemType
{
    NORMAL = 0,

    /// <summary>Clears its row or its column. The two others only say which; what they are given to becomes a rocket.</summary>
    ROCKET = 1, HORIZONTAL_ROCKET = 2, VERTICAL_ROCKET = 3,

    /// <summary>Clears the cells around it.</summary>
    GRENADE = 4,

    /// <summary>Clears a whole colour.</summary>
    MOLOTOV = 5,

    /// <summary>The enemy eats it when it reaches the bottom.</summary>
    CAKE = 6,

    /// <summary>Orbs of the enemy's skills, each in the colour of a gem.</summary>
    BOMB = 7, POISON = 8, DROPABLE = 9, HEADSHOT = 10, LIFE_STEAL = 11, GLOVE = 12,

    /// <summary>These leave the board when they reach its bottom.</summary>
    SWORD_ORB = 13, HELLFIRE = 14, ENERGIZE = 15, GRAVE = 16,

    /// <summary>No gem: a hole.</summary>
    NONE = 17,

    /// <summary>What holds the gem of its cell.</summary>
    LOCKED = 18, CLOUD = 19, VINE = 20,

    /// <summary>The cell begins the battle without a gem.</summary>
    EMPTY = 21,
}
