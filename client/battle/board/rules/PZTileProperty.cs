/*
 * Names the properties of a layout's cells and turns the numbers given with them into gem types.
 */
namespace Brindlecove;

/// <summary>What a layout can say of a cell.</summary>
public static class PZTileProperty
{
    /// <summary>
    /// Each text is the constant's own name, so renaming a constant changes the text too.
    /// </summary>
    public const string
        SPAWN_TILE = nameof(SPAWN_TILE), NOT_SPAWN_TILE = nameof(NOT_SPAWN_TILE), HOLE = nameof(HOLE), PASSABLE_HOLE = nameof(PASSABLE_HOLE),
        INITIAL_SKILL = nameof(INITIAL_SKILL), BOTTOM_FALL = nameof(BOTTOM_FALL), NOT_BOTTOM_FALL = nameof(NOT_BOTTOM_FALL),
        ORB_LOCKED = nameof(ORB_LOCKED), ORB_SPECIAL = nameof(ORB_SPECIAL), ORB_COLOR = nameof(ORB_COLOR), ORB_VINES = nameof(ORB_VINES),
        ORB_POWERUP = nameof(ORB_POWERUP), ORB_EMPTY = nameof(ORB_EMPTY);

    public const int CloudValue = 5, HorizontalRocket = 1;

    public static GemType GetGemType(int value)
    {
        if (value == CloudValue) return GemType.CLOUD;
        TQUtil.LogWarning($"NO TYPE FOR VALUE: {value}");
        return GemType.NONE;
    }

    /// <summary>
    /// Both 1 and 2 give a ROCKET, so its direction has to be read from the value itself; an
    /// unknown value becomes NORMAL without a warning.
    /// </summary>
    public static GemType GetGemTypeByPowerUp(int value) => value switch
    {
        1 or 2 => GemType.ROCKET,
        3 => GemType.GRENADE,
        4 => GemType.MOLOTOV,
        _ => GemType.NORMAL,
    };
}
