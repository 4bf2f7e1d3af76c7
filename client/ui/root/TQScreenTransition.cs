/*
 * Darkens and clears the screen by playing one TweenAlpha forwards or backwards on a box that
 * fills it. The Do methods start a routine and return it, so that a caller can tell when the fade
 * is over, while SetAlpha breaks off what runs and sets the darkness directly.
 */
using Engine;

namespace Brindlecove;

/// <summary>Fades the whole screen to dark and back, around scripted battles.</summary>
public sealed class TQScreenTransition : Component
{
    public static TQScreenTransition? instance;

    public required TweenAlpha inTween { get; init; }
    public required Widget background { get; init; }

    /// <summary>Seconds that each half takes.</summary>
    public float waitTime = 0.5f;

    /// <summary>It covers the screen, or is about to.</summary>
    public bool IsSeen => background.Alpha > 0;

    public static Node Make()
    {
        var tween = new TweenAlpha { From = 0, To = 1, Duration = 0.4f };
        var background = new ColorBox(Styles.Ink.WithAlpha(0)) { Inset = 0, Solid = true, Components = { tween } };
        return new Panel { Name = "Transition", Components = { new TQScreenTransition { inTween = tween, background = background } }, Children = { background } }.Node;
    }

    public Routine DoFadeIn() => Run(FadeIn());

    public Routine DoFadeOut() => Run(FadeOut());

    public Routine DoFadeInAndOut() => Run(FadeInAndOut());

    /// <summary>At once, whatever was still fading.</summary>
    public void SetAlpha(float alpha)
    {
        // Without this, a FadeInAndOut that is still waiting would go on to play its way back over
        // the alpha set here.
        StopRoutines();
        inTween.Enabled = false;
        background.Alpha = alpha;
    }

    protected override void OnCreate() => instance = this;

    IEnumerator<Wait> FadeIn()
    {
        inTween.ResetToBeginning();
        inTween.PlayForward();
        yield return Wait.Seconds(waitTime);
    }

    IEnumerator<Wait> FadeOut()
    {
        // Puts the tween at its dark end, so the way back starts from 1 even if no fade in came
        // before.
        inTween.Sample(1);
        inTween.PlayReverse();
        yield return Wait.Seconds(waitTime);
    }

    IEnumerator<Wait> FadeInAndOut()
    {
        yield return Wait.For(FadeIn());
        // The tween needs 0.4 s and the wait was 0.5 s, so full darkness lasts about 0.1 s; a
        // waitTime below 0.4 would turn back before it is reached.
        inTween.PlayReverse();
        yield return Wait.Seconds(waitTime);
    }
}
