using System.Numerics;

namespace Engine;

/// <summary>
/// A component that can be written straight into a tree, among the children of another: it then brings its own node.
/// What belongs to the node is within reach here, so that a screen reads as one tree.
/// </summary>
public abstract class Control : Component
{
    public string Name { get => Node.Name; set => Node.Name = value; }

    /// <summary>The node's place in its parent: x to the right, y up.</summary>
    public Vector2 Place { get => Node.Place; set => Node.Place = value; }

    /// <summary>The node's size factor, alike in both directions.</summary>
    public float Scale { get => Node.Scale.X; set => Node.Scale = new Vector3(value, value, 1); }

    /// <summary>The node's turn in degrees, against the clock.</summary>
    public float Angle { get => Node.Angles.Z; set => Node.Angles = new Vector3(0, 0, value); }

    /// <summary>Whether the node wants to be live.</summary>
    public bool Active { get => Node.Active; set => Node.Active = value; }

    public NodeChildren Children => Node.Children;

    public NodeComponents Components => Node.Components;

    protected override Node OwnNode() => new(GetType().Name) { Components = { this } };
}

public static class ControlTrees
{
    public static void Add(this NodeChildren children, Control? control)
    {
        if (control is not null) children.Add(control.Node);
    }

    public static void Add(this NodeChildren children, IEnumerable<Control> controls)
    {
        foreach (var control in controls) children.Add(control.Node);
    }
}
