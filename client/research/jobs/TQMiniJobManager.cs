using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>
/// The odd jobs on the board, and the one that a team of Zindles is away for. New ones come every few hours; whoever is on a job is busy until
/// it has been collected.
/// </summary>
public sealed partial class TQMiniJobManager : Component, IUpdate
{
    public static TQMiniJobManager? instance;

    /// <summary>The Job Board.</summary>
    public TQBuilding? jobCenter;

    /// <summary>The jobs in the order they came. A record is replaced when it changes, since screens hold on to theirs.</summary>
    public readonly List<UserMiniJobProto> userMiniJobs = [];

    /// <summary>The team of the present job, and what each of them loses.</summary>
    public readonly List<PZMonster> teamToDamage = [];
    public readonly List<int> damageDelt = [];

    /// <summary>What a team is away for, or has come back from and not told yet.</summary>
    public UserMiniJobProto? currActiveJob { get; private set; }

    /// <summary>None once the job is done.</summary>
    public TQTimer? jobTimer { get; private set; }

    /// <summary>The level at which the board works.</summary>
    public MiniJobCenterProto? currJobCenter => TQWhiteboard.records.Working<MiniJobCenterProto>();

    public long timeLeft => jobTimer?.timeLeft ?? 0;

    public long timeUntilRefresh => currJobCenter is { } board ? MiniJobs.NextAt(board, TQWhiteboard.localUser!.LastMiniJobSpawnedTime) - TQUtil.timeNowMillis : int.MaxValue;

    public bool isCompleted => currActiveJob is { TimeCompleted: > 0 };

    public long TimeLeft() => timeLeft;

    public void Init(StartupResponseProto response)
    {
        userMiniJobs.Clear();
        userMiniJobs.AddRange(response.UserMiniJobProtos);
        (currActiveJob, jobTimer, isBusy, askAgainAt) = (userMiniJobs.Find(static job => job.TimeStarted > 0), null, false, 0);
        if (currActiveJob is { TimeCompleted: 0 } running) StartTimer(running);
    }

    public bool IsMonsterBusy(string uuid)
    {
        foreach (var job in userMiniJobs)
            if (job.UserMonsterUuids.Contains(uuid)) return true;
        return false;
    }

    /// <summary>Works out who comes back with which scratches.</summary>
    public void SetTeamAndDamage()
    {
        teamToDamage.Clear();
        damageDelt.Clear();
        if (currActiveJob is not { } job) return;
        foreach (var uuid in job.UserMonsterUuids)
        {
            if (TQMonsterManager.instance?.GetMonsterByMonsterUUID(uuid) is not { } zindle) continue;
            teamToDamage.Add(zindle);
            damageDelt.Add(Math.Min(zindle.currHP, MiniJobs.Damage(job)));
        }
    }

    protected override void OnCreate() => instance = this;

    void IUpdate.Update()
    {
        if (isBusy || TQUtil.timeNowMillis < askAgainAt || currJobCenter is null || UWSNetworkManager.Instance is null) return;
        if (currActiveJob is { TimeCompleted: 0 } && jobTimer is { done: true }) Run(CompleteCurrentJob(0, null));
        else if (timeUntilRefresh <= 0) Run(Spawn());
    }

    void StartTimer(UserMiniJobProto job)
    {
        jobTimer = new TQTimer(GameActionType.MiniJob, job.UserMiniJobUuid, (int)job.MiniJob.Quality, job.TimeStarted, MiniJobs.Milliseconds(job)) { OnBecameFree = TellFree };
        jobTimer.AddUsedItems();
    }

    void TellFree()
    {
        var minutes = TQWhiteboard.constants!.MaxMinutesForFreeSpeedUp;
        if (jobTimer is { timeLeftWithoutCallback: >= 0 } timer && timer.length > TQUtil.MinToMilliseconds(minutes))
            TQActionManager.Popup.DisplayPurpleError?.Invoke($"Your current Mini Job is below {minutes} minutes. Free speedup available!");
    }

    void Replace(UserMiniJobProto job)
    {
        var index = userMiniJobs.FindIndex(other => other.UserMiniJobUuid == job.UserMiniJobUuid);
        if (index >= 0) userMiniJobs[index] = job;
    }
}
