using System.Numerics;
using Engine;

namespace Brindlecove;

/// <summary>Gives its node one scale on wide screens and another one on narrow ones.</summary>
public sealed class TQSetSizeByAspectRatio : Component
{
    public Vector3 NormalScale = Vector3.One, TabDeviceScale = Vector3.One;

    protected override void Listen() => Hear(ref Screen.Resized, Fit);

    protected override void OnEnable() => Fit();

    void Fit() => Node.Scale = (float)Screen.Width / Screen.Height > 1.51f ? NormalScale : TabDeviceScale;
}
