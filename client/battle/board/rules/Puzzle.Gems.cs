/*
 * Moves a fixed set of gem objects between the cells and the waiting list, so that a broken gem
 * later comes back as a new one. Destroy either frees a held gem or counts it, reports it, hurts
 * the clouds beside it and passes it to TakeOff, which empties the cell. Enter, which gravity is
 * given as a delegate, takes a gem from the end of that list and resets it for its column.
 */
namespace Brindlecove;

// How gems come, change and go.
public sealed partial class Puzzle
{
    readonly Stack<int>[] rigged;

    /// <summary>A gem breaks; what holds it breaks first, and what is on its way to it finds it there.</summary>
    void Destroy(Gem gem, bool detonates = true)
    {
        if (gem.IsWaiting || gem.IsTargeted || gem.IsHole || gem.Type == GemType.CAKE) return;
        if (gem.IsLocked)
        {
            // Only the hold is used up: the gem stays in its cell, uncounted, and it takes another
            // hit to break it.
            Free(gem);
            return;
        }
        if (gem.HasColor) broken[gem.Color]++;
        watcher.Broken(gem);
        HurtClouds(gem);
        TakeOff(gem, detonates);
    }

    void TakeOff(Gem gem, bool detonates)
    {
        if (gem.IsWaiting) return;
        // The cell is emptied and the gem marked before it detonates, so a chain of blasts that
        // comes back to it stops at the check above.
        Cells[gem.X, gem.Y] = null;
        gem.IsWaiting = true;
        waiting.Add(gem);
        if (detonates) Detonate(gem);
    }

    void Free(Gem gem)
    {
        var (held, inner) = (gem.Type, gem.Inner);
        (gem.IsLocked, gem.Inner, gem.Type) = (false, null, inner?.gemType ?? GemType.NORMAL);
        if (inner is not null) gem.IsHorizontal = inner.isHorizontal;
        if (gem.Type == GemType.MOLOTOV) gem.Color = Gem.NoColor;
        if (held == GemType.VINE)
        {
            vines.Remove(gem);
            vinesRest = true;
        }
        watcher.Freed(gem, held);
    }

    void Make(Gem gem, GemType type, bool isHorizontal)
    {
        // Freeing comes first, since Free sets the type back to that of the held gem and would
        // undo the new one.
        if (gem.IsLocked) Free(gem);
        (gem.Type, gem.IsHorizontal, gem.IsTargeted) = (type, isHorizontal, false);
        if (type == GemType.MOLOTOV) gem.Color = Gem.NoColor;
        watcher.Made(gem);
    }

    void HurtClouds(Gem gem)
    {
        if (gem.Type == GemType.CLOUD) return;
        foreach (var (x, y) in MoveFinder.Sides)
        {
            if (Cells.At(gem.X + x, gem.Y + y) is not { Type: GemType.CLOUD } cloud) continue;
            // A cloud of 2 only changes with the first gem that breaks beside it (2 to 1) and goes
            // with the second (1 to 0).
            if (--cloud.Clouds > 0)
            {
                watcher.Changed(cloud);
                continue;
            }
            watcher.Broken(cloud);
            TakeOff(cloud, detonates: false);
        }
    }

    /// <summary>One of the waiting gems, as a new one for this column.</summary>
    Gem? Enter(int column)
    {
        if (waiting.Count == 0) return null;
        var gem = waiting[^1];
        waiting.RemoveAt(waiting.Count - 1);
        gem.Reset(PickColor(column));
        gem.IsWaiting = false;
        Surprises.Apply(gem, this, dice);
        return gem;
    }

    int PickColor(int column) => rigged[column].TryPop(out var color) ? color : dice.Next(Gem.Colors);

    /// <summary>A colour that makes no row with what is two cells away.</summary>
    public int PickRevertColor(int x, int y)
    {
        Span<int> free = stackalloc int[Gem.Colors];
        var count = 0;
        for (var color = 0; color < Gem.Colors; color++)
        {
            var isNear = false;
            foreach (var (stepX, stepY) in MoveFinder.Sides) isNear |= Cells.At(x + 2 * stepX, y + 2 * stepY)?.Color == color;
            // Four cells are looked at, so at most four colours are ruled out; Gem.Colors has to
            // be greater than that for one to be left.
            if (!isNear) free[count++] = color;
        }
        return free[dice.Next(count)];
    }

    bool DropOut()
    {
        var any = false;
        for (var x = 0; x < Cells.Width; x++)
        {
            if (Cells[x, 0] is not { DropsOut: true } orb) continue;
            watcher.DroppedOut(orb);
            Destroy(orb, detonates: false);
            any = true;
        }
        return any;
    }
}
