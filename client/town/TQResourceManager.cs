using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>The player's wallet.</summary>
[Pending("amounts, spending, collecting")]
public sealed class TQResourceManager : Component
{
    public static TQResourceManager? instance;

    public static readonly Dictionary<ResourceType, int> maxes = new()
    {
        [ResourceType.Cash] = 0,
        [ResourceType.Oil] = 0,
        [ResourceType.GachaCredits] = int.MaxValue,
        [ResourceType.Gems] = int.MaxValue,
    };

    /// <summary>Takes over what the server says the player owns.</summary>
    public void UpdateUserClientHandler(FullUserProto user, bool byPassCheck) { }

    public bool Spend(ResourceType resource, int amount) => false;

    public void Collect(ResourceType resource, int amount) { }

    protected override void OnCreate() => instance = this;
}
