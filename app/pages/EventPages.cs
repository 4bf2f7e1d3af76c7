/*
 * Builds sample pages for the weekly events. Each public method makes a widget and hands it, with
 * its Init, to Show, which makes the sample town, fills the widget with the active event and then
 * opens a page around it.
 */
using Com.Sorvik.Proto;
using Engine;
using EventType = Com.Sorvik.Proto.PersistentEventProto.Types.EventType;

namespace Brindlecove.App;

/// <summary>The weekly events, as the Zindle screen shows them.</summary>
static class EventPages
{
    [Page("Events", EventType.Enhance), Page("EventsScientist", EventType.Evolution)]
    public static Node Events(EventType type)
    {
        var screen = new TQEventScreen();
        return Show(type, new Widget { Left = 0, Right = 0, Top = 76, Bottom = 0, Children = { screen } }, screen.Init);
    }

    [Page("EventBar")]
    public static Node Bar()
    {
        var bar = new TQBarEvent { Left = 16, Right = 16, Bottom = 10, Height = 64 };
        return Show(EventType.Enhance, bar, bar.Init);
    }

    static Node Show(EventType type, Widget content, Action<PersistentEventProto> fill)
    {
        var town = SamplePlayer.Make();
        // Both `!` assume that the manager and an active event of this type exist by now.
        fill(TQEventManager.instance!.GetActiveEvent(type)!);
        new Page("Event") { Children = { content } }.Open();
        return town;
    }
}
