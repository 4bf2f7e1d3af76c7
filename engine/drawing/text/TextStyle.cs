using System.Numerics;

namespace Engine;

public enum TextAlign { Left, Center, Right }

/// <summary>How a text looks. Sizes in interface units.</summary>
public readonly record struct TextStyle(string Font, float Size)
{
    public Color Color { get; init; } = Color.White;

    /// <summary>Into which the colour goes over towards the foot of the letters; none for one colour.</summary>
    public Color? Foot { get; init; }

    /// <summary>Thickness of the outline round the letters; 0 for none.</summary>
    public float Outline { get; init; }
    public Color OutlineColor { get; init; } = Color.Black;
    public Vector2 Shadow { get; init; }
    public Color ShadowColor { get; init; } = Color.Black;
    public float LineSpacing { get; init; } = 1;

    public static TextStyle Default => new("Nunito", 20);

    /// <summary>How far apart lines are.</summary>
    public float LineHeight => Size * 1.3f * LineSpacing;
}
