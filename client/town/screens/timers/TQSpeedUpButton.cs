using Engine;

namespace Brindlecove;

/// <summary>Speeds up a running timer in the way its screen has chosen. While that costs nothing, it says so.</summary>
public sealed class TQSpeedUpButton : MenuButton
{
    /// <summary>The lock of the screen, if it has one: while the server is asked, nothing is promised.</summary>
    public TQLoadLock? loadLock;

    Action? speedUpTrigger;
    TQTimer? attachedTimer;
    Routine? checking;

    public TQSpeedUpButton() : base("purple", "Speed Up!")
    {
        OnClick = OnSpeedUpClicked;
        Style = Styles.Button;
    }

    public bool isFree { get; private set; }

    public void Init(Action? speedupTrigger, bool isFree)
    {
        speedUpTrigger = speedupTrigger;
        attachedTimer = null;
        Show(isFree);
    }

    /// <summary>Follows a timer, which is looked at once a second until it is over.</summary>
    public void Init(TQTimer timer, Action? _speedUpTrigger)
    {
        speedUpTrigger = _speedUpTrigger;
        if (attachedTimer == timer) return;
        attachedTimer = timer;
        StartTimeCheck();
    }

    public void StartTimeCheck()
    {
        checking?.Stop();
        if (attachedTimer is not { } timer) return;
        Show(timer is { canBeFree: true, isFree: true } && loadLock is not { locked: true });
        if (timer.timeLeft > 0) checking = After(1, StartTimeCheck);
    }

    public void OnSpeedUpClicked() => speedUpTrigger?.Invoke();

    protected override void OnEnable()
    {
        base.OnEnable();
        StartTimeCheck();
    }

    void Show(bool free)
    {
        isFree = free;
        Text = free ? "Free!" : "Speed Up!";
        Tone = free ? "green" : "purple";
    }
}
