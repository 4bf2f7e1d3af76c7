/*
 * Turns the touch of a peg into a swing of a rotation tween and a click. OnCreate gets the tween
 * and listens to the Contact on the same node, OnContact starts the swing out, and
 * OnRotationTweenFinished sends it back. They share isPlayingReverse, which tells the way back
 * from the way out.
 */
using System.Numerics;
using Engine;

namespace Brindlecove;

/// <summary>The pointer of a spinning wheel: every peg that passes flicks it aside, with a click.</summary>
public sealed class TQTickerBehavior : Component
{
    public Vector3 tweenTo = new(0, 0, 30);
    public float tweenTime = 0.06f;
    public bool CanPlaySound = true;

    TweenRotation? tween;
    Node? previous;
    bool isPlayingReverse;

    /// <summary>A peg touches it, right or left of its middle.</summary>
    void OnContact(Node peg, bool fromRight)
    {
        var last = previous;
        previous = peg;
        // The first peg is only remembered, and one that touches twice in a row counts once.
        if (last is null || last == peg || tween is null) return;
        if (tween.Progress == 0 || isPlayingReverse)
        {
            isPlayingReverse = false;
            (tween.From, tween.To, tween.Duration) = (Vector3.Zero, fromRight ? tweenTo : -tweenTo, tweenTime);
            tween.PlayForward();
        }
        if (CanPlaySound) TQSoundManager.instance?.PlayOneShot(TQSoundManager.damageClick);
    }

    protected override void OnCreate()
    {
        tween = Node.GetOrAdd<TweenRotation>();
        tween.OnFinished = OnRotationTweenFinished;
        if (Node.Get<Contact>() is { } contact) contact.Began += peg => OnContact(peg.Node, contact.Node.WorldPosition.X > peg.Node.WorldPosition.X);
    }

    void OnRotationTweenFinished()
    {
        // The end of the way back stops here; without this the tween would be sent back again and
        // again.
        if (isPlayingReverse) return;
        isPlayingReverse = true;
        tween!.PlayReverse();
    }
}
