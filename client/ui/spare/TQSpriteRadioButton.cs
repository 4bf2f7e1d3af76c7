using Engine;

namespace Brindlecove;

/// <summary>Of a group of pictures named after languages, the one in use looks active.</summary>
public sealed class TQSpriteRadioButton : Component
{
    public string activeSpriteName = "", deactivatedSpriteName = "";
    public List<Sprite> spritesInGroup = [];

    public void OnSpriteClick(Node tapped)
    {
        foreach (var sprite in spritesInGroup) sprite.SpriteName = sprite.Name == tapped.Name ? activeSpriteName : deactivatedSpriteName;
    }

    protected override void OnEnable()
    {
        if (spritesInGroup.Find(sprite => sprite.Name == TQLocalizationManager.CurrentLanguage) is { } current) OnSpriteClick(current.Node);
    }
}
