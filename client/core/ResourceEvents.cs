/*
 * Keeps one delegate for each resource and hands it out by reference, so that += and -= on the
 * indexer write into the dictionary itself.
 */
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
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

    public ref Action<int>? this[ResourceType type]
    {
        get
        {
            ref var found = ref CollectionsMarshal.GetValueRefOrNullRef(events, type);
            if (!Unsafe.IsNullRef(ref found)) return ref found;
            // A handler added for another kind lands in this field and is dropped at the next such
            // lookup, so Invoke finds none.
            nobody = null;
            return ref nobody;
        }
    }

    Action<int>? nobody;

    internal void Clear()
    {
        // Overwriting the value of an existing key leaves the enumeration valid; adding a key
        // would break it.
        foreach (var type in events.Keys) events[type] = null;
    }
}
