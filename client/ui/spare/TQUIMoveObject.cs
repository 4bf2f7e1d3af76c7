/*
 * Turns a number of steps and a direction into an offset, and lets a position tween on the same
 * node run there from where the node stands.
 */
using System.Numerics;
using Engine;

namespace Brindlecove;

/// <summary>Slides its node by whole steps.</summary>
public sealed class TQUIMoveObject : Component
{
    public int xMove, yMove;

    TweenPosition? positionTween;

    /// <summary>
    /// The sign of xMove is dropped, so only times can reverse the way: with xMove -50, two steps
    /// give +100.
    /// </summary>
    public void MoveRight(int times) => Move(new(times * Math.Abs(xMove), 0, 0));

    public void MoveLeft(int times) => Move(new(-times * Math.Abs(xMove), 0, 0));

    public void MoveUp(int times) => Move(new(0, times * Math.Abs(yMove), 0));

    public void MoveDown(int times) => Move(new(0, -times * Math.Abs(yMove), 0));

    protected override void OnCreate() => positionTween = Node.GetOrAdd<TweenPosition>();

    void Move(Vector3 way)
    {
        positionTween!.To = Node.Position + way;
        positionTween.PlayForward();
    }
}
