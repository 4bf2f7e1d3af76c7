using Engine;

namespace Brindlecove;

/// <summary>Shows one picture on wide screens and another one on narrow ones.</summary>
public sealed class TQResolutionSprite : Component
{
    public Sprite? sprite;
    public string spriteFor_mobile = "", spriteFor_tablet = "";

    protected override void OnStart() =>
        (sprite ?? Node.Get<Sprite>())?.SpriteName = TQUtil.IsTabletDevice() ? spriteFor_tablet : spriteFor_mobile;
}
