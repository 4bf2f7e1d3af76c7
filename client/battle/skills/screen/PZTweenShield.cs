using Engine;

namespace Brindlecove;

/// <summary>The bubble around a fighter with a shield: it grows, breathes, bounces when it is hit, and bursts. 260 x 300.</summary>
public sealed class PZTweenShield : Widget
{
    const float Breath = 1.03f;

    readonly TweenScale shieldIdle = new() { From = new(1, 1, 1), To = new(Breath, Breath, 1), Duration = 1.1f, Curve = Ease.InOutSine, Repeat = Repeat.PingPong };
    readonly Widget bubble;

    public PZTweenShield()
    {
        Size = new(260, 300);
        bubble = new Widget { Size = Size, Components = { shieldIdle }, Children = { new Sprite("shieldback"), new Sprite("shieldglow"), new Sprite("shieldfront") } };
        Children.Add(bubble);
        bubble.Node.Active = false;
    }

    /// <summary>All three layers.</summary>
    public float alpha { set => bubble.Alpha = value; }

    public Routine BringIn() => Run(In());

    public Routine BounceShield() => Run(Bounce());

    public Routine DestroyShield() => Run(Destroy());

    IEnumerator<Wait> In()
    {
        bubble.Node.Active = true;
        alpha = 1;
        bubble.Node.Scale = new(0, 0, 1);
        yield return bubble.Node.ScaleTo(1, 0.4f).With(Ease.OutBack);
        Idle();
    }

    IEnumerator<Wait> Bounce()
    {
        yield return bubble.Node.ScaleTo(0.9f, 0.08f).With(Ease.OutQuad);
        yield return bubble.Node.ScaleTo(1, 0.3f).With(Ease.OutElastic);
        Idle();
    }

    IEnumerator<Wait> Destroy()
    {
        bubble.Node.FadeTo(0, 0.3f);
        yield return bubble.Node.ScaleTo(1.5f, 0.3f).With(Ease.OutQuad);
        bubble.Node.Active = false;
    }

    // There is one motion of a kind on a node, so this one begins anew after each of the others.
    void Idle()
    {
        (shieldIdle.From, shieldIdle.To, shieldIdle.Duration) = (new(1, 1, 1), new(Breath, Breath, 1), 1.1f);
        (shieldIdle.Curve, shieldIdle.Repeat) = (Ease.InOutSine, Repeat.PingPong);
        shieldIdle.ResetToBeginning();
        shieldIdle.PlayForward();
    }
}
