namespace Engine;

public enum Repeat { Once, Loop, PingPong }

/// <summary>
/// Changes something about its node over time. Each kind of tween is on a node at most once, so a new motion takes over from
/// the one before: what was to follow that one is forgotten, and who waits for it goes on. Written into a tree it waits to be played, unless it is <c>Enabled</c> there.
/// </summary>
public abstract class Tween : Component, IUpdate, ITurns
{
    float progress, waited;
    int direction = 1;
    Action? then;
    int motion;

    protected Tween() => Enabled = false;

    /// <summary>Seconds from one end to the other.</summary>
    public float Duration { get; set; } = 1;

    /// <summary>Seconds before it sets off.</summary>
    public float Delay { get; set; }

    public Func<float, float> Curve { get; set; } = Ease.Linear;

    public Repeat Repeat { get; set; }

    /// <summary>Runs on whatever the game's time does, so that a screen still opens while the game stands still.</summary>
    public bool RealTime { get; set; } = true;

    /// <summary>Called each time an end is reached; not by a tween that repeats.</summary>
    public Action? OnFinished { get; set; }

    /// <summary>From 0 at the beginning to 1 at the end.</summary>
    public float Progress
    {
        get => progress;
        set => Sample(value);
    }

    public bool IsPlaying => Enabled;

    /// <summary>Goes on from where it is towards the end.</summary>
    public void PlayForward() => Play(1);

    /// <summary>Goes back from where it is towards the beginning.</summary>
    public void PlayReverse() => Play(-1);

    public void Play(bool forward) => Play(forward ? 1 : -1);

    /// <summary>Shows a moment of the motion at once.</summary>
    public void Sample(float at)
    {
        progress = Math.Clamp(at, 0, 1);
        Apply(Curve(progress));
    }

    public void ResetToBeginning()
    {
        waited = 0;
        Sample(0);
    }

    /// <summary>Stops where it is. Nothing is called.</summary>
    public void Stop()
    {
        then = null;
        Enabled = false;
    }

    /// <summary>Runs once, when this motion has ended; forgotten when another one takes over.</summary>
    public Tween Then(Action action)
    {
        if (IsPlaying) then += action;
        else action();
        return this;
    }

    /// <summary>Gives the motion its curve, and seconds to wait before it.</summary>
    public Tween With(Func<float, float> curve, float delay = 0)
    {
        (Curve, Delay) = (curve, delay);
        return this;
    }

    /// <summary>A routine can wait for a motion. It is over as well when another one has taken its place.</summary>
    public static implicit operator Wait(Tween tween) => Wait.For(tween, tween.motion);

    bool ITurns.IsOver(int turn) => !IsRunning || motion != turn;

    /// <summary>Puts the node where the motion is at this share of the way; it may overshoot 0 and 1.</summary>
    protected abstract void Apply(float share);

    void IUpdate.Update()
    {
        // What only nods or beckons need not do so behind a large window, and have all of the picture painted anew.
        if (Repeat != Repeat.Once && Ui.IsBehindWindow(Node)) return;
        var step = RealTime ? Time.RealDelta : Time.Delta;
        if (waited < Delay)
        {
            waited += step;
            if (waited < Delay) return;
            step = waited - Delay;
        }
        var at = Duration > 0 ? progress + direction * step / Duration : direction;
        if (direction > 0 ? at < 1 : at > 0) Sample(at);
        else if (Repeat == Repeat.Once || Duration <= 0) Finish();
        else Turn(at);
    }

    void Turn(float at)
    {
        if (Repeat == Repeat.Loop)
        {
            Sample(at - MathF.Floor(at));
            return;
        }
        var beyond = (at < 0 ? -at : at - 1) % 1;
        Sample(direction > 0 ? 1 - beyond : beyond);
        direction = -direction;
    }

    void Finish()
    {
        Sample(direction > 0 ? 1 : 0);
        Enabled = false;
        var after = then;
        then = null;
        OnFinished?.Invoke();
        after?.Invoke();
    }

    void Play(int towards)
    {
        if (!Enabled) waited = 0;
        if (!Enabled || direction != towards) TakeOver(towards);
        Enabled = true;
    }

    void TakeOver(int towards)
    {
        then = null;
        motion++;
        direction = towards;
    }

    /// <summary>
    /// Starts a new motion over these seconds; without any, it is over at once. One that goes to the same end as the one before
    /// also does what was to follow there.
    /// </summary>
    internal void Begin(float seconds, bool toSameEnd = false)
    {
        var following = toSameEnd && IsPlaying && direction > 0 ? then : null;
        TakeOver(1);
        Duration = seconds;
        Delay = 0;
        Curve = Ease.Linear;
        Repeat = Repeat.Once;
        ResetToBeginning();
        Enabled = seconds > 0;
        if (!Enabled) Sample(1);
        if (following is not null) Then(following);
    }

    /// <summary>Stops what somebody began; a motion that its tree switched on goes on.</summary>
    internal void StopBegun()
    {
        if (motion > 0) Stop();
    }
}
