using Engine;

namespace Brindlecove;

// The bar that advertises the running event of a laboratory, and the pages behind it.
public sealed partial class TQGoonScreen
{
    [Pending("the event's bar and its pages")]
    public void EnterEventScreen() { }

    [Pending("the schedule of events")]
    public void EnterEventScheduleScreen() { }

    public void ExitEventScreen() => DoShiftLeft(doIcon: true);

    [Pending("events of the laboratories")]
    public void CheckEventBarAction(GoonScreenMode nextScreen, bool forceTransition) { }

    void ResetEvents() { }
}
