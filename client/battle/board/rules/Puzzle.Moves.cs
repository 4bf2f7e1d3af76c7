namespace Brindlecove;

// There is always a move, if there can be one.
public sealed partial class Puzzle
{
    const int MostShuffles = 300;

    /// <summary>The tutorial has chosen what is shown as a hint.</summary>
    public bool KeepsHint { get; set; }

    /// <summary>Looks for a move, and shuffles when there is none. To ask whenever somebody else has changed gems.</summary>
    public void EnsureMove()
    {
        if (!IsResting || KeepsHint || MoveFinder.Find(Cells, Hint)) return;
        if (!Shuffle()) watcher.Stuck();
    }

    /// <summary>Gives all gems that can move new places, so that there is a move and no match.</summary>
    /// <param name="isWanted">The player has asked for it, though there may still be a move.</param>
    /// <returns>False when there are no such places; everything stays as it is then.</returns>
    public bool Shuffle(bool isWanted = false)
    {
        if (!IsResting || !CanShuffleHelp()) return false;
        var places = new List<(int X, int Y)>();
        var gems = new List<Gem>();
        foreach (var gem in Cells.All)
        {
            if (gem is not { CanSwap: true } || gem.Type == GemType.CAKE) continue;
            places.Add((gem.X, gem.Y));
            gems.Add(gem);
        }
        var before = places.ToArray();
        for (var i = 0; i < MostShuffles; i++)
        {
            Scatter(gems, places);
            if (Matches.Exist(Cells) || !MoveFinder.Find(Cells, Hint)) continue;
            KeepsHint = false;
            var delay = isWanted ? 0 : PZGemAnimationUtil.ShuffleDelay;
            watcher.Shuffling(isWanted, delay);
            Wait(PuzzleStage.Shuffling, delay + PZGemAnimationUtil.ShuffleTime);
            return true;
        }
        for (var i = 0; i < gems.Count; i++) Cells.Place(gems[i], before[i].X, before[i].Y);
        Hint.Clear();
        return false;
    }

    // Where a gem would make a row, another place is tried.
    void Scatter(List<Gem> gems, List<(int X, int Y)> places)
    {
        foreach (var (x, y) in places) Cells[x, y] = null;
        var left = places.Count;
        foreach (var gem in gems)
        {
            var pick = 0;
            for (var tries = 0; tries < 8; tries++)
            {
                pick = dice.Next(left);
                var (x, y) = places[pick];
                Cells.Place(gem, x, y);
                if (!MakesRow(gem)) break;
                Cells[x, y] = null;
            }
            Cells.Place(gem, places[pick].X, places[pick].Y);
            left--;
            (places[pick], places[left]) = (places[left], places[pick]);
        }
    }

    /// <summary>Whether a gem stands in a row of its colour.</summary>
    public bool MakesRow(Gem gem)
    {
        return gem.HasColor && (Same(1, 0) + Same(-1, 0) >= 2 || Same(0, 1) + Same(0, -1) >= 2);

        int Same(int x, int y)
        {
            var count = 0;
            while (Cells.At(gem.X + (count + 1) * x, gem.Y + (count + 1) * y) is { HasColor: true } next && next.Color == gem.Color) count++;
            return count;
        }
    }

    /// <summary>Whether new places could make a move: three gems of a colour, or a molotov with a neighbour.</summary>
    public bool CanShuffleHelp()
    {
        Span<int> colors = stackalloc int[Gem.Colors];
        foreach (var gem in Cells.All)
        {
            if (gem is not { CanSwap: true }) continue;
            if (gem.Type == GemType.MOLOTOV && MoveFinder.IsUsable(Cells, gem)) return true;
            if (gem.HasColor && ++colors[gem.Color] >= 3) return true;
        }
        return false;
    }
}
