using Engine;

namespace Brindlecove.App;

/// <summary>Makes moves on the board of a battle.</summary>
public static class BoardRobot
{
    /// <summary>The best move there is, or any; tells whether there was one.</summary>
    public static bool Move(bool isGood = true) => PZPuzzleManager.instance is { CanMoveGems: true } board && Move(board.Puzzle, isGood);

    /// <summary>The same on a board without a picture.</summary>
    public static bool Move(Puzzle puzzle, bool isGood)
    {
        var moves = (from gem in puzzle.Cells.All.ToArray()
                     from side in MoveFinder.Sides
                     let other = gem is null ? null : puzzle.Cells.At(gem.X + side.X, gem.Y + side.Y)
                     where gem is { CanSwap: true } && other is { CanSwap: true }
                     let worth = Worth(puzzle, gem, other)
                     where worth > 0
                     orderby isGood ? -worth : Chance.Next()
                     select (gem, other)).Take(1).ToArray();
        return moves is [var (moved, with)] && puzzle.Swap(moved, with);
    }

    static bool IsPower(Gem gem) => gem.Type is GemType.ROCKET or GemType.GRENADE;

    static int Worth(Puzzle puzzle, Gem gem, Gem other)
    {
        if (gem.Type == GemType.MOLOTOV || other.Type == GemType.MOLOTOV || IsPower(gem) && IsPower(other)) return 100;
        puzzle.Cells.Swap(gem, other);
        var matches = new Matches();
        matches.Find(puzzle.Cells);
        puzzle.Cells.Swap(gem, other);
        return Enumerable.Range(0, matches.Count).Sum(i => matches[i].gems.Count);
    }
}
