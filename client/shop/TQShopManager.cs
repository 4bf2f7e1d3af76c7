using Engine;

namespace Brindlecove;

/// <summary>The screen of the shop.</summary>
[Pending("the shop")]
public sealed class TQShopManager : Component
{
    /// <summary>What it offers has changed since it was filled.</summary>
    public bool refreshShop;

    public void Init() { }
}
