/*
 * Builds two pages around TQGridManager. Make sets up a grid, a building manager and a camera and
 * leaves the rest to Visit, which loads the map when it starts and then adds land, ways, things
 * and walkers. Roads takes the town at home and adds a DrawRoadLines, which Once sets off. While
 * Visit is enabled, the shared TQWhiteboard.currCityType is NEUTRAL.
 */
using System.Numerics;
using Brindlecove;
using Engine;

namespace Brindlecove.App;

/// <summary>A place away from home, where Zindles keep to the ways that its map marks; and the roads at home with their numbers.</summary>
static class MissionPage
{
    static readonly string[] zindles = ["pipper", "kerploosh", "shrubbo", "vampompous", "glimchick", "gravelbun", "scorchador", "plip"];

    /// <summary>What stands between the ways, in cells.</summary>
    static readonly (string Picture, float X, float Y)[] things =
    [
        ("fountain", 12.5f, 12.5f), ("flowers", 11, 14), ("flowers", 14, 11), ("bench", 12.5f, 10.3f), ("lamp", 10, 10), ("lamp", 15, 10), ("lamp", 10, 15), ("lamp", 15, 15),
        ("signpost", 2, 11), ("signpost", 17, 13), ("tree", 6, 15), ("tree", 17, 19), ("tree", 19, 7), ("tree", 5, 9), ("pine", 18, 6), ("pine", 5, 18), ("pine", 10, 20), ("bush", 6, 8),
        ("bush", 16, 18), ("rock", 23, 8), ("stump", 18, 8), ("pumpkin", 5, 4), ("gnome", 7, 6), ("puddle", 15, 20), ("puddle", 10, 6), ("boot", 21, 19), ("tree", 24, 15), ("pine", 23, 16),
    ];

    [Page("Mission")]
    public static Node Make()
    {
        var grid = new TQGridManager();
        return new Node("Mission") { Components = { new Visit(grid), new TQBuildingManager() }, Children = { new Node("Grid") { Components = { grid } }, TownScene.MakeCamera(grid) } };
    }

    [Page("Roads")]
    public static Node Roads()
    {
        // The template is a function, so TQGridManager.instance is read when a mark is made and
        // not here, where TownScene.Make has not run yet.
        var marks = new DrawRoadLines
        {
            template = static () => new Node("Mark")
            {
                Children = { new Panel { Camera = TQGridManager.instance!.cityCamera, Children = { new Label { Style = Styles.White(40) } } }.Node.At(TQGridManager.instance.GridToWorld(default, gridOffset: true)) },
            },
        };
        var town = TownScene.Make();
        town.Children.Add(new Node("Marks") { Components = { marks, new Once(marks.DrawRoad) } });
        return town;
    }

    static Node At(this Node node, Vector3 place)
    {
        node.Position = place;
        return node;
    }

    /// <summary>
    /// Puts the action off until its node starts, so that in Roads DrawRoad runs with the town in
    /// place and not while the page is still being put together.
    /// </summary>
    sealed class Once(Action action) : Component
    {
        protected override void OnStart() => action();
    }

    /// <summary>The player is away from home for as long as this is shown.</summary>
    sealed class Visit(TQGridManager grid) : Component
    {
        protected override void OnEnable() => TQWhiteboard.currCityType = CityType.NEUTRAL;

        /// <summary>
        /// Sets PLAYER whatever the value was before OnEnable.
        /// </summary>
        protected override void OnDisable() => TQWhiteboard.currCityType = CityType.PLAYER;

        protected override void OnStart()
        {
            // Has to come first: IsWalkable and GridToWorld are asked of this grid further down,
            // and the answers should be those of this map.
            grid.InitMission("pebbleisle");
            var land = new WorldSprite("missionground") { Order = int.MinValue };
            Node.Children.Add(new Node("Land")
            {
                Position = TownScene.middle, Components = { land, new TQCityBackground { missionGround = land }, new TQGround() },
                Children = { new Node("Boat") { Position = new Vector3(-13, -8.4f, 0), Components = { new WorldSprite("boat") } } },
            });
            // The order is one above that of the land, which has the lowest an int can hold, so
            // the ways stay apart from the land and still as low as possible.
            Node.Children.Add(new Node("Ways") { Position = TownScene.middle, Components = { new TownGround(grid.gridSize, grid.IsWalkable, surroundings: null) { Order = int.MinValue + 1 } } });
            foreach (var (picture, x, y) in things)
                Node.Children.Add(new Node(picture) { Position = grid.GridToWorld(new Vector2(x, y), gridOffset: true), Components = { new WorldSprite(picture) } });
            foreach (var zindle in zindles)
            {
                // The walker joins the tree first, then gets its kind, and only then is Init
                // called, so that Init finds spriteBaseName set.
                var walker = TownScene.MakeWalker();
                Node.Children.Add(walker);
                walker.Get<TQUnit>()!.spriteBaseName = zindle;
                walker.Get<TQCityUnit>()!.Init();
            }
        }
    }
}
