using Engine;

namespace Brindlecove;

/// <summary>Shows another one of the loading pictures each time.</summary>
public sealed class TQSplashBg : Component
{
    const string splashSpriteSuffix = "splashbg";

    public int numBgs = 7;

    protected override void OnEnable() => Node.Get<Sprite>()!.SpriteName = Chance.Range(1, numBgs + 1) + splashSpriteSuffix;
}
