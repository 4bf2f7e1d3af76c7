using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>Advertises an event at the foot of the Zindle screen; a tap leads to its page.</summary>
[Pending("what it shows, and the tap")]
public sealed class TQBarEvent : Widget
{
    /// <summary>The colours of the event's element.</summary>
    public Color darkColor { get; private set; }
    public Color color { get; private set; }
    public Color lightColor { get; private set; }

    public void Init(PersistentEventProto shown) { }
}
