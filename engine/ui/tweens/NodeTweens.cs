using System.Numerics;

namespace Engine;

/// <summary>Starts motions from how a node is now: <c>node.FadeTo(0, 0.3f).Then(Close)</c>. Routines can wait for them.</summary>
public static class NodeTweens
{
    public static TweenPosition MoveTo(this Node node, Vector2 place, float seconds) =>
        node.MoveTo(new Vector3(place, node.Position.Z), seconds);

    public static TweenPosition MoveTo(this Node node, Vector3 place, float seconds) => Move(node, place, null, 0, seconds);

    /// <summary>Along a smooth curve through these places.</summary>
    public static TweenPosition MoveAlong(this Node node, IReadOnlyList<Vector3> path, float seconds) =>
        Move(node, path.Count > 0 ? path[^1] : node.Position, path, 0, seconds);

    /// <summary>Up and down again, on the spot.</summary>
    public static TweenPosition Jump(this Node node, float height, float seconds) => Move(node, node.Position, null, height, seconds);

    public static TweenScale ScaleTo(this Node node, float scale, float seconds) => node.ScaleTo(new Vector3(scale, scale, 1), seconds);

    public static TweenScale ScaleTo(this Node node, Vector3 scale, float seconds)
    {
        var tween = node.GetOrAdd<TweenScale>();
        (tween.From, tween.To) = (node.Scale, scale);
        tween.Begin(seconds);
        return tween;
    }

    /// <summary>To this angle in degrees, against the clock.</summary>
    public static TweenRotation TurnTo(this Node node, float angle, float seconds) => node.TurnTo(new Vector3(0, 0, angle), seconds);

    public static TweenRotation TurnTo(this Node node, Vector3 angles, float seconds)
    {
        var tween = node.GetOrAdd<TweenRotation>();
        (tween.From, tween.To) = (node.Angles, angles);
        tween.Begin(seconds);
        return tween;
    }

    public static TweenAlpha FadeTo(this Node node, float alpha, float seconds)
    {
        var tween = node.GetOrAdd<TweenAlpha>();
        var toSameEnd = tween.To == alpha;
        (tween.From, tween.To) = (TweenAlpha.Target(node).Color.A, alpha);
        tween.Begin(seconds, toSameEnd);
        return tween;
    }

    public static TweenWidth WidthTo(this Node node, float width, float seconds)
    {
        var tween = node.GetOrAdd<TweenWidth>();
        (tween.From, tween.To) = (node.Get<Widget>()?.Width ?? 0, width);
        tween.Begin(seconds);
        return tween;
    }

    /// <summary>Stops every motion that was begun on the node or below it, where it is. What moves by itself, as its tree was written, goes on.</summary>
    public static void StopTweens(this Node node)
    {
        foreach (var component in node.Components)
            if (component is Tween tween) tween.StopBegun();
        foreach (var child in node.Children) child.StopTweens();
    }

    static TweenPosition Move(Node node, Vector3 to, IReadOnlyList<Vector3>? path, float height, float seconds)
    {
        var tween = node.GetOrAdd<TweenPosition>();
        (tween.From, tween.To, tween.Path, tween.Height, tween.InWorld) = (node.Position, to, path, height, false);
        tween.Begin(seconds);
        return tween;
    }
}
