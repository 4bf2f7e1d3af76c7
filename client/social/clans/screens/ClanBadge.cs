using Engine;

namespace Brindlecove;

/// <summary>The badge that a squad has chosen.</summary>
public sealed class ClanBadge : Sprite
{
    public ClanBadge(float height, int icon = 0)
    {
        Height = height;
        Show(icon);
    }

    /// <summary>Without a badge nothing is seen.</summary>
    public void Show(int icon)
    {
        Alpha = 0;
        if (icon > 0) TQSpriteUtil.instance?.SetSprite("clanicon", $"clanicon{icon}", this, dontMakePixelPerfect: true);
    }
}
