namespace Brindlecove.Server;

/// <summary>
/// Events and squad wars follow one another like days and weeks: which one runs follows from the clock, so nobody has to start it, however long the
/// server was off.
/// </summary>
/// <param name="Id">Its own for all time.</param>
/// <param name="Place">Which of those that take turns it is.</param>
readonly record struct Period(int Id, int Place, long Start, long End)
{
    /// <summary>A Monday, by universal time.</summary>
    static readonly long first = new DateTimeOffset(1970, 1, 5, 0, 0, 0, TimeSpan.Zero).ToUnixTimeMilliseconds();

    public static Period At(long now, IEnumerable<TimeSpan> lengths)
    {
        var all = lengths.Select(length => (long)length.TotalMilliseconds).ToList();
        var (turns, left) = Math.DivRem(Math.Max(0, now - first), all.Sum());
        var (place, start) = (0, now - left);
        for (; left >= all[place]; place++)
        {
            left -= all[place];
            start += all[place];
        }
        return new((int)turns * all.Count + place + 1, place, start, start + all[place]);
    }
}
