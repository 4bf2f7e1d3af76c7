/*
 * Shifts the node one frame after it is first enabled, and carries along the ends of its position
 * tweens.
 */
using System.Numerics;
using Engine;

namespace Brindlecove;

/// <summary>Moves its node once, by what suits a narrow or a wide screen; its motions move along.</summary>
public sealed class TQPositionAdjust : Component
{
    public Vector2 Tablet_Offset, Mobile_Offset;

    bool adjusted;

    protected override void OnEnable()
    {
        if (adjusted) return;
        // Set before the routine starts, so that enabling the node again cannot add the offset
        // twice.
        adjusted = true;
        Run(Adjust());
    }

    IEnumerator<Wait> Adjust()
    {
        yield return Wait.Frame;
        var before = Node.Position;
        Node.Place += TQUtil.IsTabletDevice() ? Tablet_Offset : Mobile_Offset;
        foreach (var component in Node.Components)
            if (component is TweenPosition tween) (tween.From, tween.To) = (Moved(tween.From, before), Moved(tween.To, before));
    }

    /// <summary>
    /// Only an axis that matched the old position moves. With the node going from 10 to 15, a tween
    /// from 10 to 200 becomes 15 to 200.
    /// </summary>
    Vector3 Moved(Vector3 end, Vector3 before) =>
        new(end.X == before.X ? Node.Position.X : end.X, end.Y == before.Y ? Node.Position.Y : end.Y, end.Z);
}
