using Engine;

namespace Brindlecove;

/// <summary>Gives the figures, pictures of the world and particles on its node and below it one place in the order of drawing, whatever their distance.</summary>
public sealed class TQSetRenderQueue : Component
{
    public int renderQueue { get; set { field = value; Reset(); } } = 3000;

    /// <summary>To call when something has come below it since.</summary>
    public void Reset()
    {
        if (!IsRunning) return;
        var visuals = new List<Visual>();
        Node.GetAllBelow(visuals, alsoInactive: false);
        foreach (var visual in visuals) visual.Order = renderQueue;
    }

    protected override void OnStart() => Reset();
}
