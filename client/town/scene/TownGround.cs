using System.Numerics;
using Engine;

namespace Brindlecove;

/// <summary>
/// The land the town stands on: the country around it, grass, soft patches of meadow, and the roads. Its node stands in the town's
/// middle. Cells are counted as the town's grid counts them: x to the upper right, y to the upper left.
/// </summary>
public sealed class TownGround : Visual
{
    const float CellWidth = 128, CellHeight = 64;

    /// <summary>What lies flat on the ground is painted in this order, before all that stands; signs come after that.</summary>
    public const int Floors = -4, Shadows = -3, Selection = -2, Signs = 1;

    readonly record struct Tile(Art Art, Vector2 Place);

    readonly int cells;
    readonly List<Tile> tiles = [];
    readonly Backdrop? backdrop;

    /// <param name="surroundings">The picture of the country around the cells; none when something else lies below them.</param>
    public TownGround(int cells, Func<int, int, bool> isRoad, string? surroundings = "surroundings")
    {
        this.cells = cells;
        Order = int.MinValue;
        if (surroundings is not null)
        {
            backdrop = new Backdrop(PaintAll);
            tiles.Add(new Tile(Art.Find(surroundings), Vector2.Zero));
        }
        LayGrass();
        LayMeadows();
        LayRoads(isRoad);
    }

    /// <summary>The names of all pictures it is made of.</summary>
    public IEnumerable<string> Pictures => tiles.Select(tile => tile.Art.Name).Distinct();

    /// <summary>The middle of a cell in units of the pictures, counted from the town's middle, y down.</summary>
    public static Vector2 PlaceOf(float x, float y, int cells) =>
        new((x - y) * CellWidth / 2, (cells - 1 - x - y) * CellHeight / 2);

    protected override float Reach => 4000;

    protected override void Paint(Painter painter, Color tint)
    {
        if (backdrop is null) PaintAll(painter);
        else painter.Draw(backdrop);
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        backdrop?.Dispose();
    }

    void PaintAll(Painter painter)
    {
        foreach (var tile in tiles) painter.Draw(tile.Art, tile.Place, Color.White);
    }

    // A third of the grass is plain; which detail grows where never changes.
    void LayGrass()
    {
        var grass = Enumerable.Range(1, 8).Select(n => Art.Find($"grass{n}")!).ToArray();
        for (var x = 0; x < cells; x++)
            for (var y = 0; y < cells; y++)
            {
                var dice = Dice(x, y);
                Lay(grass[dice % 3 == 0 ? 0 : 1 + dice / 3 % 7], x, y);
            }
    }

    void LayMeadows()
    {
        for (var x = 2; x < cells; x += 5)
            for (var y = 2; y < cells; y += 5)
                if (Dice(x, y) % 3 != 0) Lay(Art.Find($"meadow{1 + Dice(y, x) % 4}")!, x + Dice(x, y) % 2, y);
    }

    // The number in a road's name tells on which sides it goes on: 1 upper right, 2 lower right, 4 lower left, 8 upper left.
    void LayRoads(Func<int, int, bool> isRoad)
    {
        for (var x = 0; x < cells; x++)
            for (var y = 0; y < cells; y++)
            {
                if (!isRoad(x, y)) continue;
                var joins = (On(x + 1, y) ? 1 : 0) + (On(x, y - 1) ? 2 : 0) + (On(x - 1, y) ? 4 : 0) + (On(x, y + 1) ? 8 : 0);
                Lay(Art.Find($"road{joins}")!, x, y);
            }

        bool On(int x, int y) => x >= 0 && y >= 0 && x < cells && y < cells && isRoad(x, y);
    }

    void Lay(Art art, float x, float y) => tiles.Add(new Tile(art, PlaceOf(x, y, cells)));

    static int Dice(int x, int y) => (int)((uint)(x * 73856093 ^ y * 19349663) >> 5 & 0xffff);
}
