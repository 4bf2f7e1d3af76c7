using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>A picture of the library as vectors, with its size and marks in interface units. Asked for by name, read once.</summary>
public sealed partial class Art : IPrintable
{
    readonly Lazy<SKPicture> lines = new(() => Nothing.Picture);

    public Art() { }

    /// <summary>A picture whose lines are read when they are first wanted.</summary>
    [SetsRequiredMembers]
    internal Art(string name, in ArtMarks marks, Func<SKPicture> read)
    {
        (Name, Size, Anchor, Slice) = (name, marks.Size, marks.Anchor, marks.Slice);
        (Cell, Sign, Lettering, Pivot) = (marks.Cell, marks.Sign, marks.Lettering, marks.Pivot);
        lines = new Lazy<SKPicture>(read);
    }

    public required string Name { get; init; }

    /// <summary>Size on a screen 640 units high.</summary>
    public required Vector2 Size { get; init; }

    /// <summary>The point that stands on the ground or touches its target, from the top left.</summary>
    public Vector2 Anchor { get; init; }

    /// <summary>Nine-slice margins: left, top, right, bottom; none when the picture is drawn whole.</summary>
    public Vector4 Slice { get; init; }

    /// <summary>For things that have their place in the town: where that is, in cells.</summary>
    public Vector2 Cell { get; init; }

    /// <summary>For pieces of the map: the middle of the sign on it.</summary>
    public Vector2 Sign { get; init; }

    /// <summary>For signs: the room for lettering.</summary>
    public Box Lettering { get; init; }

    /// <summary>For a part of a picture that moves: the point around which it does, from its own top left.</summary>
    public Vector2 Pivot { get; init; }

    public SKPicture Picture { get => lines.Value; init => lines = new Lazy<SKPicture>(value); }

    /// <summary>In place of a picture: draws it when it is first wanted, on whichever thread that is.</summary>
    public Func<SKPicture> Lines { init => lines = new Lazy<SKPicture>(value); }

    Vector2 IPrintable.Extent => Size;

    void IPrintable.Draw(SKCanvas canvas, int width, int height)
    {
        canvas.Scale(width / Size.X, height / Size.Y);
        canvas.DrawPicture(Picture);
    }
}
