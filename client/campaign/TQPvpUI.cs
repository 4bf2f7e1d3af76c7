using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>Shows an opponent and what he would bring, with the choice to attack him or to look on.</summary>
[Pending("its looks")]
public sealed class TQPvpUI : Component
{
    public void Init(PvpProto opponent) { }

    /// <summary>Out of the way, slowly.</summary>
    public void Retract() { }

    /// <summary>Out of sight at once.</summary>
    public void Reset() { }
}
