/*
 * Draws one picture centred and cropped behind rounded corners with an ink outline, and nothing
 * while no picture is set.
 */
using Engine;
using SkiaSharp;

namespace Brindlecove;

/// <summary>A picture that fills its box, whatever its shape, behind round corners and an outline.</summary>
public sealed class RoundPicture : Widget
{
    const float Radius = 20;

    static readonly SKPaint edge = new() { IsAntialias = true, IsStroke = true, StrokeWidth = 4, Color = new(Styles.Ink.ToArgb()) };

    public Art? Art { get; set { field = value; LookChanged(); } }

    protected override void Paint(Painter painter, in Engine.Box box, Color tint)
    {
        if (Art is not { } art) return;
        var fades = tint.A < 1;
        if (fades) painter.PushFade(box, tint.A);
        var canvas = painter.Canvas;
        // Two units in is half the stroke of 4, so the outline stays within the box.
        using var frame = new SKRoundRect(SKRect.Create(box.X + 2, box.Y + 2, box.Width - 4, box.Height - 4), Radius);
        canvas.Save();
        canvas.ClipRoundRect(frame, SKClipOperation.Intersect, true);
        // The larger ratio covers the box: a picture of 100 by 100 in a box of 200 by 100 is
        // scaled by 2 and loses 50 at top and bottom.
        var scale = Math.Max(box.Width / art.Size.X, box.Height / art.Size.Y);
        canvas.Translate(box.Center.X - art.Size.X / 2 * scale, box.Center.Y - art.Size.Y / 2 * scale);
        canvas.Scale(scale);
        canvas.DrawPicture(art.Picture);
        canvas.Restore();
        canvas.DrawRoundRect(frame, edge);
        if (fades) painter.PopFade();
    }
}
