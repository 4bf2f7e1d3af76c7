/*
 * Builds a town straight from nodes, without managers or game data: a camera, the ground with its
 * roads, 64 buildings or obstacles, and 40 Zindles. Positions go through At, which turns cells
 * into world units. One seeded Random drives the layout, so the scene is the same on each run and
 * measurements can be compared.
 */
using System.Numerics;
using Brindlecove;
using Engine;

namespace Brindlecove.App;

/// <summary>A grown town as a scene of nodes: the measure of what a frame may cost.</summary>
public static class TownAtLargePage
{
    const int Cells = 26;
    const float CellSize = 25.23f / Cells;
    static readonly int[] roads = [3, 8, 13, 18, 23];

    static readonly string[] buildings =
    [
        "townhall10", "residence1", "residence2", "residence3", "cashprinter2", "oildrill3", "vault3", "oilsilo2", "hospital3", "laboratory3", "evochamber2",
        "thinktank3", "gadgetworks2", "jobboard2", "squadhouse2", "teamcenter3", "boardbuilder2", "gemmine",
    ];
    static readonly string[] obstacles = ["tree", "pine", "bush", "rock", "stump", "pumpkin", "gnome", "puddle"];
    static readonly string[] zindles =
        ["pipper", "pepperoar", "scorchador", "plip", "ploopster", "kerploosh", "sprig", "shrubbo", "timbrute", "snik", "snoopire", "vampompous", "glimchick", "strutbeam", "sunstrut", "gravelbun"];

    [Page("TownAtLarge")]
    public static Node Make()
    {
        var town = new Node("Town");
        // Looks at the middle of the ground. Turned by 45 degrees, a cell shows its diagonal
        // across the screen, and ArtScale makes that diagonal 128 units of art.
        town.Children.Add(new Node("Camera")
        {
            Position = At(12.5f, 12.5f), Angles = new Vector3(30, 45, 0),
            Components = { new Camera { Size = 6.5f, ArtScale = 128 / (CellSize * MathF.Sqrt(2)) } },
        });
        town.Children.Add(new Node("Ground") { Position = At(12.5f, 12.5f), Components = { new TownGround(Cells, (x, y) => roads.Contains(x) || roads.Contains(y)) } });
        // An added, dropped or moved call to dice changes whatever is drawn after it, and so the
        // scene that is measured.
        var dice = new Random(7);
        var next = 0;
        foreach (var x in (int[])[4, 6, 9, 11, 14, 16, 19, 21])
            foreach (var y in (int[])[4, 6, 9, 11, 14, 16, 19, 21])
            {
                // Two times out of three a building, taken in turn so that the kinds are spread
                // evenly, otherwise a random obstacle.
                var name = dice.Next(3) > 0 ? buildings[next++ % buildings.Length] : obstacles[dice.Next(obstacles.Length)];
                // The half cell puts it in the middle of two by two cells: 4 covers cells 4 and 5,
                // 6 covers 6 and 7, which fills the gap between the roads 3 and 8.
                town.Children.Add(new Node(name) { Position = At(x + 0.5f, y + 0.5f), Components = { new WorldSprite(name) } });
            }
        for (var i = 0; i < 40; i++)
        {
            var figure = new Figure();
            figure.Animator.Controller = AnimatorController.Named(zindles[i % zindles.Length]);
            figure.Animator["Running"] = i % 3 == 0;
            // A negative width mirrors the odd ones, so that the crowd faces both ways.
            town.Children.Add(new Node("Zindle") { Position = At(dice.Next(2, 24), dice.Next(2, 24)), Scale = new Vector3(i % 2 == 0 ? 0.56f : -0.56f, 0.56f, 0.56f), Components = { figure } });
        }
        return town;
    }

    /// <summary>
    /// Gives the middle of a cell; At(12.5, 12.5) is 13 cells, or 12.615, which is half of 25.23
    /// and so the middle of the town.
    /// </summary>
    static Vector3 At(float x, float y) => new((x + 0.5f) * CellSize, 0, (y + 0.5f) * CellSize);
}
