/*
 * Opens the mini job screen over the sample town, with the jobs in a different state on each page.
 * Idle and Done change a second startup message and hand it to the manager's Init before the
 * screen opens.
 */
using Engine;

namespace Brindlecove.App;

static class MiniJobPages
{
    [Page("MiniJobs")]
    public static Node Board()
    {
        var town = SamplePlayer.Make();
        TQGoonScreen.Open(GoonScreenMode.MINIJOB);
        return town;
    }

    /// <summary>Nobody is away.</summary>
    [Page("MiniJobsIdle")]
    public static Node Idle()
    {
        var town = SamplePlayer.Make();
        var startup = SamplePlayer.Startup(null);
        foreach (var job in startup.UserMiniJobProtos)
        {
            job.TimeStarted = 0;
            job.UserMonsterUuids.Clear();
        }
        TQMiniJobManager.instance!.Init(startup);
        TQGoonScreen.Open(GoonScreenMode.MINIJOB);
        return town;
    }

    /// <summary>A team has come back.</summary>
    [Page("MiniJobsDone")]
    public static Node Done()
    {
        var town = SamplePlayer.Make();
        var startup = SamplePlayer.Startup(null);
        // Job 1 is the one that the sample has sent off with Thumpquartz. Startup(null) gives the
        // whole sample, without which no jobs are added.
        startup.UserMiniJobProtos[1].TimeCompleted = 1;
        TQMiniJobManager.instance!.Init(startup);
        TQGoonScreen.Open(GoonScreenMode.MINIJOB);
        return town;
    }
}
