using System.Numerics;
using SkiaSharp;

namespace Engine;

// How pictures come from the atlas to the screen.
public sealed partial class Painter
{
    static readonly SKSamplingOptions soft = new(SKFilterMode.Linear);

    /// <summary>A picture whose corners keep their size while edges and middle stretch.</summary>
    public void DrawSliced(Art art, in Box box, Color tint)
    {
        if (!(box.Width > 0 && box.Height > 0)) return;
        var scale = Scale;
        var frame = Frame(box, sharesEdges: true, out var isSeen);
        if (!isSeen || Atlas.Find(art, art.Size.X * scale.X, art.Size.Y * scale.Y) is not { } print) return;
        var inUnits = IsTurned ? Vector2.One : scale;
        var x = new Cuts(art.Slice.X, art.Slice.Z, art.Size.X, print.Width, inUnits.X, frame.Left, frame.Right);
        var y = new Cuts(art.Slice.Y, art.Slice.W, art.Size.Y, print.Height, inUnits.Y, frame.Top, frame.Bottom);
        var paint = paints.Image(tint.WithAlpha(tint.A * Alpha), smooth: false);
        var shrink = Math.Min(x.Shrink, y.Shrink);
        for (var column = 0; column < 3; column++)
            for (var row = 0; row < 3; row++)
            {
                var (fromX, toX) = x.Part(column, shrink);
                var (fromY, toY) = y.Part(row, shrink);
                Copy(print, new SKRect(fromX.X, fromY.X, fromX.Y, fromY.Y), new SKRect(toX.X, toY.X, toX.Y, toY.Y), paint);
            }
    }

    /// <summary>A picture repeated at its own size.</summary>
    public void DrawTiled(Art art, in Box box, Color tint)
    {
        if (!(box.Width > 0 && box.Height > 0 && art.Size.X > 0 && art.Size.Y > 0)) return;
        // Every tile is a whole number of pixels, so that all are alike and none leaves a gap.
        var step = IsTurned ? art.Size : new Vector2(Whole(art.Size.X, Matrix.M11), Whole(art.Size.Y, Matrix.M22));
        for (var x = 0f; x < box.Width; x += step.X)
            for (var y = 0f; y < box.Height; y += step.Y)
            {
                var shown = Vector2.Min(step, new Vector2(box.Width - x, box.Height - y));
                DrawPart(art, new Box(0, 0, shown.X / step.X, shown.Y / step.Y), new Box(box.X + x, box.Y + y, shown.X, shown.Y), tint);
            }

        static float Whole(float length, float scale) => Painter.Whole(length * MathF.Abs(scale)) / MathF.Abs(scale);
    }

    /// <param name="whole">Where all of the thing would be.</param>
    /// <param name="part">What is drawn of it, in shares of its size.</param>
    void Print(IPrintable thing, in Box whole, in Box part, Color tint)
    {
        var opacity = tint.A * Alpha;
        if (opacity < 1 / 512f) return;
        var frame = Frame(whole, sharesEdges: false, out var isSeen);
        if (!isSeen) return;
        var isWhole = part == new Box(0, 0, 1, 1);
        if (Atlas.Find(thing, whole.Width * Scale.X, whole.Height * Scale.Y, IsTurned && isWhole) is not { } print) return;
        if (print.IsLoose && IsTurned && isWhole)
        {
            CopyLoose(print, frame, paints.Image(tint.WithAlpha(opacity), smooth: false));
            return;
        }

        var to = new SKRect(
            frame.Left + part.X * frame.Width, frame.Top + part.Y * frame.Height,
            frame.Left + part.Right * frame.Width, frame.Top + part.Top * frame.Height);
        if (!IsTurned && Snaps) to = new SKRect(Round(to.Left), Round(to.Top), Round(to.Right), Round(to.Bottom));
        var (scaleX, scaleY) = (print.Width / frame.Width, print.Height / frame.Height);
        var from = new SKRect(
            (to.Left - frame.Left) * scaleX, (to.Top - frame.Top) * scaleY,
            (to.Right - frame.Left) * scaleX, (to.Bottom - frame.Top) * scaleY);
        Copy(print, from, to, paints.Image(tint.WithAlpha(opacity), smooth: IsTurned && print.IsCut));
    }

    /// <summary>
    /// Makes the canvas ready and gives a box in its coordinates: pixels, mirrored if need be, as long as it is upright, and otherwise units.
    /// </summary>
    SKRect Frame(in Box box, bool sharesEdges, out bool isSeen)
    {
        if (IsTurned)
        {
            isSeen = IsNear(box);
            if (isSeen) _ = Canvas;
            return Rect(box);
        }
        var frame = ToPixels(box, sharesEdges);
        isSeen = frame.Right > sight.Left && frame.Bottom > sight.Top && frame.Left < sight.Right && frame.Top < sight.Bottom && frame.Width > 0 && frame.Height > 0;
        if (!isSeen) return frame;
        if (Matrix.M11 > 0 && Matrix.M22 > 0) _ = Pixels;
        else
        {
            var (flipX, flipY) = (Matrix.M11 < 0, Matrix.M22 < 0);
            canvas!.SetMatrix(new SKMatrix(
                flipX ? -1 : 1, 0, flipX ? frame.Left + frame.Right : 0,
                0, flipY ? -1 : 1, flipY ? frame.Top + frame.Bottom : 0, 0, 0, 1));
            countsPixels = false;
        }
        return frame;
    }

    /// <summary>How many pixels a unit is wide and high.</summary>
    Vector2 Scale => IsTurned
        ? new Vector2(new Vector2(Matrix.M11, Matrix.M12).Length(), new Vector2(Matrix.M21, Matrix.M22).Length())
        : new Vector2(MathF.Abs(Matrix.M11), MathF.Abs(Matrix.M22));

    /// <summary>Whether a turned box may be in sight.</summary>
    bool IsNear(in Box box)
    {
        var middle = Vector2.Transform(box.Center, Matrix);
        var reach = Vector2.TransformNormal(box.Size / 2, Matrix).Length() + Vector2.TransformNormal(new Vector2(box.Width, -box.Height) / 2, Matrix).Length();
        return middle.X + reach > sight.Left && middle.Y + reach > sight.Top && middle.X - reach < sight.Right && middle.Y - reach < sight.Bottom;
    }

    /// <summary>The empty pixels around the print make its edge soft.</summary>
    void CopyLoose(Print print, SKRect to, SKPaint paint)
    {
        ref var tile = ref print.Tiles[0];
        SKRect from = print.PlaceOnPage(tile);
        // Up to the middle of those pixels, since beyond it their neighbours on the page would shine through.
        from.Inflate(-0.5f, -0.5f);
        to.Inflate((from.Width / print.Width - 1) / 2 * to.Width, (from.Height / print.Height - 1) / 2 * to.Height);
        if (tile.Image is { } image) canvas!.DrawImage(image, SKRect.Inflate(image.Info.Rect, -0.5f, -0.5f), to, soft, paint);
        else canvas!.DrawImage(tile.Page!.Image, from, to, soft, paint);
    }

    /// <summary>Draws a part of a print (in its pixels) into a rectangle of the canvas.</summary>
    void Copy(Print print, in SKRect from, in SKRect to, SKPaint paint)
    {
        if (!(from.Width > 0 && from.Height > 0 && to.Width > 0 && to.Height > 0)) return;
        var (scaleX, scaleY) = (to.Width / from.Width, to.Height / from.Height);
        var way = to.Location - from.Location;
        var keepsPixels = countsPixels && to.Size == from.Size && float.IsInteger(way.X) && float.IsInteger(way.Y);
        foreach (ref var tile in print.Tiles.AsSpan())
        {
            var (left, top) = (Math.Max(from.Left, tile.X), Math.Max(from.Top, tile.Y));
            var (right, bottom) = (Math.Min(from.Right, tile.X + tile.Width), Math.Min(from.Bottom, tile.Y + tile.Height));
            if (right <= left || bottom <= top) continue;
            var place = new SKRect(
                to.Left + (left - from.Left) * scaleX, to.Top + (top - from.Top) * scaleY,
                to.Left + (right - from.Left) * scaleX, to.Top + (bottom - from.Top) * scaleY);
            // Skia copies a whole image that keeps its pixels, but looks up each one of a part. Tiles that stretch need what lies around them.
            if (tile.Image is { } whole && !print.IsLoose && right - left == tile.Width && bottom - top == tile.Height && (keepsPixels || print.Tiles.Length == 1))
            {
                canvas!.DrawImage(whole, place, soft, paint);
                continue;
            }
            var (x, y) = (tile.Place.X - tile.X, tile.Place.Y - tile.Y);
            canvas!.DrawImage(tile.Page!.Image, new SKRect(left + x, top + y, right + x, bottom + y), place, soft, paint);
        }
    }

    /// <summary>Where a nine-slice is cut along one side: in the print, always on whole pixels, and on the canvas.</summary>
    readonly struct Cuts
    {
        readonly float first, last, end, near, far, from, to;

        public Cuts(float before, float after, float length, int pixels, float scale, float from, float to)
        {
            // The cuts lie inside the part that stretches, which is a pixel wide at least.
            (first, last, end) = (MathF.Ceiling(before * pixels / length), pixels - MathF.Ceiling(after * pixels / length), pixels);
            if (last <= first) last = (first = Math.Clamp(first, 1, pixels) - 1) + 1;
            var perPixel = length * scale / pixels;
            if (MathF.Abs(perPixel - 1) * pixels < 1.1f) perPixel = 1;
            (near, far, this.from, this.to) = (first * perPixel, (pixels - last) * perPixel, from, to);
        }

        /// <summary>By how much the corners have to shrink to find room.</summary>
        public float Shrink => Math.Min(1, (to - from) / (near + far));

        // What stretches is taken from the middles of its first and last pixel, or the corners would run into it.
        public (Vector2 From, Vector2 To) Part(int part, float shrink) => part switch
        {
            0 => (new(0, first), new(from, from + near * shrink)),
            1 => (new(first + 0.49f, last - 0.49f), new(from + near * shrink, to - far * shrink)),
            _ => (new(last, end), new(to - far * shrink, to)),
        };
    }
}
