using Com.Sorvik.Proto;

namespace Brindlecove;

/// <summary>One event for each resource that has an amount; nobody hears of the other kinds.</summary>
public sealed class ResourceEvents
{
    readonly Dictionary<ResourceType, Action<int>?> events = new()
    {
        [ResourceType.Cash] = null,
        [ResourceType.Oil] = null,
        [ResourceType.Gems] = null,
        [ResourceType.GachaCredits] = null,
    };

    public Action<int>? this[ResourceType type]
    {
        get => events.GetValueOrDefault(type);
        set { if (events.ContainsKey(type)) events[type] = value; }
    }

    internal void Clear()
    {
        foreach (var type in events.Keys) events[type] = null;
    }
}
