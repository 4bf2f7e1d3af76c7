namespace Engine;

/// <summary>Plays the clips of one animated picture: driven by named switches, or told to play a state from any point.</summary>
public sealed class Animator(Action changed)
{
    readonly List<string> switches = [];
    AnimatorController? controller;
    Clip? clip;
    float blend = 1;

    /// <summary>A clip came past one of its events.</summary>
    public event Action<ClipEvent>? Called;

    public AnimatorController? Controller
    {
        get => controller;
        set
        {
            if (controller == value) return;
            (controller, clip, Time, blend) = (value, null, 0, 1);
            Settle();
            changed();
        }
    }

    public float Speed { get; set; } = 1;

    public string State => clip?.Name ?? "";

    /// <summary>How far the current clip has come: whole numbers count its rounds.</summary>
    public float Time { get; private set; }

    /// <summary>From 0 to 1 while it goes over from the last state into this one.</summary>
    public float Blend => blend;

    public string LastState { get; private set; } = "";
    public float LastTime { get; private set; }

    /// <summary>A number of its own, so that many of a kind do not move in step.</summary>
    public float Offset { get; } = Chance.Next();

    public bool this[string name]
    {
        get => switches.Contains(name);
        set
        {
            if (value == switches.Contains(name)) return;
            if (value) switches.Add(name);
            else switches.Remove(name);
            Settle(value ? name : null);
        }
    }

    public void Play(string state, float from = 0)
    {
        if (controller?.Find(state) is not { } next) return;
        (LastState, LastTime) = (State, Time);
        blend = clip is null ? 1 : 0;
        clip = next;
        Time = from;
        changed();
    }

    public void Advance(float seconds)
    {
        if (clip is null || seconds <= 0) return;
        blend = Math.Min(1, blend + seconds * 10);
        var playing = clip;
        var before = Time;
        Time += seconds * Speed / playing.Seconds;
        changed();
        foreach (var call in playing.Events)
        {
            var round = playing.Loop ? MathF.Floor(before) : 0;
            if (call.At + round < before) round++;
            if (call.At + round >= before && call.At + round < Time && (playing.Loop || round == 0)) Called?.Invoke(call);
            // Whoever was called may have started another clip.
            if (clip != playing || Time < before) return;
        }
        if (playing.Loop || Time < 1) return;
        Time = 1;
        Settle();
    }

    void Settle(string? raised = null)
    {
        if (controller?.Choose(this, raised) is { } wanted && wanted != State) Play(wanted);
    }
}
