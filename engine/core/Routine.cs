namespace Engine;

/// <summary>What a routine waits for before it goes on. Yield one of these; a number of seconds will do as well.</summary>
public readonly struct Wait
{
    internal readonly double Length;
    internal readonly bool RealTime;
    internal readonly object? Target;
    internal readonly int Turn;

    Wait(double length, bool realTime, object? target, int turn = 0) => (Length, RealTime, Target, Turn) = (length, realTime, target, turn);

    /// <summary>Until the next frame.</summary>
    public static Wait Frame => default;

    /// <summary>Some seconds of game time; the time scale stretches them.</summary>
    public static Wait Seconds(float seconds) => new(seconds, false, null);

    /// <summary>Some seconds of real time.</summary>
    public static Wait RealSeconds(float seconds) => new(seconds, true, null);

    /// <summary>Until the condition holds; it is tested once a frame.</summary>
    public static Wait Until(Func<bool> condition) => new(0, false, condition);

    /// <summary>Until these steps, run as part of this routine, are done.</summary>
    public static Wait For(IEnumerator<Wait> steps) => new(0, false, steps);

    /// <summary>Until another routine is done.</summary>
    public static Wait For(Routine routine) => new(0, false, routine);

    /// <summary>Until this turn of something that can be begun again and again is over.</summary>
    internal static Wait For(ITurns target, int turn) => new(0, false, target, turn);

    public static implicit operator Wait(float seconds) => Seconds(seconds);
    public static implicit operator Wait(Routine routine) => For(routine);
}

/// <summary>Something that is begun again and again, and by whom it may be; each waits for the turn that it began.</summary>
interface ITurns { bool IsOver(int turn); }

/// <summary>Steps that run across frames, owned by a component and stopped with it.</summary>
public sealed class Routine
{
    readonly Component owner;
    readonly Stack<IEnumerator<Wait>> calls = new(1);
    Wait wait;
    double until;
    long frame = -1;
    bool advancing;

    internal Routine(Component owner, IEnumerator<Wait> steps)
    {
        this.owner = owner;
        calls.Push(steps);
    }

    public bool Done { get; private set; }

    /// <summary>Stands still until this is taken back, whatever it waits for.</summary>
    public bool Held { get; set; }

    public void Stop()
    {
        if (Done) return;
        Done = true;
        owner.Forget(this);
        // A routine that stops itself is still inside its steps, which cannot be disposed from there.
        if (!advancing) DisposeCalls();
    }

    internal void Advance()
    {
        // One that was started earlier in this frame waits for the next one.
        if (Done || Held || advancing || frame == Time.Frames) return;
        advancing = true;
        try
        {
            if (!Ready()) return;
            frame = Time.Frames;
            while (!Done && calls.Count > 0)
            {
                var steps = calls.Peek();
                if (!steps.MoveNext())
                {
                    steps.Dispose();
                    calls.Pop();
                    continue;
                }
                wait = steps.Current;
                if (wait.Target is IEnumerator<Wait> inner)
                {
                    wait = default;
                    calls.Push(inner);
                    continue;
                }
                if (wait.Length > 0) until = (wait.RealTime ? Time.RealNow : Time.Now) + wait.Length;
                if (wait.Target is Routine { Done: true }) continue;
                return;
            }
        }
        catch (Exception error)
        {
            Log.Error($"A routine of {owner.GetType().Name} failed", error);
            DisposeCalls();
        }
        finally
        {
            advancing = false;
            if (Done) DisposeCalls();
        }
        if (Done) return;
        Done = true;
        owner.Forget(this);
    }

    bool Ready()
    {
        if (wait.Length > 0) return (wait.RealTime ? Time.RealNow : Time.Now) >= until - 1e-6;
        return wait.Target switch
        {
            Func<bool> condition => condition(),
            Routine other => other.Done,
            ITurns turns => turns.IsOver(wait.Turn),
            _ => true,
        };
    }

    void DisposeCalls()
    {
        while (calls.Count > 0) calls.Pop().Dispose();
    }
}
