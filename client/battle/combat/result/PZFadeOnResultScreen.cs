using Engine;

namespace Brindlecove;

/// <summary>Its widget makes room for the result of a battle.</summary>
public sealed class PZFadeOnResultScreen : Component
{
    const float TWEEN_DUR = 0.3f;

    /// <summary>Whether the widget is as it was when it comes back.</summary>
    public bool returnToAlphaState { get; init; } = true;

    float initialAlpha = 1;

    protected override void Listen() => Hear(ref TQActionManager.Puzzle.OnResultScreen, FadeOut);

    protected override void OnEnable() => initialAlpha = Node.Get<Widget>()!.Alpha;

    public void FadeIn() => Node.FadeTo(1, TWEEN_DUR);

    void FadeOut()
    {
        initialAlpha = Node.Get<Widget>()!.Alpha;
        Node.FadeTo(0, TWEEN_DUR);
    }

    protected override void OnDisable()
    {
        if (returnToAlphaState) Node.Get<Widget>()!.Alpha = initialAlpha;
    }
}
