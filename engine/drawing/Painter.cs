using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>Draws one frame. Places are in the units of the current matrix, x to the right and y DOWN, like the pictures themselves.</summary>
public sealed partial class Painter
{
    SKCanvas? canvas;

    /// <summary>From the units of the next things drawn to pixels of the picture (y down).</summary>
    public Matrix3x2 Matrix = Matrix3x2.Identity;

    /// <summary>Multiplies the opacity of all that is drawn next.</summary>
    public float Alpha = 1;

    /// <summary>Starts a picture that fills a surface.</summary>
    public void Begin(SKSurface surface)
    {
        canvas = surface.Canvas;
        canvas.ResetMatrix();
        canvas.Clear(SKColors.Black);
        (Matrix, Alpha) = (Matrix3x2.Identity, 1);
    }

    /// <summary>Brings all that was drawn to the surface.</summary>
    public void End() => canvas = null;

    /// <summary>A picture stretched into a box.</summary>
    public void Draw(Art art, in Box box, Color tint) => DrawPart(art, new Box(0, 0, 1, 1), box, tint);

    /// <summary>A part of a picture (in shares of its size, 0 to 1) stretched into a box: filled bars, tiles, scrolled layers.</summary>
    public void DrawPart(Art art, in Box part, in Box box, Color tint)
    {
        if (box.Width <= 0 || box.Height <= 0 || part.Width <= 0 || part.Height <= 0) return;
        var canvas = Canvas;
        canvas.Save();
        canvas.ClipRect(Rect(box), SKClipOperation.Intersect, antialias: false);
        canvas.Translate(box.X, box.Y);
        canvas.Scale(box.Width / part.Width / art.Size.X, box.Height / part.Height / art.Size.Y);
        canvas.Translate(-part.X * art.Size.X, -part.Y * art.Size.Y);
        if (tint == Color.White && Alpha == 1) canvas.DrawPicture(art.Picture);
        else
        {
            using var tinted = SKColorFilter.CreateBlendMode(Skia(tint with { A = 1 }), SKBlendMode.Modulate);
            using var paint = new SKPaint { Color = Skia(Color.White.WithAlpha(tint.A * Alpha)), ColorFilter = tinted };
            canvas.DrawPicture(art.Picture, paint);
        }
        canvas.Restore();
    }

    /// <summary>A picture whose corners keep their size while edges and middle stretch.</summary>
    public void DrawSliced(Art art, in Box box, Color tint)
    {
        ReadOnlySpan<float> fromX = [0, art.Slice.X, art.Size.X - art.Slice.Z, art.Size.X], toX = [box.X, box.X + art.Slice.X, box.Right - art.Slice.Z, box.Right];
        ReadOnlySpan<float> fromY = [0, art.Slice.Y, art.Size.Y - art.Slice.W, art.Size.Y], toY = [box.Y, box.Y + art.Slice.Y, box.Top - art.Slice.W, box.Top];
        for (var x = 0; x < 3; x++)
            for (var y = 0; y < 3; y++)
                DrawPart(art,
                    new Box(fromX[x] / art.Size.X, fromY[y] / art.Size.Y, (fromX[x + 1] - fromX[x]) / art.Size.X, (fromY[y + 1] - fromY[y]) / art.Size.Y),
                    new Box(toX[x], toY[y], toX[x + 1] - toX[x], toY[y + 1] - toY[y]), tint);
    }

    /// <summary>A picture repeated at its own size.</summary>
    public void DrawTiled(Art art, in Box box, Color tint)
    {
        PushClip(box);
        for (var x = box.X; x < box.Right; x += art.Size.X)
            for (var y = box.Y; y < box.Top; y += art.Size.Y)
                Draw(art, new Box(x, y, art.Size.X, art.Size.Y), tint);
        PopClip();
    }

    /// <summary>A laid-out text with its top left corner at a place.</summary>
    public void Draw(TextLayout text, Vector2 at, Color tint) => text.Paint(Canvas, at, tint.WithAlpha(tint.A * Alpha));

    public void Fill(in Box box, Color color, float radius = 0)
    {
        using var paint = new SKPaint { Color = Skia(color.WithAlpha(color.A * Alpha)), IsAntialias = true };
        Canvas.DrawRoundRect(Rect(box), radius, radius, paint);
    }

    /// <summary>Hides what is drawn outside a box, until the matching <see cref="PopClip"/>.</summary>
    public void PushClip(in Box box)
    {
        Canvas.Save();
        canvas!.ClipRect(Rect(box), SKClipOperation.Intersect, antialias: true);
    }

    public void PopClip() => canvas!.Restore();

    /// <summary>Skia's own canvas, with the matrix set, for the few things that need it (shapes, trails, particles).</summary>
    public SKCanvas Canvas
    {
        get
        {
            if (canvas is null) throw new InvalidOperationException("Nothing is being drawn");
            canvas.SetMatrix(new SKMatrix(Matrix.M11, Matrix.M21, Matrix.M31, Matrix.M12, Matrix.M22, Matrix.M32, 0, 0, 1));
            return canvas;
        }
    }

    internal static SKColor Skia(Color color) => new(color.ToArgb());

    static SKRect Rect(in Box box) => new(box.X, box.Y, box.Right, box.Top);
}
