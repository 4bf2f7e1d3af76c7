using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>Draws one frame. Places are in the units of the current matrix, x to the right and y DOWN, like the pictures themselves.</summary>
public sealed partial class Painter
{
    readonly PaintBox paints = new();
    SKCanvas? canvas;
    SKSurface? last;
    GRContext? card;
    Strips? strips;
    SKSizeI size;
    bool countsPixels;

    /// <summary>From the units of the next things drawn to pixels of the picture (y down).</summary>
    public Matrix3x2 Matrix = Matrix3x2.Identity;

    /// <summary>Multiplies the opacity of all that is drawn next.</summary>
    public float Alpha = 1;

    /// <summary>Edges of upright pictures come to lie on whole pixels, which keeps them sharp. What moves slowly is smoother without.</summary>
    public bool Snaps = true;

    /// <summary>Starts a picture that fills a surface.</summary>
    public void Begin(SKSurface surface)
    {
        if (surface != last) MoveTo(surface);
        // On the surface itself, which learns in this way that its pixels are about to change.
        surface.Canvas.DrawRect(0, 0, 1, 1, paints.Fill(Color.Black, smooth: false));
        canvas = strips?.Begin() ?? surface.Canvas;
        canvas.ResetMatrix();
        canvas.Clear(SKColors.Black);
        (Matrix, Alpha, Snaps, countsPixels, sight) = (Matrix3x2.Identity, 1, true, true, Everything);
        Atlas.Begin(card);
    }

    void MoveTo(SKSurface surface)
    {
        strips?.Dispose();
        (last, size, card) = (surface, surface.Canvas.DeviceClipBounds.Size, surface.Context as GRContext);
        using var pixels = surface.PeekPixels();
        strips = pixels is null ? null : new Strips(pixels);
    }

    /// <summary>Brings all that was drawn to the surface.</summary>
    public void End()
    {
        Atlas.End();
        card?.Flush();
        strips?.End();
        canvas = null;
    }

    /// <summary>A picture stretched into a box. What its tint has above 1 is white light on it.</summary>
    public void Draw(Art art, in Box box, Color tint) => DrawPart(art, new Box(0, 0, 1, 1), box, tint);

    /// <summary>A picture with its anchor at a place.</summary>
    public void Draw(Art art, Vector2 at, Color tint) => Draw(art, new Box(at.X - art.Anchor.X, at.Y - art.Anchor.Y, art.Size.X, art.Size.Y), tint);

    /// <summary>A part of a picture (in shares of its size, 0 to 1) stretched into a box: filled bars, tiles, scrolled layers.</summary>
    public void DrawPart(Art art, in Box part, in Box box, Color tint)
    {
        if (!(box.Width > 0 && box.Height > 0 && part.Width > 0 && part.Height > 0)) return;
        var (wide, high) = (box.Width / part.Width, box.Height / part.Height);
        Print(art, new Box(box.X - part.X * wide, box.Y - part.Y * high, wide, high), part, tint);
    }

    public void Fill(in Box box, Color color, float radius = 0)
    {
        var paint = paints.Fill(color.WithAlpha(color.A * Alpha), IsTurned || radius > 0);
        if (IsTurned) Canvas.DrawRoundRect(Rect(box), radius, radius, paint);
        else Pixels.DrawRoundRect(ToPixels(box), radius * Scale.X, radius * Scale.Y, paint);
    }

    /// <summary>Hides what is drawn outside a box, until the matching <see cref="PopClip"/>.</summary>
    public void PushClip(in Box box)
    {
        if (IsTurned)
        {
            Canvas.Save();
            Canvas.ClipRect(Rect(box), SKClipOperation.Intersect, antialias: true);
            return;
        }
        Pixels.Save();
        Pixels.ClipRect(ToPixels(box), SKClipOperation.Intersect, antialias: false);
    }

    public void PopClip()
    {
        canvas!.Restore();
        countsPixels = false;
    }

    /// <summary>
    /// Fades all that is drawn into this box until the matching <see cref="PopFade"/> as one picture: what lies below other things does not
    /// shine through them.
    /// </summary>
    public void PushFade(in Box box, float alpha) => Canvas.SaveLayer(Rect(box), paints.Fill(Color.White.WithAlpha(alpha), smooth: false));

    public void PopFade() => PopClip();

    /// <summary>Skia's own canvas, with the matrix set, for the few things that need it (shapes, trails, particles).</summary>
    public SKCanvas Canvas
    {
        get
        {
            if (canvas is null) throw new InvalidOperationException("Nothing is being drawn");
            canvas.SetMatrix(new SKMatrix(Matrix.M11, Matrix.M21, Matrix.M31, Matrix.M12, Matrix.M22, Matrix.M32, 0, 0, 1));
            countsPixels = false;
            return canvas;
        }
    }

    /// <summary>The canvas with its places counted in pixels.</summary>
    SKCanvas Pixels
    {
        get
        {
            if (canvas is null) throw new InvalidOperationException("Nothing is being drawn");
            if (!countsPixels) canvas.ResetMatrix();
            countsPixels = true;
            return canvas;
        }
    }

    bool IsTurned => Matrix.M12 != 0 || Matrix.M21 != 0;

    /// <summary>
    /// An upright box on the surface, in whole pixels. Neighbours that share their edges leave no gap, but get a pixel more or less from
    /// place to place; otherwise a box has the same size everywhere.
    /// </summary>
    SKRect ToPixels(in Box box, bool sharesEdges = true)
    {
        var (left, right) = (box.X * Matrix.M11 + Matrix.M31, box.Right * Matrix.M11 + Matrix.M31);
        var (top, bottom) = (box.Y * Matrix.M22 + Matrix.M32, box.Top * Matrix.M22 + Matrix.M32);
        if (left > right) (left, right) = (right, left);
        if (top > bottom) (top, bottom) = (bottom, top);
        if (!Snaps) return new SKRect(left, top, right, bottom);
        if (sharesEdges) return new SKRect(Round(left), Round(top), Round(right), Round(bottom));
        return SKRect.Create(Round(left), Round(top), Whole(right - left), Whole(bottom - top));
    }

    // Halves go up everywhere, or neighbours would part there.
    static float Round(float value) => MathF.Floor(value + 0.5f);

    /// <summary>A length in whole pixels: rather one too many than a gap, but not for what a float makes of a whole number.</summary>
    internal static float Whole(float length) => MathF.Ceiling(length - 0.01f);

    internal static SKColor Skia(Color color) => new(color.ToArgb());

    static SKRect Rect(in Box box) => new(box.X, box.Y, box.Right, box.Top);
}
