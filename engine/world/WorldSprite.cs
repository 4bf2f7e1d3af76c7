/*
 * Draws one library picture around its anchor, while the base class places, sorts and culls it.
 */
namespace Engine;

/// <summary>A picture in the world, standing on its anchor.</summary>
public class WorldSprite : Visual
{
    Art? art;

    public WorldSprite() { }

    public WorldSprite(string name) => art = Art.Find(name);

    public Art? Art
    {
        get => art;
        set { if (art != value) { art = value; Changed(); } }
    }

    /// <summary>The picture's name in the library.</summary>
    public string SpriteName
    {
        get => art?.Name ?? "";
        set { if (art?.Name != value) Art = value.Length == 0 ? null : Art.Find(value); }
    }

    protected override float Reach => art is null ? 0 : Math.Max(art.Size.X, art.Size.Y);

    protected override void Paint(Painter painter, Color tint)
    {
        // Shifting by the anchor puts it on the origin: with (16, 30), a 32 by 32 picture spans y
        // from -30 to 2.
        if (art is not null) painter.Draw(art, new Box(-art.Anchor.X, -art.Anchor.Y, art.Size.X, art.Size.Y), tint);
    }
}
