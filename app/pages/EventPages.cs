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
        var town = SamplePlayer.Make();
        var running = TQEventManager.instance!.GetActiveEvent(type)!;
        var (screen, bar) = (new TQEventScreen(), new TQBarEvent { Left = 16, Right = 16, Bottom = 10, Height = 64 });
        screen.Init(running);
        bar.Init(running);
        town.Children.Add(new Panel { Name = "Page", Depth = 50, Children = { new Sprite("pagebg") { Inset = 0 }, new Widget { Left = 0, Right = 0, Top = 76, Bottom = 0, Children = { screen } }, bar } });
        return town;
    }
}
