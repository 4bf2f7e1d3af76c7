using System.Numerics;
using SkiaSharp;

namespace Engine;

public sealed partial class Art
{
    /// <summary>The shape is kept in squares of so many units.</summary>
    const int Grain = 4;

    readonly Lock shaping = new();
    byte[]? shape;

    /// <summary>Whether the picture shows something at a place, counted from its top left, or right beside it.</summary>
    public bool Shows(Vector2 place)
    {
        var (across, down) = ((int)Size.X / Grain + 1, (int)Size.Y / Grain + 1);
        lock (shaping) shape ??= Outline(across, down);
        var (x, y) = ((int)MathF.Floor(place.X / Grain), (int)MathF.Floor(place.Y / Grain));
        for (var i = Math.Max(0, x - 1); i <= Math.Min(across - 1, x + 1); i++)
            for (var j = Math.Max(0, y - 1); j <= Math.Min(down - 1, y + 1); j++)
                if (shape[j * across + i] > 128) return true;
        return false;
    }

    byte[] Outline(int across, int down)
    {
        using var bitmap = new SKBitmap(new SKImageInfo(across, down, SKColorType.Alpha8, SKAlphaType.Premul));
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear(SKColors.Transparent);
        canvas.Scale(1f / Grain);
        canvas.DrawPicture(Picture);
        canvas.Flush();
        var (opacity, row) = (new byte[across * down], bitmap.RowBytes);
        for (var y = 0; y < down; y++) bitmap.GetPixelSpan().Slice(y * row, across).CopyTo(opacity.AsSpan(y * across));
        return opacity;
    }
}
