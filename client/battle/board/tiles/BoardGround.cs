using System.Numerics;
using Engine;
using SkiaSharp;

namespace Brindlecove;

/// <summary>Draws what lies below the gems: the squares, and a frame that follows every hole.</summary>
public static class BoardGround
{
    /// <summary>How far the frame reaches over the cells.</summary>
    public const float Rim = 17;

    const float Cell = PZPuzzleManager.SPACE_SIZE;

    /// <summary>From the outside to the inside: how far each layer reaches, how far up it is moved, and its colour.</summary>
    static readonly (float Reach, float Up, uint Color)[] layers =
        [(17, 0, 0x2a1a3e), (13, 0, 0xc98f5e), (13, 2.5f, 0xf2c48d), (5.5f, 0, 0xc98f5e), (3.5f, 0, 0xfff3da)];

    /// <summary>The board with these holes.</summary>
    /// <param name="isHole">Whether there is neither a square nor a board in a cell, counted from the lower left.</param>
    /// <param name="isPassage">Whether gems only fall through.</param>
    public static Art Draw(int width, int height, Func<int, int, bool> isHole, Func<int, int, bool> isPassage) => Record(width, height, "board", canvas =>
    {
        using var shape = ShapeOf(width, height, isHole);
        foreach (var (reach, up, color) in layers)
        {
            using var paint = new SKPaint { IsAntialias = true, Style = SKPaintStyle.StrokeAndFill, StrokeJoin = SKStrokeJoin.Round, StrokeWidth = reach * 2, Color = Ink(color) };
            canvas.Save();
            canvas.Translate(0, -up);
            canvas.DrawPath(shape, paint);
            canvas.Restore();
        }
        var (light, dark) = (Art.Find("lightboardsquare").Picture, Art.Find("darkboardsquare").Picture);
        for (var x = 0; x < width; x++)
            for (var y = 0; y < height; y++)
            {
                var (left, top) = (Rim + x * Cell, Rim + (height - 1 - y) * Cell);
                if (isHole(x, y)) continue;
                if (isPassage(x, y)) DrawPassage(canvas, left, top);
                else canvas.DrawPicture((x + y) % 2 == 0 ? light : dark, left, top);
            }
    });

    /// <summary>Only its shape, to lay a shade over it.</summary>
    public static Art Shade(int width, int height, Func<int, int, bool> isHole) => Record(width, height, "boardshade", canvas =>
    {
        using var shape = ShapeOf(width, height, isHole);
        using var paint = new SKPaint { IsAntialias = true, Color = Ink(0x2a1a3e) };
        canvas.DrawPath(shape, paint);
    });

    static Art Record(int width, int height, string name, Action<SKCanvas> draw)
    {
        var size = new Vector2(width * Cell + 2 * Rim, height * Cell + 2 * Rim);
        return new Art { Name = name, Size = size, Anchor = size / 2, Picture = Art.Record(size, draw) };
    }

    static SKPath ShapeOf(int width, int height, Func<int, int, bool> isHole) =>
        BoardOutline.Trace(width, height, isHole, (x, y) => new(Rim + x * Cell, Rim + (height - y) * Cell));

    // A shaft with arrows that point down.
    static void DrawPassage(SKCanvas canvas, float left, float top)
    {
        using var shaft = new SKPaint { IsAntialias = true, Color = Ink(0x2f2255) };
        using var arrow = new SKPaint { IsAntialias = true, Color = Ink(0x8270bd).WithAlpha(110), Style = SKPaintStyle.Stroke, StrokeWidth = 5, StrokeCap = SKStrokeCap.Round, StrokeJoin = SKStrokeJoin.Round };
        canvas.DrawRoundRect(left + 1, top - 2, Cell - 2, Cell + 4, 5, 5, shaft);
        for (var i = 0; i < 2; i++)
        {
            using var lines = new SKPathBuilder();
            var (middle, y) = (left + Cell / 2, top + 18 + i * 20);
            lines.MoveTo(middle - 11, y);
            lines.LineTo(middle, y + 9);
            lines.LineTo(middle + 11, y);
            using var path = lines.Detach();
            canvas.DrawPath(path, arrow);
        }
    }

    static SKColor Ink(uint color) => new(color | 0xff000000);
}
