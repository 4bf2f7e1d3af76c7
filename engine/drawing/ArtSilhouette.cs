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

    SKPicture Record(Color color)
    {
        using var recorder = new SKPictureRecorder();
        using var filter = SKColorFilter.CreateBlendMode(Painter.Skia(color), SKBlendMode.SrcIn);
        using var paint = new SKPaint { ColorFilter = filter };
        var canvas = recorder.BeginRecording(SKRect.Create(Size.X, Size.Y));
        canvas.SaveLayer(paint);
        canvas.DrawPicture(Picture);
        canvas.Restore();
        return recorder.EndRecording();
    }
}
