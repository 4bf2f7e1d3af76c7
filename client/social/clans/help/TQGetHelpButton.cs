namespace Brindlecove;

/// <summary>Asks the clan for help with what its screen shows.</summary>
public sealed class TQGetHelpButton : MenuButton
{
    public TQGetHelpButton() : base("green", "Get Help!") { }

    public void Init(Action? trigger) => OnClick = trigger;
}
