using Engine;

namespace Brindlecove;

/// <summary>What can shorten a timer now, in one place: the squad's help as long as it can be asked for, then speed, which costs nothing at the end.</summary>
public sealed class TQTimerButton : Widget, IUpdate
{
    readonly TQGetHelpButton getHelpButton = new() { Inset = 0 };

    TQTimer? timer;

    public TQTimerButton()
    {
        getHelpButton.Init(() => timer?.AskForHelp());
        Children.Add(getHelpButton);
        Children.Add(speedUpButton);
    }

    public TQSpeedUpButton speedUpButton { get; } = new() { Inset = 0 };

    /// <summary>Without a timer nothing is seen.</summary>
    public void Init(TQTimer? timer, Action speedUp)
    {
        this.timer = timer;
        Active = timer is not null;
        if (timer is null) return;
        speedUpButton.Init(timer, speedUp);
        Choose();
    }

    void IUpdate.Update() => Choose();

    void Choose()
    {
        var asks = timer is { CanAskForHelp: true };
        (getHelpButton.Active, speedUpButton.Active) = (asks, !asks);
    }
}
