using System.Numerics;

namespace Engine;

public class TweenScale : Tween
{
    public Vector3 From { get; set; } = Vector3.One;
    public Vector3 To { get; set; } = Vector3.One;

    protected override void Apply(float share) => Node.Scale = Vector3.Lerp(From, To, share);
}

/// <summary>Turns its node; degrees about x, y and z.</summary>
public class TweenRotation : Tween
{
    public Vector3 From { get; set; }
    public Vector3 To { get; set; }

    protected override void Apply(float share) => Node.Angles = Vector3.Lerp(From, To, share);
}

/// <summary>Fades its node with all below: the widget or figure on it, or a panel that it makes for a node without one.</summary>
public class TweenAlpha : Tween
{
    public float From { get; set; } = 1;
    public float To { get; set; } = 1;

    protected override void Apply(float share)
    {
        var target = Target(Node);
        target.Color = target.Color.WithAlpha(From + (To - From) * share);
    }

    internal static IColored Target(Node node) => node.Get<IColored>() ?? node.Add(new Panel());
}

public class TweenWidth : Tween
{
    public float From { get; set; }
    public float To { get; set; }

    protected override void Apply(float share)
    {
        if (Node.Get<Widget>() is { } widget) widget.Width = From + (To - From) * share;
    }
}
