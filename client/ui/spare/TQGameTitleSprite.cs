using Engine;

namespace Brindlecove;

/// <summary>The title of the game.</summary>
public sealed class TQGameTitleSprite : Component
{
    protected override void OnStart() => Node.Get<Sprite>()?.SpriteName = "marblewick";
}
