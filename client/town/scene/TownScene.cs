using System.Numerics;
using Engine;

namespace Brindlecove;

/// <summary>The town as it stands before anything is built: land, camera, grid, and places for buildings and walkers.</summary>
public static class TownScene
{
    const int Cells = 26;
    const float WorldSize = 25.23f;
    const string HallOfFame = "halloffame", Harbour = "harbour", Boat = "boat";

    /// <summary>The side of a cell in the pictures' units is 128 across the diamond.</summary>
    static readonly float artScale = 128 / (WorldSize / Cells * MathF.Sqrt(2));

    /// <summary>Towards the upper right and down, so that a square cell appears twice as wide as high.</summary>
    static readonly Vector3 cameraAngles = new(30, 45, 0);

    /// <summary>Walkers are drawn smaller than Zindles in battle, to fit between the houses.</summary>
    const float WalkerSize = 0.56f;

    /// <summary>By how much something in the world must stand higher to be seen so many units of a picture higher.</summary>
    public static Vector3 Above(float units) => new(0, units / artScale / MathF.Cos(cameraAngles.X * MathF.PI / 180), 0);

    /// <summary>The same to the right.</summary>
    public static Vector3 Beside(float units) => new Vector3(units, 0, -units) / (artScale * MathF.Sqrt(2));

    /// <summary>How large pictures are seen in the town as it is entered, for those who prepare them.</summary>
    public static float PictureScale => Screen.Height / (2 * TQTownCamera.MAX_SIZE) / artScale;

    public static readonly Vector3 middle = new(WorldSize / 2, 0, WorldSize / 2);

    public static Node Make()
    {
        // Whoever stands in the first cell counts as having no place, so nothing may be put there.
        var grid = new TQGridManager { gridSize = Cells, worldSize = WorldSize, roadLines = [3, 8, 13, 18, 23], additionalRoadTiles = [Vector2.Zero] };
        var ground = new TownGround(Cells, (x, y) => grid.roadLines.Contains(x) || grid.roadLines.Contains(y));
        Atlas.Prepare([.. ground.Pictures, HallOfFame, Harbour, Boat], PictureScale).Wait();
        return new Node("Town")
        {
            Children =
            {
                new Node("Grid") { Components = { grid } },
                MakeCamera(grid),
                new Node("Ground") { Position = middle, Components = { ground } },
                new Node("Outskirts") { Children = { Beside(HallOfFame, 2.4f, 14.6f, new TQStaticBuilding()), Beside(Harbour, 13.7f, 4.5f), Beside(Boat, 18.2f, 1.4f, new Afloat(WorldSize / Cells)) } },
                Waters.Make(), Around(new CloudShadows()), Around(new Ducks()), Around(new Gulls()),
                new Node("Buildings"),
                TQHoverBar.Make(),
                new Node("Units"),
            },
        };
    }

    /// <summary>The camera over a grid.</summary>
    public static Node MakeCamera(TQGridManager grid)
    {
        var camera = grid.cityCamera = new Camera { Size = TQTownCamera.MAX_SIZE, ArtScale = artScale };
        return new Node("CameraRig")
        {
            // Far enough back to have everything that stands in front of it.
            Position = middle - Vector3.Transform(Vector3.UnitZ, Turn.FromAngles(cameraAngles)) * 60,
            Angles = cameraAngles,
            Children = { new Node("TownCamera") { Components = { camera, new TQTownCamera() } } },
        };
    }

    /// <summary>What goes its ways all over the land counts from the town's middle.</summary>
    static Node Around(Component life) => new(life.GetType().Name) { Position = middle, Components = { life } };

    /// <summary>Something beside the cells: so many of them to the lower right and to the lower left of the town's middle.</summary>
    static Node Beside(string picture, float right, float left, params Component[] components)
    {
        var node = new Node(picture) { Position = new Vector3(Cells / 2f - left, 0, Cells / 2f - right) * (WorldSize / Cells), Components = { new LivingSprite(picture) { Lives = true } } };
        foreach (var component in components) node.Add(component);
        return node;
    }

    /// <summary>A Zindle that strolls through the town.</summary>
    public static Node MakeWalker()
    {
        var figure = new Figure();
        // It walks from corner to corner of the cells, and is seen in their middle: between the houses and not along their walls.
        var inCell = new Vector3(WorldSize / Cells / 2, 0, WorldSize / Cells / 2);
        return new Node("Walker")
        {
            Components =
            {
                new TQUnit { sprite = figure, unitSize = WalkerSize }, new TQCityUnit(),
                // The box holds the largest of them, and has the smallest in its middle.
                new Collider { Center = inCell + new Vector3(0, 0.4f, 0), Size = new(1.3f, 4.4f, 1.3f), Shape = point => IsAt(figure, point) },
            },
            Children = { new Node("Sprite") { Position = inCell, Components = { figure } } },
        };
    }

    /// <summary>Whether a finger at this point means the walker. The smallest are met beside them, too.</summary>
    static bool IsAt(Figure figure, Vector3 point)
    {
        const float Finger = 90;
        if (figure.Animator.Controller is not CreatureController zindle) return false;
        var camera = TQGridManager.instance!.cityCamera!;
        var way = (camera.ToScreen(point) - camera.ToScreen(figure.Node.WorldPosition)) / (WalkerSize * camera.PixelsPerUnit / camera.ArtScale);
        return MathF.Abs(way.X) < Math.Max(Finger, zindle.Width * 0.4f) && way.Y > -Finger / 3 && way.Y < Math.Max(Finger * 2, zindle.Height);
    }
}
