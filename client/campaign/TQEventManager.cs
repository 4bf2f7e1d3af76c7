using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>The weekly events of laboratories and evolution chambers.</summary>
[Pending("which of them are on, and their countdowns")]
public sealed class TQEventManager : Component
{
    public static TQEventManager? instance;

    public IReadOnlyList<PersistentEventProto> GetActiveEvents() => [];

    /// <summary>What it costs to enter an event that still rests; nothing in the last minutes.</summary>
    public int PriceToEnter(PersistentEventProto running) => 0;

    /// <summary>The player has entered it: its rest begins.</summary>
    public void AddEventToEventHistory(int eventId) { }

    /// <summary>Nobody sees the countdowns any more.</summary>
    public void EndTimers() { }

    protected override void OnCreate() => instance = this;
}
