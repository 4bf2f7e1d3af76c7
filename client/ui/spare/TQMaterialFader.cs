using Engine;

namespace Brindlecove;

/// <summary>Fades the colour of what is on its node: the flash of a camera.</summary>
public sealed class TQMaterialFader : Component
{
    public float fadeTime = 0.4f;
    public Color start = Color.White, end = Color.Clear;

    Routine? fading;

    /// <summary>Begins anew when it is still at it.</summary>
    public Routine Fade()
    {
        fading?.Stop();
        return fading = Run(Steps());
    }

    IEnumerator<Wait> Steps()
    {
        for (var time = 0f; time < fadeTime;)
        {
            time += Time.Delta;
            if (Node.Get<IColored>() is { } colored) colored.Color = Color.Mix(start, end, Math.Min(1, time / fadeTime));
            yield return Wait.Frame;
        }
    }
}
