using Engine;

namespace Brindlecove;

/// <summary>Grows and brightens as it comes near a place on its way to the side, as in a row of cards.</summary>
public sealed class TQScaleFromCenter : Component, IUpdate
{
    public Widget? root;
    public float scaleDist = 100, minScale = 1, minAlpha = 0.7f, panelCenter = -151.5f;

    void IUpdate.Update()
    {
        var distance = MathF.Abs(panelCenter - (Node.Position.X + (Node.Parent?.Position.X ?? 0)));
        var near = Math.Max(0, 1 - distance / scaleDist);
        root?.Alpha = minAlpha + near * (1 - minAlpha);
        var scale = minScale + near * (1 - minScale);
        Node.Scale = new(scale, scale, scale);
    }
}
