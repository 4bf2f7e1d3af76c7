using Engine;

namespace Brindlecove;

/// <summary>Steps that run across frames, which can be paused, killed and followed by further jobs, and which tell when they end.</summary>
public sealed class Job
{
    readonly IEnumerator<Wait> steps;
    readonly Stack<Job> children = new();
    bool isKilled;

    /// <summary>Called once at the end, and told whether the job was killed.</summary>
    public Action<bool>? OnJobComplete;

    public Job(IEnumerator<Wait> steps, bool shouldStart = true)
    {
        this.steps = steps;
        if (shouldStart) Start();
    }

    public bool IsRunning { get; private set; }
    public bool IsPaused { get; private set; }

    public static Job Create(IEnumerator<Wait> steps) => new(steps);

    /// <summary>A job that starts when the routine it gives is run.</summary>
    public static IEnumerator<Wait> CreateAsCoroutine(IEnumerator<Wait> steps) => new Job(steps, shouldStart: false).StartAsCoroutine();

    /// <summary>Adds steps that run after this job's own. Of several, the one added last comes first.</summary>
    public Job CreateAndAddChildJob(IEnumerator<Wait> steps)
    {
        var child = new Job(steps, shouldStart: false);
        AddChildJob(child);
        return child;
    }

    public void AddChildJob(Job job) => children.Push(job);

    public void RemoveChildJob(Job job)
    {
        var kept = children.Where(child => child != job).Reverse().ToList();
        children.Clear();
        kept.ForEach(children.Push);
    }

    public void Start()
    {
        if (IsRunning) return;
        IsRunning = true;
        JobManager.Instance.Run(Drive());
    }

    public IEnumerator<Wait> StartAsCoroutine()
    {
        IsRunning = true;
        yield return JobManager.Instance.Run(Drive());
    }

    public void Pause() => IsPaused = true;

    public void UnPause() => IsPaused = false;

    /// <summary>The job takes no further step, nor do those that were to follow it.</summary>
    public void Kill()
    {
        isKilled = true;
        IsRunning = IsPaused = false;
    }

    public void Kill(float delay)
    {
        JobManager.Instance.Run(KillLater());

        IEnumerator<Wait> KillLater()
        {
            yield return Wait.RealSeconds(delay);
            Kill();
        }
    }

    public override string ToString() => $"[Job: IsRunning={IsRunning}, IsPaused={IsPaused}]";

    IEnumerator<Wait> Drive()
    {
        // Whoever made the job may still set it up in this frame.
        yield return Wait.Frame;
        while (IsRunning)
        {
            if (IsPaused) yield return Wait.Frame;
            else if (MoveOn()) yield return steps.Current;
            else if (IsRunning && children.TryPop(out var child)) yield return Wait.For(child.StartAsCoroutine());
            else IsRunning = false;
        }
        steps.Dispose();
        OnJobComplete?.Invoke(isKilled);
    }

    // Steps that fail end the job as if it had been killed; whoever waits for its end must hear of it.
    bool MoveOn()
    {
        try { return steps.MoveNext(); }
        catch (Exception error)
        {
            Log.Error("A job failed", error);
            Kill();
            return false;
        }
    }
}
