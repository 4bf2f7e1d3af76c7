namespace Brindlecove.Tests;

static class Garbage
{
    const int Tries = 5;

    /// <summary>How many bytes something leaves to be collected. A collection that another thread starts meanwhile counts what is not ours, so the best of a few tries holds.</summary>
    public static long Of(Action act)
    {
        var least = long.MaxValue;
        for (var i = 0; i < Tries && least > 0; i++)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            act();
            least = Math.Min(least, GC.GetAllocatedBytesForCurrentThread() - before);
        }
        return least;
    }
}
