/*
 * A functional screen that reports itself available at any time, without checking a condition.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>The page of an event.</summary>
[Pending("all")]
public sealed class TQEventScreen : TQFunctionalScreen
{
    public override bool IsAvailable => true;

    public void Init(Color dark, Color color, Color light, PersistentEventProto shown) { }
}
