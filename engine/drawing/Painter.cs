using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>
/// Draws one frame. Pictures come from atlases and are gathered into few calls; whatever else is drawn keeps its place
/// between them. Places are in the units of the current matrix, x to the right and y DOWN, like the pictures themselves.
/// </summary>
public sealed partial class Painter
{
    /// <summary>From the units of the next things drawn to pixels of the picture (y down).</summary>
    public Matrix3x2 Matrix = Matrix3x2.Identity;

    /// <summary>Multiplies the opacity of all that is drawn next.</summary>
    public float Alpha = 1;

    /// <summary>A picture stretched into a box.</summary>
    public void Draw(Art art, in Box box, Color tint) => throw new NotImplementedException();

    /// <summary>A part of a picture (in shares of its size, 0 to 1) stretched into a box: filled bars, tiles, scrolled layers.</summary>
    public void DrawPart(Art art, in Box part, in Box box, Color tint) => throw new NotImplementedException();

    /// <summary>A picture whose corners keep their size while edges and middle stretch.</summary>
    public void DrawSliced(Art art, in Box box, Color tint) => throw new NotImplementedException();

    /// <summary>A picture repeated at its own size.</summary>
    public void DrawTiled(Art art, in Box box, Color tint) => throw new NotImplementedException();

    /// <summary>A laid-out text with its top left corner at a place.</summary>
    public void Draw(TextLayout text, Vector2 at, Color tint) => throw new NotImplementedException();

    public void Fill(in Box box, Color color, float radius = 0) => throw new NotImplementedException();

    /// <summary>Hides what is drawn outside a box, until the matching <see cref="PopClip"/>.</summary>
    public void PushClip(in Box box) => throw new NotImplementedException();

    public void PopClip() => throw new NotImplementedException();

    /// <summary>Skia's own canvas, with the matrix set, for the few things that need it (shapes, trails, particles).</summary>
    public SKCanvas Canvas => throw new NotImplementedException();
}
