/*
 * Keeps the work bar and the bubble of the Job Board's building in step with the mini job manager.
 * InitPeir sets up the bar and then the bubble, while most messages only need CheckTag. Both read
 * the manager anew each time, so it has to be up to date before a message is sent.
 */
using Com.Sorvik.Proto;

namespace Brindlecove;

/// <summary>Over the Job Board: how many jobs wait, which one a team is away for, or that they are back.</summary>
public sealed class TQPier : TQBuildingFrame
{
    static TQMiniJobManager? Manager => TQMiniJobManager.instance;

    protected override void Listen()
    {
        Hear(ref TQActionManager.MiniJob.OnMiniJobBegin, OnBegin);
        // The work bar is looked up here, when listening starts, so the building must be set by
        // then.
        Hear(ref TQActionManager.MiniJob.OnMiniJobGemsComplete, building.workBar.FastComplete);
        Hear(ref TQActionManager.MiniJob.OnMiniJobComplete, CheckTag);
        Hear(ref TQActionManager.MiniJob.OnMiniJobRestock, CheckTag);
        Hear(ref TQActionManager.MiniJob.OnMiniJobRefreshResponse, CheckTag);
        Hear(ref TQActionManager.MiniJob.OnMiniJobRedeem, CheckTag);
        HearOfItself();
    }

    protected override void LookAnew() => InitPeir();

    protected override void OnEnable() => CheckSoon();

    public void InitPeir()
    {
        if (building.userStructProto is { IsComplete: true } && Manager is { currActiveJob: { TimeCompleted: 0 } job })
        {
            // TimeLeft is handed over as a method, so the bar can ask for the present time; it
            // gives 0 once the timer is gone.
            building.workBar.init(job.TimeStarted, Manager.TimeLeft, canBeFree: false);
            building.workBar.SetTaskIcon(null, null, null);
        }
        else building.workBar.Active = false;
        CheckTag();
    }

    public override void CheckTag()
    {
        bubbleIcon.Node.Active = false;
        if (!Precheck() || Manager is null) return;
        // The order counts: a finished job is still the manager's currActiveJob and would
        // otherwise get the bubble of a running one. Waiting jobs come last: 5 show
        // "minijobsredbubble5", 6 the exclamation mark.
        if (Manager.isCompleted) ShowBubble("completebubble1");
        else if (Manager.currActiveJob is { } job) ShowBubble($"{job.MiniJob.Quality.ToString().ToLowerInvariant()}job");
        else if (building.combinedProto is { structInfo.Level: 0 }) ShowBubble("fixbubble");
        else if (Manager.userMiniJobs.Count is > 0 and var count) ShowBubble(count > 5 ? "minijobsredbubbleexclamation" : $"minijobsredbubble{count}");
    }

    void OnBegin(UserMiniJobProto job) => InitPeir();
}
