using Engine;

namespace Brindlecove;

/// <summary>Tells between the two fighters whether running away has succeeded.</summary>
public sealed class PZForfeitWords : Sprite
{
    public PZForfeitWords() => Alpha = 0;

    public IEnumerator<Wait> Animate(bool successfulForfeit)
    {
        TQSoundManager.instance?.PlayOneShot(successfulForfeit ? TQSoundManager.jump : TQSoundManager.wrongMove);
        SpriteName = successfulForfeit ? "runawaysuccess" : "runawayfailed";
        return this.Flash(0.5f, 1.4f);
    }
}
