using Engine;
using SkiaSharp;

namespace Brindlecove;

/// <summary>A building on a patch of grass, no larger than its room.</summary>
public sealed class BuildingPicture : Widget
{
    static readonly SKPaint grass = new() { IsAntialias = true };

    readonly Sprite picture;

    public BuildingPicture(string building, float width = 184, float height = 168)
    {
        Size = new(width, height);
        picture = new Sprite { Pivot = Pivots.Bottom, Bottom = 0 };
        Children.Add(picture);
        Building = building;
    }

    public string Building
    {
        get => picture.SpriteName;
        set
        {
            picture.SpriteName = value;
            picture.Within(Width * 0.88f, Height);
        }
    }

    /// <summary>For one that cannot be had now: only its shape, on no grass.</summary>
    public bool Dark { get => picture.Silhouette is not null; set => picture.Silhouette = value ? Styles.Grey : null; }

    protected override void Paint(Painter painter, in Engine.Box box, Color tint)
    {
        if (Dark) return;
        grass.Color = (Styles.Grass * tint).ToArgb();
        painter.Canvas.DrawOval(box.Center.X, box.Top - box.Height * 0.22f, box.Width / 2, box.Height * 0.2f, grass);
    }
}
