using Engine;

namespace Brindlecove;

/// <summary>Floats up from a broken gem: what it adds to the attack.</summary>
[Pending("its looks")]
public sealed class PZDamageNumber : Component
{
    public void Init(PZGem gem) { }
}
