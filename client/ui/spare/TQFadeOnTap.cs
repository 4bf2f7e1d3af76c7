using Engine;

namespace Brindlecove;

/// <summary>Fades its node out as soon as the player taps anywhere.</summary>
public sealed class TQFadeOnTap : Component
{
    public float endAlpha, fadeDuration = 0.3f;
    public bool disableObjectAtEnd = true, disableScriptAtEnd;

    bool removeEvent, fading;

    public void Fade(TCKTouchData touch)
    {
        if (fading) return;
        fading = true;
        var before = Node.Get<Widget>()?.Alpha ?? 1;
        Node.FadeTo(endAlpha, fadeDuration).Then(() =>
        {
            if (disableObjectAtEnd) Node.Active = false;
            if (disableScriptAtEnd) Enabled = false;
            fading = false;
            Node.Get<Widget>()?.Alpha = before;
        });
    }

    protected override void OnEnable()
    {
        (removeEvent, fading) = (false, false);
        Run(Subscribe());
    }

    protected override void OnDisable()
    {
        if (removeEvent) TQActionManager.Controls.OnAnyTap[0] -= Fade;
    }

    // The tap that brought it up must not take it away again.
    IEnumerator<Wait> Subscribe()
    {
        yield return Wait.Frame;
        TQActionManager.Controls.OnAnyTap[0] += Fade;
        removeEvent = true;
    }
}
