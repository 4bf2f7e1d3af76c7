using Engine;

namespace Brindlecove;

[Pending("the button of the mini event")]
public sealed class TQMiniEventButton : Component
{
    public static TQMiniEventButton? instance;

    public void UpdateTimer() { }

    /// <summary>Shows the event.</summary>
    public void OnMiniEventButtonTap() { }

    protected override void OnCreate() => instance = this;
}
