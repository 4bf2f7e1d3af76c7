using Engine;

namespace Brindlecove;

/// <summary>Keeps a picture at the size it was meant to have when another one takes its place.</summary>
public sealed class SizeAdjust : Component
{
    public Aspect aspectRatioSource;

    /// <summary>The size it is to have; by itself the one it has at first.</summary>
    public float desiredWidth, desiredHeight;

    Sprite? thisSprite;

    /// <summary>Shows another picture, or the same one again for an empty name.</summary>
    public void RedrawWithNewDimentions(string spriteName = "")
    {
        Init();
        if (spriteName.Length > 0) thisSprite?.SpriteName = spriteName;
        Redraw();
    }

    public void RedrawWithNewDimentions(Art picture)
    {
        Init();
        thisSprite?.Art = picture;
        Redraw();
    }

    protected override void OnCreate() => Init();

    void Init()
    {
        if (thisSprite is not null) return;
        thisSprite = Node.Get<Sprite>();
        if (thisSprite is null) return;
        if (desiredWidth == 0 && desiredHeight == 0) (desiredWidth, desiredHeight) = (thisSprite.Width, thisSprite.Height);
        else thisSprite.Size = new(desiredWidth, desiredHeight);
    }

    // The picture keeps its own proportions where one side follows the other.
    void Redraw()
    {
        if (thisSprite is not { } sprite) return;
        sprite.Aspect = Aspect.Free;
        sprite.MakePixelPerfect();
        sprite.Aspect = aspectRatioSource;
        sprite.Size = new(desiredWidth, desiredHeight);
    }
}
