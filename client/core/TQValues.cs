/*
 * Holds fixed numbers, names and read-only lookup tables, and keeps nothing that changes while the
 * program runs. Most tables are keyed by an enum, and reading one by index throws
 * KeyNotFoundException for a key without an entry, so a new enum value needs its entry too. The
 * one action here is the scene change, which turns a scene value into its name through the scene
 * table and hands that name to the engine.
 */
using Com.Sorvik.Proto;
using Engine;
using System.Numerics;

namespace Brindlecove;

/// <summary>Fixed values that many features share.</summary>
public static class TQValues
{
    public const float version = 1.2f;

    /// <summary>The word for a Zindle in some texts.</summary>
    public const string monsterName = "Hero";

    public const string BATTLE_SECTION_NAME_KEY = "BattleSectionName";
    public const string BATTLE_SECTION_ITEM_KEY = "BattleSectionItem";

    public enum Direction { NORTH, SOUTH, WEST, EAST, NONE }

    public enum ChatMode { GLOBAL, CLAN, PRIVATE }

    public enum Size { BIG, MEDIUM, SMALL }

    /// <summary>
    /// NONE has no entry, so test for it or use TryGetValue before the lookup. The pairs mirror
    /// each other: looking up twice leads back to the start, NORTH to SOUTH to NORTH.
    /// </summary>
    public static readonly IReadOnlyDictionary<Direction, Direction> opp = new Dictionary<Direction, Direction>
    {
        [Direction.NORTH] = Direction.SOUTH,
        [Direction.SOUTH] = Direction.NORTH,
        [Direction.EAST] = Direction.WEST,
        [Direction.WEST] = Direction.EAST,
    };

    /// <summary>
    /// Steps of length 1, with NORTH as positive y and EAST as positive x. The vector of an
    /// opposite direction is the negated one, and this has to stay in line with opp. NONE is
    /// missing here too.
    /// </summary>
    public static readonly IReadOnlyDictionary<Direction, Vector3> dirVectors = new Dictionary<Direction, Vector3>
    {
        [Direction.NORTH] = Vector3.UnitY,
        [Direction.SOUTH] = -Vector3.UnitY,
        [Direction.EAST] = Vector3.UnitX,
        [Direction.WEST] = -Vector3.UnitX,
    };

    /// <summary>The picture of each kind of timed action.</summary>
    public static readonly IReadOnlyDictionary<GameActionType, string> gameActionIcons = new Dictionary<GameActionType, string>
    {
        [GameActionType.EnhanceTime] = "buildingenhance",
        [GameActionType.RemoveObstacle] = "buildingremove",
        [GameActionType.PerformingResearch] = "buildingresearch",
        [GameActionType.UpgradeStruct] = "buildingupgrade",
        [GameActionType.MiniJob] = "buildingminijob",
        [GameActionType.Heal] = "buildingheal",
        [GameActionType.Evolve] = "buildingevolve",
        [GameActionType.CreateBattleItem] = "buildingcreateitems",
    };

    /// <summary>
    /// Counts from Sunday as 0, as System.DayOfWeek does. Other numbers do not throw: 7 gives the
    /// text for an invalid day.
    /// </summary>
    public static string IntToDay(int day) => day switch
    {
        0 => "SUNDAY",
        1 => "MONDAY",
        2 => "TUESDAY",
        3 => "WEDNESDAY",
        4 => "THURSDAY",
        5 => "FRIDAY",
        6 => "SATURDAY",
        _ => "Invalid day of week",
    };

    /// <summary>The layers that nodes are drawn and touched on.</summary>
    public static class Layers
    {
        public const int DEFAULT = 0, TRANSPARENT_FX = 1, IGNORE_RAYCAST = 2, WATER = 4, UI = 5, PUZZLE = 10;
    }

    public static class Scene
    {
        public enum Scenes { TOWN_SCENE, PUZZLE_SCENE, LOADING_SCENE, STARTING_SCENE }

        /// <summary>
        /// ChangeScene reads this by index, so a scene left out here would throw there before any
        /// loading starts.
        /// </summary>
        public static readonly IReadOnlyDictionary<Scenes, string> sceneDict = new Dictionary<Scenes, string>
        {
            [Scenes.TOWN_SCENE] = "TownScene",
            [Scenes.PUZZLE_SCENE] = "PuzzleScene",
            [Scenes.LOADING_SCENE] = "LoadingScene",
            [Scenes.STARTING_SCENE] = "StartingScene",
        };

        /// <summary>Starts loading a scene in the place of the one that runs.</summary>
        public static SceneLoad ChangeScene(Scenes scene) => Engine.Scenes.Replace(sceneDict[scene]);
    }

    public static class Buildings
    {
        public const float UPGRADE_STRUCT_COIN_COST_EXPONENT_BASE = 1.7f, UPGRADE_STRUCT_DIAMOND_COST_EXPONENT_BASE = 1.1f;
    }

    public static class Colors
    {
        /// <summary>By the colour number of a gem.</summary>
        public static readonly IReadOnlyList<Color> gemColors =
        [
            Color.Hex(0xDC2800), Color.Hex(0x64DC14), Color.Hex(0x0ADCD2), Color.Hex(0xFFD700), Color.Hex(0x8107B5), Color.Hex(0x646464),
        ];

        /// <summary>
        /// Packs the channels into one number, red highest: 213, 231 and 73 are D5, E7 and 49 in
        /// hex, which makes 0xD5E749. Each must stay within 0 to 255 or it spills into its
        /// neighbour. The text below repeats the result by hand, so change both together.
        /// </summary>
        public const int moneyRed = 213, moneyGreen = 231, moneyBlue = 73, moneyFull = moneyRed << 16 | moneyGreen << 8 | moneyBlue;
        public const string moneyText = "D5E749";
    }
}
