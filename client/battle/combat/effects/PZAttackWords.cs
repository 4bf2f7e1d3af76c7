using Engine;

namespace Brindlecove;

/// <summary>The word that a strong attack gets.</summary>
[Pending("colours that run through the strongest")]
public sealed class PZAttackWords : Sprite
{
    public PZAttackWords() => Alpha = 0;

    public void Ballin() => SpriteName = "ballin";

    public void CantTouchThis() => SpriteName = "canttouchthis";

    public void HammerTime() => SpriteName = "hammertime";

    public void MakeItRain() => SpriteName = "mir";

    public IEnumerator<Wait> Play()
    {
        return this.Flash(0.45f, 1.5f);
    }
}
