using System.Diagnostics;

namespace Brindlecove.Bench;

/// <summary>Measures and prints, one line to a figure.</summary>
static class Figures
{
    /// <summary>How long an action takes and what it allocates, once it is warm; what has to be done after each time does not count.</summary>
    public static void Time(string what, Action action, int times = 300, Action? after = null)
    {
        for (var i = 0; i < times / 5; i++)
        {
            action();
            after?.Invoke();
        }
        var taken = new double[times];
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < times; i++)
        {
            var start = Stopwatch.GetTimestamp();
            action();
            taken[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            after?.Invoke();
        }
        var bytes = (GC.GetAllocatedBytesForCurrentThread() - before) / times;
        Print(what, taken, $"{bytes,8} bytes");
    }

    public static void Print(string what, double[] milliseconds, string more = "")
    {
        Array.Sort(milliseconds);
        Console.WriteLine($"{what,-32} {milliseconds[milliseconds.Length / 2],9:0.000} ms, worst {milliseconds[^1],9:0.000} ms  {more}");
    }
}
