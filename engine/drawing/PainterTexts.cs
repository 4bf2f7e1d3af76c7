/*
 * Puts a laid-out text on the canvas in one of three ways. A turned text is drawn letter by letter
 * under the full matrix. An upright one is copied from the atlas if the layout rests and a print
 * is found, and otherwise drawn letter by letter from its corner in pixels.
 */
using System.Numerics;
using SkiaSharp;

namespace Engine;

// Texts are drawn letter by letter while they grow or change, and as one picture once they rest.
public sealed partial class Painter
{
    readonly SKPaint letters = PaintBox.New(smooth: true, SKStrokeJoin.Round);

    /// <summary>A laid-out text with its top left corner at a place.</summary>
    public void Draw(TextLayout text, Vector2 at, Color tint)
    {
        var opacity = tint.A * Alpha;
        // Less than this rounds to 0 of 255 steps, as 255 / 512 is 0.498.
        if (opacity < 1 / 512f) return;
        var room = ((IPrintable)text).Extent;
        var corner = at - text.Rim;
        if (IsTurned)
        {
            if (!IsNear(new Box(corner.X, corner.Y, room.X, room.Y))) return;
            var turned = Canvas;
            turned.Translate(at.X, at.Y);
            text.Draw(turned, letters, tint.WithAlpha(opacity));
            return;
        }
        var scale = new Vector2(Matrix.M11, Matrix.M22);
        var place = new Vector2(corner.X * scale.X + Matrix.M31, corner.Y * scale.Y + Matrix.M32);
        if (Snaps) place = new Vector2(Round(place.X), Round(place.Y));
        if (place.X > size.Width || place.Y > size.Height || place.X + room.X * scale.X < 0 || place.Y + room.Y * scale.Y < 0) return;

        if (scale is { X: > 0, Y: > 0 } && text.Rests(scale, tint.WithAlpha(1), opacity < 1)
            && Atlas.Find(text, MathF.Ceiling(room.X * scale.X), MathF.Ceiling(room.Y * scale.Y)) is { } print)
        {
            var whole = new SKRect(0, 0, print.Width, print.Height);
            // Resets the matrix and sets countsPixels, by which Copy tells whether pixels are kept
            // one to one.
            _ = Pixels;
            Copy(print, whole, SKRect.Create(place.X, place.Y, print.Width, print.Height), paints.Image(Color.White.WithAlpha(opacity), smooth: false));
            return;
        }
        // The origin lies a rim inside the corner: with a rim of 3 at scale 2, 6 pixels further
        // in.
        canvas!.SetMatrix(new SKMatrix(scale.X, 0, place.X + text.Rim.X * scale.X, 0, scale.Y, place.Y + text.Rim.Y * scale.Y, 0, 0, 1));
        // Otherwise Pixels would take this matrix for the identity and not reset it.
        countsPixels = false;
        text.Draw(canvas, letters, tint.WithAlpha(opacity));
    }
}
