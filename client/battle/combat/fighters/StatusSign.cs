using Engine;

namespace Brindlecove;

/// <summary>Pops up over a fighter while its poison or its confusion hurts it.</summary>
public sealed class StatusSign : Sprite
{
    const float Pops = 0.25f;

    public StatusSign()
    {
        Scale = 0;
        Alpha = 0;
    }

    public IEnumerator<Wait> Show(string icon)
    {
        SpriteName = icon;
        Alpha = 1;
        yield return Node.ScaleTo(1, Pops).With(Ease.OutBack);
    }

    public IEnumerator<Wait> Hide()
    {
        yield return Node.ScaleTo(0, Pops).With(Ease.InQuad);
        Alpha = 0;
    }
}
