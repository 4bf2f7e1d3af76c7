using System.Numerics;
using Engine;

namespace Brindlecove;

/// <summary>A small round place on a card that shows one effect; empty, it is not seen. 26 x 26.</summary>
public sealed class PZSkillEffectIndicator : Widget
{
    const float Room = 20;

    readonly Sprite SkillBG = new("inactiveskill") { Inset = 0, Enabled = false }, SkillEffectImage = new() { Size = new(Room, Room), Enabled = false };

    public PZSkillEffectIndicator()
    {
        Size = new(26, 26);
        Children.Add(SkillBG);
        Children.Add(SkillEffectImage);
    }

    /// <summary>The icon's name without "icon"; none when it is empty.</summary>
    public string EffectSpriteName { get; private set; } = "";

    public bool isSkillSlotActive => EffectSpriteName.Length > 0;

    public void SetEffectSprite(string iconName)
    {
        if (iconName == EffectSpriteName) return;
        EffectSpriteName = iconName;
        SkillEffectImage.SpriteName = $"{iconName}icon";
        SkillBG.Enabled = SkillEffectImage.Enabled = true;
        if (IsRunning) Node.Jump(6, 0.2f);
    }

    public void DisableEffect()
    {
        EffectSpriteName = "";
        SkillBG.Enabled = SkillEffectImage.Enabled = false;
    }
}
