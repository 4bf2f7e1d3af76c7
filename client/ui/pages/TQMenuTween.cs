using System.Numerics;
using Engine;

namespace Brindlecove;

/// <summary>Slides a page in and out at the side, by the width that the screen has then.</summary>
public sealed class TQMenuTween : TweenPosition
{
    public TQMenuTween() => (Duration, Curve) = (0.3f, Ease.OutCubic);

    public static float screenWidth => Screen.UnitsWide;
    public static Vector3 leftPos => new(-screenWidth, 0, 0);
    public static Vector3 rightPos => new(screenWidth, 0, 0);

    /// <summary>Opens over another layer.</summary>
    public void TweenIn() => Slide(rightPos, default);

    /// <summary>Is covered by another page.</summary>
    public void TweenOut() => Slide(default, leftPos);

    /// <summary>Is uncovered again.</summary>
    public void TweenBackIn() => Slide(leftPos, default);

    /// <summary>Closes with another layer below it.</summary>
    public void TweenClosed() => Slide(default, rightPos);

    void Slide(Vector3 from, Vector3 to)
    {
        (From, To) = (from, to);
        ResetToBeginning();
        PlayForward();
    }
}
