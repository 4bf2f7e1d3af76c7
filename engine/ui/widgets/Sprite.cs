using System.Numerics;

namespace Engine;

public enum SpriteMode
{
    /// <summary>Stretched; a picture with slice margins keeps its corners.</summary>
    Stretched,

    /// <summary>Repeated at its own size.</summary>
    Tiled,

    /// <summary>Only the share <see cref="Sprite.Fill"/> of it is seen.</summary>
    Filled,
}

public enum Side { Left, Right, Bottom, Top }

/// <summary>A picture. Without a size it has that of the picture; given one side only, it keeps the proportions.</summary>
public class Sprite : Widget
{
    string spriteName;
    Art? art;
    bool found;
    SpriteMode mode;
    Side fillFrom;
    float fill = 1;
    bool mirrored;

    public Sprite(string spriteName = "") => this.spriteName = spriteName;

    /// <summary>The picture's name in the library; empty for none.</summary>
    public string SpriteName
    {
        get => spriteName;
        set
        {
            if (spriteName == value) return;
            spriteName = value;
            found = false;
            PictureChanged();
        }
    }

    /// <summary>The picture itself, for one that was loaded elsewhere.</summary>
    public Art? Art
    {
        get
        {
            if (!found) (found, art) = (true, spriteName.Length == 0 ? null : Art.Find(spriteName));
            return art;
        }
        set
        {
            if (found && art == value) return;
            (found, art, spriteName) = (true, value, value?.Name ?? "");
            PictureChanged();
        }
    }

    public SpriteMode Mode
    {
        get => mode;
        set { if (mode != value) { mode = value; LookChanged(); } }
    }

    /// <summary>From 0 to 1; what a <see cref="SpriteMode.Filled"/> sprite shows.</summary>
    public float Fill
    {
        get => fill;
        set
        {
            value = Math.Clamp(value, 0, 1);
            if (fill == value) return;
            fill = value;
            LookChanged();
        }
    }

    /// <summary>The side from which it fills.</summary>
    public Side FillFrom
    {
        get => fillFrom;
        set { if (fillFrom != value) { fillFrom = value; LookChanged(); } }
    }

    /// <summary>Left and right exchanged.</summary>
    public bool Mirrored
    {
        get => mirrored;
        set { if (mirrored != value) { mirrored = value; LookChanged(); } }
    }

    /// <summary>Shows only the shape of the picture, in this colour.</summary>
    public Color? Silhouette { get; set { if (field != value) { field = value; LookChanged(); } } }

    protected override Vector2 Measure(float? fixedWidth, float? fixedHeight)
    {
        if (fixedWidth is { } width && fixedHeight is { } height) return new Vector2(width, height);
        var own = Art?.Size ?? Vector2.Zero;
        if (own is not { X: > 0, Y: > 0 }) return new Vector2(fixedWidth ?? 0, fixedHeight ?? 0);
        var isSliced = Art!.Slice != Vector4.Zero;
        if (fixedWidth is { } w) return new Vector2(w, isSliced ? own.Y : w * own.Y / own.X);
        if (fixedHeight is { } h) return new Vector2(isSliced ? own.X : h * own.X / own.Y, h);
        return own;
    }

    protected internal override void Paint(Painter painter, in Box box, Color tint)
    {
        if (Art is not { } picture) return;
        if (Silhouette is { } shape) picture = picture.Silhouette(shape);
        if (mirrored) painter.Matrix = Matrix3x2.CreateScale(-1, 1, box.Center) * painter.Matrix;
        if (mode == SpriteMode.Tiled) painter.DrawTiled(picture, box, tint);
        else if (mode == SpriteMode.Filled) PaintFilled(painter, picture, box, tint);
        else if (picture.Slice != Vector4.Zero) painter.DrawSliced(picture, box, tint);
        else painter.Draw(picture, box, tint);
    }

    void PaintFilled(Painter painter, Art picture, in Box box, Color tint)
    {
        if (fill <= 0) return;
        var part = fillFrom switch
        {
            Side.Left => new Box(0, 0, fill, 1),
            Side.Right => new Box(1 - fill, 0, fill, 1),
            Side.Top => new Box(0, 0, 1, fill),
            _ => new Box(0, 1 - fill, 1, fill),
        };
        var shown = new Box(box.X + part.X * box.Width, box.Y + part.Y * box.Height, part.Width * box.Width, part.Height * box.Height);
        painter.DrawPart(picture, part, shown, tint);
    }

    void PictureChanged()
    {
        // A sprite of fixed size only looks different; any other may have a new size.
        if (HasFixedSize) LookChanged();
        else SizeChanged();
    }
}
