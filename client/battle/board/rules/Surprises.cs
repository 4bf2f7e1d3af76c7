/*
 * Turns a gem into a cake, a bomb or poison, tried in that order; the first that fits wins,
 * otherwise the gem stays as it is.
 */
namespace Brindlecove;

/// <summary>What an enemy mixes among the gems that fall in.</summary>
public sealed class Surprises
{
    public int MostCakes;

    /// <summary>From 0 to 1.</summary>
    public float CakeChance;

    public bool HasBombs;
    public int FewestBombs, MostBombs, BombColor, BombTicks, BombDamage;
    public float BombChance;

    /// <summary>The colour whose gems are poison; below 0 for none.</summary>
    public int PoisonColor = -1;

    public void Apply(Gem gem, Puzzle puzzle, Random dice)
    {
        if (MostCakes > 0 && Count(puzzle, GemType.CAKE) < MostCakes && dice.NextSingle() < CakeChance)
            (gem.Type, gem.Color) = (GemType.CAKE, Gem.NoColor);
        else if (IsBomb(gem, puzzle, dice))
            (gem.Type, gem.Ticks, gem.Damage) = (GemType.BOMB, BombTicks, BombDamage);
        else if (gem.Color == PoisonColor)
            gem.Type = GemType.POISON;
    }

    bool IsBomb(Gem gem, Puzzle puzzle, Random dice)
    {
        if (!HasBombs || gem.Color != BombColor) return false;
        var there = Count(puzzle, GemType.BOMB);
        // With FewestBombs 2 and MostBombs 5, a gem of BombColor becomes a bomb for certain at 0
        // or 1 bombs, by chance at 2 to 4, and not from 5 on.
        return there < MostBombs && (there < FewestBombs || dice.NextSingle() < BombChance);
    }

    /// <summary>
    /// Waiting gems are left out, so they use up neither limit.
    /// </summary>
    static int Count(Puzzle puzzle, GemType type)
    {
        var count = 0;
        foreach (var gem in puzzle.Gems)
            if (!gem.IsWaiting && gem.Type == type) count++;
        return count;
    }
}
