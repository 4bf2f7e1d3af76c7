namespace Brindlecove;

/// <summary>What a gem of the board is.</summary>
public enum GemType
{
    NORMAL = 0, CAKE = 6, BOMB = 7, POISON = 8, HEADSHOT = 10, LIFE_STEAL = 11, GLOVE = 12,

    /// <summary>These leave the board when they reach its bottom.</summary>
    SWORD_ORB = 13, HELLFIRE = 14, ENERGIZE = 15, GRAVE = 16,

    NONE = 17,
}
