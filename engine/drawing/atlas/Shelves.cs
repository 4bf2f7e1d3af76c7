/*
 * Divides a square into shelves that lie one below another and together cover it, each with a
 * sorted list of free gaps. It starts as one empty shelf. Take fills a gap in a shelf of fitting
 * height, cutting an empty one to measure first, and Return merges gaps and empty shelves again.
 * Return needs the place and width exactly as they were for Take, as nothing records what was
 * taken.
 */
using SkiaSharp;

namespace Engine;

/// <summary>Shares out the room of a square page: rows of things about equally high, each filled from the left.</summary>
public sealed class Shelves
{
    const int Step = 8;

    sealed class Shelf(int y, int height, int width)
    {
        public readonly int Y = y;
        public int Height = height;
        public readonly List<(int Start, int End)> Gaps = [(0, width)];

        /// <summary>
        /// True only for one gap over the whole width, which is why Return has to join gaps that
        /// touch.
        /// </summary>
        public bool IsEmpty(int width) => Gaps is [(0, var end)] && end == width;
    }

    readonly int size;
    readonly List<Shelf> shelves;

    public Shelves(int size)
    {
        this.size = size;
        shelves = [new Shelf(0, size, size)];
    }

    public bool IsEmpty => shelves is [var only] && only.IsEmpty(size);

    /// <summary>Finds room; none when the page is too full.</summary>
    public SKPointI? Take(int width, int height)
    {
        // Rounding lets things of nearly equal height share a shelf: 21 becomes 24, which then
        // accepts shelves in use up to 32 high.
        height = Math.Min(size, (height + Step - 1) / Step * Step);
        var (best, gap) = (-1, -1);
        for (var i = 0; i < shelves.Count; i++)
        {
            var shelf = shelves[i];
            // A shelf in use may be a third too high; an empty one is cut to measure.
            if (shelf.Height < height || !shelf.IsEmpty(size) && shelf.Height * 3 > height * 4) continue;
            // The lowest shelf that fits wins, and the upper one among equals.
            if (best >= 0 && shelf.Height >= shelves[best].Height) continue;
            var fit = shelf.Gaps.FindIndex(free => free.End - free.Start >= width);
            if (fit >= 0) (best, gap) = (i, fit);
        }
        if (best < 0) return null;
        var chosen = shelves[best];
        if (chosen.IsEmpty(size) && chosen.Height > height)
        {
            // The rest goes in right below, which keeps the list in order of Y, as JoinEmpty
            // needs.
            shelves.Insert(best + 1, new Shelf(chosen.Y + height, chosen.Height - height, size));
            chosen.Height = height;
        }
        var (start, end) = chosen.Gaps[gap];
        if (start + width == end) chosen.Gaps.RemoveAt(gap);
        else chosen.Gaps[gap] = (start + width, end);
        return new SKPointI(start, chosen.Y);
    }

    /// <summary>Gives back what was taken.</summary>
    public void Return(SKPointI place, int width)
    {
        var index = shelves.FindIndex(shelf => shelf.Y == place.Y);
        var gaps = shelves[index].Gaps;
        var at = gaps.FindIndex(gap => gap.Start > place.X);
        if (at < 0) at = gaps.Count;
        gaps.Insert(at, (place.X, place.X + width));
        // The later neighbour is joined before the earlier one, here and with the shelves below,
        // since joining with the earlier one removes the entry at the index in use.
        if (at + 1 < gaps.Count && gaps[at].End == gaps[at + 1].Start) Join(gaps, at);
        if (at > 0 && gaps[at - 1].End == gaps[at].Start) Join(gaps, at - 1);
        if (index + 1 < shelves.Count) JoinEmpty(index);
        if (index > 0) JoinEmpty(index - 1);
    }

    static void Join(List<(int Start, int End)> gaps, int at)
    {
        gaps[at] = (gaps[at].Start, gaps[at + 1].End);
        gaps.RemoveAt(at + 1);
    }

    void JoinEmpty(int upper)
    {
        if (!shelves[upper].IsEmpty(size) || !shelves[upper + 1].IsEmpty(size)) return;
        shelves[upper].Height += shelves[upper + 1].Height;
        shelves.RemoveAt(upper + 1);
    }
}
