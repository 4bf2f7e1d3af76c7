/*
 * Recomputes the bar from the wallet's static tables whenever amounts or capacities are announced,
 * and on enabling if a wallet exists.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>Shows on a bar how full the storages of a resource are.</summary>
public sealed class TQResourceBar : Component
{
    /// <summary>
    /// Must be set before Listen runs, which picks the event by it.
    /// </summary>
    public ResourceType resourceType;

    TQFillBar? fillBar;

    public void Reset()
    {
        var room = TQResourceManager.maxes[resourceType];
        // The cast keeps the fraction: 250 of 1000 gives 0.25, not 0. Without known capacity the
        // bar is empty.
        fillBar?.fill = room > 0 ? (float)TQResourceManager.resources[resourceType] / room : 0;
    }

    protected override void OnCreate() => fillBar = Node.Get<TQFillBar>();

    protected override void Listen()
    {
        Hear(ref TQActionManager.UI.OnSetResourceMaxima, OnSetResourceMaxima);
        Hear(ref TQActionManager.UI.OnChangeResource[resourceType], OnChangeResource);
    }

    protected override void OnEnable()
    {
        if (TQResourceManager.instance is not null) Reset();
    }

    void OnSetResourceMaxima(Dictionary<ResourceType, int> maxes) => Reset();

    void OnChangeResource(int amount) => Reset();
}
