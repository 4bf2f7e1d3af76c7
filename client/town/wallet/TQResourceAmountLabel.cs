using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>Counts the number on its label up or down to what the wallet holds.</summary>
[Pending("following the wallet, and the popup that fills it up")]
public sealed class TQResourceAmountLabel : Component
{
    public ResourceType resource;
}
