namespace Engine;

/// <summary>Asks for a call in every frame.</summary>
public interface IUpdate { void Update(); }

/// <summary>Asks for a call in every frame after all updates and routines.</summary>
public interface ILateUpdate { void LateUpdate(); }

/// <summary>
/// Looks or behaviour of a node. Its life: <see cref="OnCreate"/> once, when its node first goes live;
/// <see cref="OnEnable"/> and <see cref="OnDisable"/> as it comes and goes; <see cref="OnStart"/> once, before its
/// first frame; <see cref="OnDestroy"/> at the end.
/// </summary>
public abstract class Component
{
    Node? node;
    bool enabled = true;
    bool created, started, running, destroyed;
    List<Routine>? routines;

    public Node Node => node ?? OwnNode();
    public bool HasNode => node is not null;

    /// <summary>Whether this component wants to run; it does while its node is live.</summary>
    public bool Enabled
    {
        get => enabled;
        set
        {
            if (enabled == value) return;
            enabled = value;
            RefreshEnabled();
        }
    }

    /// <summary>Enabled, and on a live node.</summary>
    public bool IsRunning => running;

    public bool IsDestroyed => destroyed;

    /// <summary>Asked for the node of a component that is on none yet; the parts of the interface make themselves one.</summary>
    protected virtual Node OwnNode() => throw new InvalidOperationException($"{GetType().Name} is on no node yet");

    /// <summary>
    /// Names each event this component hears, once, with <see cref="Hear"/>. It hears them for as long as it runs.
    /// </summary>
    protected virtual void Listen() { }

    /// <summary>
    /// To call from <see cref="Listen"/>: <c>Hear(ref TQActionManager.Scene.OnCity, Refresh)</c> If it fails, all others still hear of it.
    /// </summary>
    protected void Hear(ref Action? told, Action handler) => told = running ? told + new Ear(this, handler).Hear : Ear.Leave(told, handler);

    protected void Hear<A>(ref Action<A>? told, Action<A> handler) => told = running ? told + new Ear(this, handler).Hear : Ear.Leave(told, handler);

    protected void Hear<A, B>(ref Action<A, B>? told, Action<A, B> handler) => told = running ? told + new Ear(this, handler).Hear : Ear.Leave(told, handler);

    protected void Hear<A, B, C>(ref Action<A, B, C>? told, Action<A, B, C> handler) => told = running ? told + new Ear(this, handler).Hear : Ear.Leave(told, handler);

    protected void Hear<A, B, C, D>(ref Action<A, B, C, D>? told, Action<A, B, C, D> handler) => told = running ? told + new Ear(this, handler).Hear : Ear.Leave(told, handler);

    protected virtual void OnCreate() { }
    protected virtual void OnEnable() { }
    protected virtual void OnStart() { }
    protected virtual void OnDisable() { }
    protected virtual void OnDestroy() { }

    /// <summary>The platform put the game into the background, or brought it back.</summary>
    protected internal virtual void OnPause(bool paused) { }

    protected internal virtual void OnQuit() { }

    /// <summary>Starts a routine that runs across frames; it ends with this component's node going dark.</summary>
    public Routine Run(IEnumerator<Wait> steps)
    {
        var routine = new Routine(this, steps);
        (routines ??= []).Add(routine);
        routine.Advance();
        if (!routine.Done) Game.Routines.Add(routine);
        return routine;
    }

    /// <summary>Calls an operation after some seconds of game time.</summary>
    public Routine After(float seconds, Action action)
    {
        return Run(Steps());

        IEnumerator<Wait> Steps()
        {
            yield return Wait.Seconds(seconds);
            action();
        }
    }

    public void StopRoutines()
    {
        if (routines is null) return;
        foreach (var routine in routines.ToArray()) routine.Stop();
        routines.Clear();
    }

    /// <summary>Takes only this component off its node.</summary>
    public void Remove()
    {
        node?.Components.Remove(this);
        Destroyed();
    }

    internal void Forget(Routine routine) => routines?.Remove(routine);

    internal void Attach(Node owner)
    {
        if (node is not null) throw new InvalidOperationException($"{GetType().Name} is already on {node}");
        node = owner;
        if (!owner.IsLive) return;
        CreateOnce();
        RefreshEnabled();
    }

    internal void CreateOnce()
    {
        if (created) return;
        created = true;
        Guard(OnCreateCall);
    }

    internal void RefreshEnabled()
    {
        var run = enabled && created && !destroyed && node is { IsLive: true };
        if (run == running) return;
        running = run;
        node!.ShapeChanged();
        if (run)
        {
            Game.Updates.Join(this);
            Guard(ListenCall);
            Guard(OnEnableCall);
            if (!started) Game.Updates.StartSoon(this);
        }
        else
        {
            Game.Updates.Leave(this);
            if (node is not { IsLive: true }) StopRoutines();
            Guard(ListenCall);
            Guard(OnDisableCall);
        }
    }

    internal void StartOnce()
    {
        if (started || !running) return;
        started = true;
        Guard(OnStartCall);
    }

    internal void Destroyed()
    {
        if (destroyed) return;
        destroyed = true;
        RefreshEnabled();
        StopRoutines();
        if (created) Guard(OnDestroyCall);
    }

    static readonly Action<Component>
        ListenCall = static c => c.Listen(),
        OnCreateCall = static c => c.OnCreate(),
        OnEnableCall = static c => c.OnEnable(),
        OnStartCall = static c => c.OnStart(),
        OnDisableCall = static c => c.OnDisable(),
        OnDestroyCall = static c => c.OnDestroy();

    /// <summary>One component that fails must not keep the others of its tree from coming to life.</summary>
    internal void Guard(Action<Component> call)
    {
        try { call(this); }
        catch (Exception error) { Log.Error($"{GetType().Name} on {node} failed", error); }
    }
}
