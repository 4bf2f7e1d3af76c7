using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>The player's wallet.</summary>
[Pending("amounts, spending, collecting")]
public sealed class TQResourceManager : Component
{
    public static readonly Dictionary<ResourceType, int> maxes = new()
    {
        [ResourceType.Cash] = 0,
        [ResourceType.Oil] = 0,
        [ResourceType.GachaCredits] = int.MaxValue,
        [ResourceType.Gems] = int.MaxValue,
    };
}
