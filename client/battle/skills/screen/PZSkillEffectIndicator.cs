using Engine;

namespace Brindlecove;

/// <summary>A small round place on a card that shows one effect; empty, it is not seen. 26 x 26.</summary>
[Pending("its looks")]
public sealed class PZSkillEffectIndicator : Widget
{
    /// <summary>The icon's name without "icon"; none when it is empty.</summary>
    public string EffectSpriteName { get; private set; } = "";

    public bool isSkillSlotActive => EffectSpriteName.Length > 0;

    public void SetEffectSprite(string iconName) => EffectSpriteName = iconName;

    public void DisableEffect() => EffectSpriteName = "";
}
