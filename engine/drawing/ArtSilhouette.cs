/*
 * Makes single-colour versions of a picture and keeps one for each colour as long as the picture
 * itself lives; their lines are recorded only when first wanted.
 */
using System.Collections.Concurrent;
using SkiaSharp;

namespace Engine;

public sealed partial class Art
{
    readonly ConcurrentDictionary<Color, Art> silhouettes = new();

    /// <summary>The shape of the picture in a single colour.</summary>
    public Art Silhouette(Color color) => silhouettes.GetOrAdd(color, static (color, art) => new Art
    {
        Name = art.Name, Size = art.Size, Anchor = art.Anchor, Slice = art.Slice, Lines = () => art.Record(color),
    }, this);

    SKPicture Record(Color color) => Record(Size, canvas =>
    {
        // SrcIn takes the colour but keeps the picture's opacity. Through the layer, it acts on
        // the finished drawing at Restore.
        using var filter = SKColorFilter.CreateBlendMode(Painter.Skia(color), SKBlendMode.SrcIn);
        using var paint = new SKPaint { ColorFilter = filter };
        canvas.SaveLayer(paint);
        canvas.DrawPicture(Picture);
        canvas.Restore();
    });
}
