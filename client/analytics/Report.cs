using System.Runtime.CompilerServices;
using Engine;

namespace Brindlecove;

/// <summary>A report never disturbs whoever reports: one that fails is told to the log, and the game goes on.</summary>
static class Report
{
    public static void Safely(Action report, [CallerMemberName] string name = "")
    {
        try { report(); }
        catch (Exception error) { Log.Error($"The report {name} failed", error); }
    }
}
