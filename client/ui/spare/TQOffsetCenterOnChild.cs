using System.Numerics;
using Engine;

namespace Brindlecove;

/// <summary>Centres a child beside the middle; a list that was flicked harder gets there faster.</summary>
public sealed class TQOffsetCenterOnChild : CenterOnChild
{
    public Vector2 offset;
    public bool momentumAffectsSpring;
    public float momentumWeight = 1, minMomentum = 0.1f;

    protected override Vector3 Middle => base.Middle + new Vector3(offset, 0);

    public override void Recenter()
    {
        if (momentumAffectsSpring && ScrollView is { CurrentMomentum: var momentum } view && momentum != Vector2.Zero)
            SpringStrength = Math.Max(momentum.Length() * view.MomentumAmount * momentumWeight, minMomentum);
        base.Recenter();
    }
}
