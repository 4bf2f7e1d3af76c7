using System.Numerics;

namespace Engine;

/// <summary>
/// The looks of something small that flies up in numbers: sparks, dust, confetti. Pairs are the lowest and the highest value; each speck
/// gets one in between, and one of the pictures. Lengths are units of the pictures.
/// </summary>
public sealed record Effect
{
    Art[]? art;

    public Effect(params string[] pictures) => Pictures = pictures;

    public string[] Pictures { get; init { field = value; art = null; } }

    /// <summary>How many fly up at once.</summary>
    public int Count { get; init; } = 8;

    /// <summary>How many a second where it goes on and on.</summary>
    public float Rate { get; init; } = 8;

    /// <summary>How long each is seen, in seconds.</summary>
    public Vector2 Life { get; init; } = new(0.5f, 1);

    /// <summary>The speed it starts with, a second.</summary>
    public Vector2 Speed { get; init; } = new(60, 160);

    /// <summary>The directions it starts in, in degrees counter-clockwise from the right.</summary>
    public Vector2 Directions { get; init; } = new(0, 360);

    /// <summary>How far from its source it may start.</summary>
    public float Spread { get; init; }

    public Vector2 Sizes { get; init; } = new(0.6f, 1);

    /// <summary>Falls faster and faster; below 0 it rises.</summary>
    public float Gravity { get; init; } = 300;

    /// <summary>How much of its speed the air takes, a second: things that burst out and then hang there have 5 and more.</summary>
    public float Drag { get; init; }

    /// <summary>Degrees it turns in a second, to either side.</summary>
    public float Spin { get; init; } = 180;

    /// <summary>How it is turned at first: any way, or upright, or in the direction in which it flies.</summary>
    public Bearing Bearing { get; init; }

    /// <summary>Size and opacity over its life.</summary>
    public Curve Growth { get; init; } = Curve.Through((0, 0.4f), (0.15f, 1), (1, 0.5f));
    public Curve Fading { get; init; } = Curve.Through((0, 1), (0.6f, 1), (1, 0));

    internal Art[] Art => art ??= [.. Pictures.Select(Engine.Art.Find)];
}

public enum Bearing { Any, Upright, Ahead }
