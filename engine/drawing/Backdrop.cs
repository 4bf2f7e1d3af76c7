using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>
/// What fills the whole picture behind everything else and only moves with the camera. It is kept from frame to frame: when the camera
/// moves, what was in sight is shifted, and only what comes into sight is painted.
/// </summary>
public sealed class Backdrop(Action<Painter> paint) : IDisposable
{
    Sheet? kept, spare;
    GRContext? card;
    SKSizeI size;
    Matrix3x2 matrix;
    bool isSharp;

    public void Dispose()
    {
        kept?.Dispose();
        spare?.Dispose();
        (kept, spare) = (null, null);
    }

    internal void Draw(Painter painter, SKCanvas canvas, GRContext? card, SKSizeI size)
    {
        if (kept is null || this.card != card || this.size != size) Start(card, size);
        if (!isSharp || painter.Matrix != matrix) Follow(painter);
        kept!.Show(canvas, 0, 0);
    }

    void Start(GRContext? card, SKSizeI size)
    {
        Dispose();
        (this.card, this.size, isSharp) = (card, size, false);
        (kept, spare) = (new Sheet(card, size), new Sheet(card, size));
    }

    void Follow(Painter painter)
    {
        var way = painter.Matrix.Translation - matrix.Translation;
        var isShifted = isSharp && painter.Matrix == matrix with { M31 = painter.Matrix.M31, M32 = painter.Matrix.M32 }
            && float.IsInteger(way.X) && float.IsInteger(way.Y) && MathF.Abs(way.X) < size.Width && MathF.Abs(way.Y) < size.Height;
        // Should it break off, the next frame paints all of it.
        (matrix, isSharp) = (painter.Matrix, false);
        var isComplete = true;
        var canvas = spare!.Begin();
        if (isShifted)
        {
            kept!.Show(canvas, way.X, way.Y);
            var (x, y) = ((int)way.X, (int)way.Y);
            if (y != 0) Paint(0, y > 0 ? 0 : size.Height + y, size.Width, Math.Abs(y));
            if (x != 0) Paint(x > 0 ? 0 : size.Width + x, 0, Math.Abs(x), size.Height);
        }
        else Paint(0, 0, size.Width, size.Height);
        spare.End();
        (kept, spare, isSharp) = (spare, kept, isComplete);

        void Paint(int left, int top, int width, int height) => isComplete &= painter.PaintOn(canvas, SKRectI.Create(left, top, width, height), paint);
    }
}
