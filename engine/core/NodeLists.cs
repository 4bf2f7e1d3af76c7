/*
 * Keeps each node's lists in step with the links back to it. Insert and Remove edit the child list
 * first and then call SetParent, which refreshes transforms and liveness; setting Node.Parent also
 * comes through here. Adding a component lists it and then attaches it, which brings it to life at
 * once on a live owner.
 */
using System.Collections;

namespace Engine;

/// <summary>A node's children in painting order; adding one moves it here from where it was.</summary>
public sealed class NodeChildren(Node owner) : IEnumerable<Node>
{
    readonly List<Node> items = [];

    public int Count => items.Count;
    public Node this[int index] => items[index];

    public void Add(Node? child)
    {
        if (child is null) return;
        // A child already here leaves the list before it is put back, so the last index is one
        // less.
        Insert(child.Parent == owner ? items.Count - 1 : items.Count, child);
    }

    public void Add(IEnumerable<Node> children)
    {
        foreach (var child in children) Add(child);
    }

    public void Insert(int index, Node child)
    {
        // IsBelow counts the node itself, so this refuses both a node under itself and a cycle.
        if (owner.IsBelow(child)) throw new InvalidOperationException($"{child} cannot become a child of {owner}");
        if (child.Parent == owner)
        {
            items.Remove(child);
            items.Insert(index, child);
            owner.ShapeChanged();
            Frame.Changed();
            return;
        }
        // Bypasses Remove, whose SetParent(null) would make a live child go dark between two live
        // parents.
        child.Parent?.Children.items.Remove(child);
        items.Insert(index, child);
        child.SetParent(owner);
    }

    public void Remove(Node child)
    {
        if (items.Remove(child)) child.SetParent(null);
    }

    public int IndexOf(Node child) => items.IndexOf(child);

    /// <summary>Destroys all children.</summary>
    public void Clear()
    {
        // Runs backwards because each Destroy takes the child out of this list.
        for (var i = items.Count - 1; i >= 0; i--) items[i].Destroy();
    }

    public List<Node>.Enumerator GetEnumerator() => items.GetEnumerator();
    IEnumerator<Node> IEnumerable<Node>.GetEnumerator() => items.GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => items.GetEnumerator();
}

/// <summary>A node's components, in the order they were added.</summary>
public sealed class NodeComponents(Node owner) : IEnumerable<Component>
{
    readonly List<Component> items = [];

    public int Count => items.Count;
    public Component this[int index] => items[index];

    public void Add(Component? component)
    {
        if (component is null) return;
        items.Add(component);
        component.Attach(owner);
    }

    internal void Remove(Component component) => items.Remove(component);

    public List<Component>.Enumerator GetEnumerator() => items.GetEnumerator();
    IEnumerator<Component> IEnumerable<Component>.GetEnumerator() => items.GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => items.GetEnumerator();
}
