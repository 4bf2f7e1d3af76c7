using Engine;

namespace Brindlecove;

/// <summary>The picture of a gem.</summary>
[Pending("the picture")]
public sealed class PZGemSprite : Component
{
    public string GetSpriteName() => "";
}
