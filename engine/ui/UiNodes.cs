using System.Numerics;

namespace Engine;

/// <summary>What the interface asks of the tree.</summary>
static class UiNodes
{
    public static Panel? RunningPanel(this Node node)
    {
        foreach (var component in node.Components)
            if (component is Panel { IsRunning: true } panel) return panel;
        return null;
    }

    /// <summary>The nearest running panel here or further up.</summary>
    public static Panel? PanelAbove(this Node start)
    {
        for (var node = start; node is not null; node = node.Parent)
            if (node.RunningPanel() is { } panel) return panel;
        return null;
    }

    /// <summary>Which of two nodes of one tree comes first as written: negative for this one.</summary>
    public static int CompareOrder(this Node a, Node b)
    {
        var (deepA, deepB) = (Deep(a), Deep(b));
        var (nodeA, nodeB) = (a, b);
        for (; deepA > deepB; deepA--) nodeA = nodeA.Parent!;
        for (; deepB > deepA; deepB--) nodeB = nodeB.Parent!;
        if (nodeA == nodeB) return nodeA == a ? (a == b ? 0 : -1) : 1;
        while (nodeA.Parent != nodeB.Parent) (nodeA, nodeB) = (nodeA.Parent!, nodeB.Parent!);
        return nodeA.Parent is { } parent ? parent.Children.IndexOf(nodeA).CompareTo(parent.Children.IndexOf(nodeB)) : 0;
    }

    /// <summary>From a node's coordinates to its parent's, flat.</summary>
    public static Matrix3x2 Local(this Node node)
    {
        var (scale, place) = (node.Scale, node.Position);
        if (node.Rotation.IsIdentity) return new Matrix3x2(scale.X, 0, 0, scale.Y, place.X, place.Y);
        var turn = Matrix4x4.CreateFromQuaternion(node.Rotation);
        return new Matrix3x2(scale.X * turn.M11, scale.X * turn.M12, scale.Y * turn.M21, scale.Y * turn.M22, place.X, place.Y);
    }

    /// <summary>The upright box around another one seen through a matrix.</summary>
    public static Box Through(this in Box box, in Matrix3x2 matrix)
    {
        var center = Vector2.Transform(box.Center, matrix);
        var half = box.Size / 2;
        var reach = new Vector2(
            MathF.Abs(half.X * matrix.M11) + MathF.Abs(half.Y * matrix.M21),
            MathF.Abs(half.X * matrix.M12) + MathF.Abs(half.Y * matrix.M22));
        return Box.Around(center, reach * 2);
    }

    /// <summary>What two boxes share; without an area when they do not meet.</summary>
    public static Box Overlap(this in Box a, in Box b)
    {
        var (x, y) = (Math.Max(a.X, b.X), Math.Max(a.Y, b.Y));
        return new Box(x, y, Math.Max(0, Math.Min(a.Right, b.Right) - x), Math.Max(0, Math.Min(a.Top, b.Top) - y));
    }

    static int Deep(Node node)
    {
        var deep = 0;
        for (var at = node.Parent; at is not null; at = at.Parent) deep++;
        return deep;
    }
}
