using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>A picture of the library as vectors, with its size and marks in interface units. Asked for by name, read once.</summary>
public sealed partial class Art
{
    public required string Name { get; init; }

    /// <summary>Size on a screen 640 units high.</summary>
    public required Vector2 Size { get; init; }

    /// <summary>The point that stands on the ground or touches its target, from the top left.</summary>
    public Vector2 Anchor { get; init; }

    /// <summary>Nine-slice margins: left, top, right, bottom; none when the picture is drawn whole.</summary>
    public Vector4 Slice { get; init; }

    public required SKPicture Picture { get; init; }
}
