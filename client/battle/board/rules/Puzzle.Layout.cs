/*
 * Builds the first board by trial: Lay fills the cells, tests the result and starts again until
 * there is a move and no match. In each attempt Rig loads the given colours, then LayGem puts
 * every gem in its cell, draws a colour and applies the properties for that cell. The gems are
 * laid in order of their Id, left to right and from the bottom up, and both the colour stacks and
 * the test for rows in PickColor rely on that.
 */
using Com.Sorvik.Proto;

namespace Brindlecove;

// The board as a battle begins.
public sealed partial class Puzzle
{
    /// <summary>After so many boards without a move it is played as it is.</summary>
    const int MostLayouts = 200;

    /// <summary>Fills the board with gems, so that there is a move and no match.</summary>
    /// <param name="properties">What the layout puts into its cells.</param>
    /// <param name="colors">A digit for each colour, 0 for those that are not drawn.</param>
    /// <param name="rows">Rows of digits from 1, the bottom row last; those beyond the board fall in later.</param>
    public void Lay(IReadOnlyList<BoardPropertyProto> properties, string colors = "", string[]? rows = null)
    {
        foreach (var property in properties)
            if (property.Name == PZTileProperty.SPAWN_TILE) gravity.SetSpawnRow(property.PosX, property.PosY);
        for (var i = 0; i < MostLayouts; i++)
        {
            // Laying pops colours off the stacks and adds to the vines, so each attempt has to
            // fill the one and clear the other again.
            Rig(rows ?? []);
            vines.Clear();
            waiting.Clear();
            foreach (var gem in Gems) LayGem(gem, properties, colors);
            if (!Matches.Exist(Cells) && MoveFinder.Find(Cells, Hint)) break;
        }
        // Cells meant to be empty hold their gem until the layout is chosen; only now does it go
        // to the waiting list, from which it can fall in later.
        foreach (var gem in Gems)
            if (gem.Type == GemType.EMPTY) TakeOff(gem, detonates: false);
    }

    void LayGem(Gem gem, IReadOnlyList<BoardPropertyProto> properties, string colors)
    {
        // On a board 7 wide, Id 16 stands at x = 2, y = 2.
        var (x, y) = (gem.Id % Cells.Width, gem.Id / Cells.Width);
        gem.Reset(PickColor(x, y, colors));
        gem.IsWaiting = false;
        Cells.Place(gem, x, y);
        BoardPropertyProto? powerUp = null, color = null;
        foreach (var property in properties)
        {
            if (property.PosX != x || property.PosY != y) continue;
            // Of several power-ups or colours for one cell the first counts, while the other
            // properties are applied in turn and a later one can overwrite an earlier one.
            if (property.Name == PZTileProperty.ORB_POWERUP) powerUp ??= property;
            else if (property.Name == PZTileProperty.ORB_COLOR) color ??= property;
            else Apply(gem, property);
        }
        // Set after the loop, so that it holds wherever it stands in the list. Values count from
        // 1: a 3 gives colour 2.
        if (color is { Value: >= 1 and <= Gem.Colors } && !gem.IsHole && gem.Clouds == 0) gem.Color = color.Value - 1;
        var inner = new PZInnerGem { colorIndex = gem.Color + 1 };
        if (powerUp is not null) (inner.gemType, inner.isHorizontal) = (PZTileProperty.GetGemTypeByPowerUp(powerUp.Value), powerUp.Value == PZTileProperty.HorizontalRocket);
        // A vine gets an inner gem with or without a power-up, but a locked gem only with one;
        // without it, Free makes it a plain gem.
        if (gem.Type == GemType.VINE || gem.Type == GemType.LOCKED && powerUp is not null) gem.Inner = inner;
        else if (gem.Type == GemType.NORMAL && powerUp is not null)
        {
            (gem.Type, gem.IsHorizontal) = (inner.gemType, inner.isHorizontal);
            if (gem.Type == GemType.MOLOTOV) gem.Color = Gem.NoColor;
        }
    }

    void Apply(Gem gem, BoardPropertyProto property)
    {
        switch (property.Name)
        {
            case PZTileProperty.SPAWN_TILE: gem.SpawnsOrbs = true; break;
            case PZTileProperty.NOT_SPAWN_TILE: gem.SpawnsOrbs = false; break;
            case PZTileProperty.INITIAL_SKILL: gem.StartsWithSkill = true; break;
            case PZTileProperty.BOTTOM_FALL: gem.HasNoBottom = true; break;
            case PZTileProperty.NOT_BOTTOM_FALL: gem.HasNoBottom = false; break;
            case PZTileProperty.HOLE: (gem.Type, gem.Color, gem.IsHole) = (GemType.NONE, Gem.HoleColor, true); break;
            case PZTileProperty.PASSABLE_HOLE: (gem.Type, gem.Color, gem.IsHole, gem.IsPassable) = (GemType.NONE, Gem.PassableColor, true, true); break;
            case PZTileProperty.ORB_LOCKED: (gem.Type, gem.IsLocked) = (GemType.LOCKED, true); break;
            case PZTileProperty.ORB_EMPTY: gem.Type = GemType.EMPTY; break;
            case PZTileProperty.ORB_VINES:
                (gem.Type, gem.IsLocked) = (GemType.VINE, true);
                vines.Add(gem);
                break;
            case PZTileProperty.ORB_SPECIAL:
                (gem.Type, gem.Color) = (PZTileProperty.GetGemType(property.Value), property.BoardPropertyId);
                // At least 1, because HurtClouds counts down before it compares: a quantity of 0
                // or 1 goes with the first hit, 3 with the third.
                if (gem.Type == GemType.CLOUD) gem.Clouds = Math.Max(property.Quantity, 1);
                else (gem.Color, gem.IsHole) = (Gem.HoleColor, true);
                break;
        }
    }

    void Rig(string[] rows)
    {
        // The last row is pushed last and so comes off first, for the bottom cells. With rows "12"
        // and "34", column 0 gives colour 2 and then colour 0. Other characters push nothing, so
        // what is above them in that column moves down a cell.
        foreach (var stack in rigged) stack.Clear();
        foreach (var row in rows)
            for (var x = 0; x < Math.Min(row.Length, Cells.Width); x++)
                if (row[x] is >= '1' and <= '6') rigged[x].Push(row[x] - '1');
    }

    /// <summary>A colour that makes no row with the gems below and to the left.</summary>
    int PickColor(int x, int y, string colors)
    {
        if (rigged[x].TryPop(out var given)) return given;
        Span<int> free = stackalloc int[Gem.Colors];
        var count = 0;
        foreach (var mayRepeat in (ReadOnlySpan<bool>)[false, true])
        {
            for (var color = 0; color < Gem.Colors; color++)
            {
                if (color < colors.Length && colors[color] == '0') continue;
                // Comparing with the cell two away is enough to prevent three in a line, whatever
                // lies between. The second pass drops this rule when it leaves no colour, but
                // still keeps out those marked 0.
                if (mayRepeat || Cells.At(x, y - 2)?.Color != color && Cells.At(x - 2, y)?.Color != color) free[count++] = color;
            }
            if (count > 0) return free[dice.Next(count)];
        }
        return dice.Next(Gem.Colors);
    }
}
