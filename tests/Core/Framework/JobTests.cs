/*
 * Checks Job, which steps through an iterator of Wait values as frames go by. Steps writes to the
 * shared log before each wait, and Watch adds the outcome, so the log shows the order of all that
 * happened. Robot moves the frames on; the jobs need no explicit start.
 */
using Brindlecove.App;
using Engine;

namespace Brindlecove.Tests.Core.Framework;

public class JobTests : GameTest
{
    readonly List<string> log = [];

    IEnumerator<Wait> Steps(string name, int count = 2)
    {
        for (var i = 1; i <= count; i++)
        {
            log.Add($"{name}{i}");
            yield return Wait.Frame;
        }
    }

    Job Watch(Job job)
    {
        // Must be set before the job can end, so the tests wrap the new job at once, ahead of any
        // frame.
        job.OnJobComplete = killed => log.Add(killed ? "killed" : "done");
        return job;
    }

    /// <summary>
    /// Children wait until the job's own steps are over and then run from the last added to the
    /// first, b before a. The removed child leaves no entry, and "done" comes only after the last
    /// child.
    /// </summary>
    [Fact]
    public void Children_follow_the_last_one_first()
    {
        var job = Watch(new Job(Steps("own")));
        job.CreateAndAddChildJob(Steps("a", 1));
        var gone = job.CreateAndAddChildJob(Steps("gone"));
        job.CreateAndAddChildJob(Steps("b", 1));
        job.RemoveChildJob(gone);
        Assert.True(job.IsRunning);
        Robot.Frames(12);
        Assert.Equal(["own1", "own2", "b1", "a1", "done"], log);
        Assert.Equal("[Job: IsRunning=False, IsPaused=False]", $"{job}");
    }

    [Fact]
    public void A_job_stands_still_while_it_is_paused()
    {
        var job = Watch(new Job(Steps("own")));
        Robot.Frames(1);
        job.Pause();
        Robot.Frames(5);
        Assert.Equal(["own1"], log);
        job.UnPause();
        Robot.Frames(3);
        Assert.Equal(["own1", "own2", "done"], log);
    }

    [Fact]
    public void A_killed_job_takes_no_step()
    {
        Watch(new Job(Steps("own"))).Kill();
        Watch(new Job(Steps("late", 100))).Kill(delay: 0.5f);
        Robot.Run(0.3f);
        Assert.Equal("killed", log[0]);
        Robot.Run(1);
        Assert.Equal("killed", log[^1]);
        // Half a second gives about 30 steps at some 60 frames a second. The count also holds the
        // two "killed" entries, and the 100 steps would outlast the whole run, so the end must
        // come from the delayed kill.
        Assert.InRange(log.Count, 30, 33);
    }

    [Fact]
    public void Whoever_waits_hears_of_a_job_that_fails()
    {
        Watch(new Job(Fail()));
        Robot.Frames(3);
        Expect("A job failed");
        // The exception does not come out of Robot.Frames; the owner hears of it as killed = true,
        // just as after Kill.
        Assert.Equal(["killed"], log);

        static IEnumerator<Wait> Fail()
        {
            yield return Wait.Frame;
            throw new InvalidOperationException();
        }
    }

    [Fact]
    public void Killing_all_jobs_tells_nobody()
    {
        Watch(new Job(Steps("own", 100)));
        Robot.Frames(2);
        // Unlike Kill on a single job, this stops the steps without calling OnJobComplete.
        JobManager.Instance.KillAllJobs();
        Robot.Frames(5);
        Assert.Equal(["own1", "own2"], log);
    }
}
