using Engine;

namespace Brindlecove;

/// <summary>The number that floats up from a shield.</summary>
[Pending("its looks")]
public sealed class PZShieldLabel : Component
{
    public void Set(int amt) { }
}
