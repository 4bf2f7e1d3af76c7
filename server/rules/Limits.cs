namespace Brindlecove.Server;

/// <summary>What is worth something and costs nothing has a limit that nobody reaches by playing: a program could ask for it without end.</summary>
static class Limits
{
    public const long Minute = 60_000, Hour = 60 * Minute, Day = 24 * Hour;

    extension(Owner owner)
    {
        /// <summary>Counts it, and tells whether it may still happen in the minute, hour or day that is running.</summary>
        public bool MayStill(Turn turn, string what, int most, long period)
        {
            var counts = owner.Get<Often>().Counts;
            if (!counts.TryGetValue(what, out var count) || turn.Now - count.Since < 0 || turn.Now - count.Since >= period) counts[what] = count = new() { Since = turn.Now };
            if (count.Times >= most) return false;
            count.Times++;
            return true;
        }
    }
}
