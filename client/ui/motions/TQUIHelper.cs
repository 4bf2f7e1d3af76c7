using System.Numerics;
using Engine;

namespace Brindlecove;

/// <summary>Fades its node in and out, and moves it.</summary>
public sealed class TQUIHelper : Component
{
    public float fadeTime = 0.6f, targetAlpha = 1;

    /// <summary>A list behind this that still scrolls when a drag begins here.</summary>
    public ScrollView? dragBehind;

    public Tween FadeIn()
    {
        Node.Active = true;
        return Node.FadeTo(targetAlpha, fadeTime);
    }

    public Tween FadeOut() => Node.FadeTo(0, fadeTime);

    public void EditorFadeIn() => FadeIn();

    public void EditorFadeOut() => FadeOut();

    public Tween Fade(bool fadeIn) => fadeIn ? FadeIn() : FadeOut();

    /// <summary>Shows or hides it at once.</summary>
    public void ResetAlpha(bool on)
    {
        if (on) Node.Active = true;
        Node.FadeTo(on ? targetAlpha : 0, 0);
    }

    public void FadeOutAndOff()
    {
        if (Node.IsLive) FadeOut().Then(TurnOff);
    }

    public void FadeOutAndPool() => FadeOut().Then(() =>
    {
        if (Node.Get<TQSimplePoolable>() is { } poolable) poolable.Pool();
        else TurnOff();
    });

    /// <summary>Shows it for some seconds.</summary>
    public void FadeInFadeOut(float interval) => FadeIn().Then(() => FadeOut().Delay = interval);

    public void TurnOn() => Node.Active = true;

    public void TurnOff() => Node.Active = false;

    public void MoveTo(Vector3 position) => Node.MoveTo(position, fadeTime);

    protected override void OnStart()
    {
        if (dragBehind is null) return;
        Node.GetOrAdd<DragScrollView>().Target = dragBehind;
        Node.Get<Widget>()?.Solid = true;
    }
}
