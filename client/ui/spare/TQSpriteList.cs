/*
 * Looks up art through two parallel lists, where the place of a name in one is the place of its
 * picture in the other.
 */
using Engine;

namespace Brindlecove;

/// <summary>Pictures by names of its own.</summary>
public sealed class TQSpriteList : Component
{
    public List<string> names = [], sprites = [];

    /// <summary>
    /// The first of duplicate names wins; an unknown name, or one without a partner in sprites,
    /// gives null.
    /// </summary>
    public Art? GetSprite(string name) => names.IndexOf(name) is >= 0 and var index && index < sprites.Count ? Art.Find(sprites[index]) : null;

    protected override void OnCreate()
    {
        if (names.Count != sprites.Count) TQUtil.LogWarning("Mission Maps: Number of sprites and spritenames do not match!");
    }
}
