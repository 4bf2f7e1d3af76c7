using Engine;

namespace Brindlecove;

/// <summary>Runs all jobs, across scenes.</summary>
public sealed class JobManager : Component
{
    public static JobManager Instance => Game.Root.GetOrAdd<JobManager>();

    /// <summary>Stops all jobs where they stand; nobody hears of their end.</summary>
    public void KillAllJobs() => StopRoutines();
}
