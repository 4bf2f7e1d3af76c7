using Engine;

namespace Brindlecove;

/// <summary>What play money buys.</summary>
[Pending("offers and gems")]
public sealed class TQShopManager : Component
{
    public static Widget Make() => new() { Name = "Funds", Inset = 16, Components = { new TQShopManager() } };
}
