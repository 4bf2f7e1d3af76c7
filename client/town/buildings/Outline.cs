/*
 * Draws the picture's white silhouette twelve times in the tint, each shifted 7 units another way,
 * so a rim shows where the picture in front leaves it uncovered.
 */
using System.Numerics;
using Engine;

namespace Brindlecove;

/// <summary>A bright line around a picture in the world.</summary>
sealed class Outline(WorldSprite picture) : Visual
{
    const float Thickness = 7;

    static readonly Vector2[] ways = [.. Enumerable.Range(0, 12).Select(i => new Vector2(MathF.Cos(i * MathF.Tau / 12), MathF.Sin(i * MathF.Tau / 12)) * Thickness)];

    protected override float Reach => picture.Art is { } art ? Math.Max(art.Size.X, art.Size.Y) + Thickness : 0;

    protected override void Paint(Painter painter, Color tint)
    {
        if (picture.Art is not { } art) return;
        var shape = art.Silhouette(Color.White);
        // Subtracting the anchor lines each copy up with the picture; way 0 then shifts it by (7,
        // 0).
        foreach (var way in ways) painter.Draw(shape, new Box(way.X - art.Anchor.X, way.Y - art.Anchor.Y, art.Size.X, art.Size.Y), tint);
    }
}
