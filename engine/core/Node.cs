using System.Numerics;

namespace Engine;

/// <summary>
/// A place in the tree: a name, a transform, children, and the components that give it looks and behaviour.
/// Trees are written as object initialisers and come to life when their root is added to a live node.
/// </summary>
public sealed class Node
{
    string name;
    Node? parent;
    bool active = true, isRoot;
    Vector3 position;
    Quaternion rotation = Quaternion.Identity;
    Vector3 scale = Vector3.One;
    (float Size, Vector2 Around) swell = (1, default);
    Matrix4x4 world;
    bool worldStale = true;

    public Node(string name = "Node")
    {
        this.name = name;
        Children = new NodeChildren(this);
        Components = new NodeComponents(this);
    }

    public string Name { get => name; set => name = value; }
    public NodeChildren Children { get; }
    public NodeComponents Components { get; }

    /// <summary>Cameras and ray casts choose nodes by layer; see <see cref="Layers"/>.</summary>
    public int Layer { get; set; }

    /// <summary>The parent; setting it keeps the local transform.</summary>
    public Node? Parent
    {
        get => parent;
        set
        {
            if (value == parent) return;
            if (value is null) parent!.Children.Remove(this);
            else value.Children.Add(this);
        }
    }

    /// <summary>Whether this node wants to be live; it is when all its ancestors are too.</summary>
    public bool Active
    {
        get => active;
        set
        {
            if (active == value) return;
            active = value;
            Refresh();
        }
    }

    /// <summary>In the running tree, with every ancestor active.</summary>
    public bool IsLive { get; private set; }

    public bool IsDestroyed { get; private set; }

    public Vector3 Position
    {
        get => position;
        set { if (position != value) { position = value; TransformChanged(); } }
    }

    public Quaternion Rotation
    {
        get => rotation;
        set { if (rotation != value) { rotation = value; TransformChanged(); } }
    }

    public Vector3 Scale
    {
        get => scale;
        set { if (scale != value) { scale = value; TransformChanged(); } }
    }

    /// <summary>How much larger than it is all here is seen, and around which point of its own: no layout notices, and no tween is disturbed.</summary>
    public (float Size, Vector2 Around) Swell
    {
        get => swell;
        set { if (swell != value) { swell = value; TransformChanged(); } }
    }

    /// <summary>The local position's x and y, for the flat trees of the interface.</summary>
    public Vector2 Place
    {
        get => new(position.X, position.Y);
        set => Position = new Vector3(value, position.Z);
    }

    /// <summary>Rotation in degrees about x, y and z, applied in the order z, x, y.</summary>
    public Vector3 Angles
    {
        get => Turn.ToAngles(rotation);
        set => Rotation = Turn.FromAngles(value);
    }

    /// <summary>From this node's coordinates to the world's (row vectors).</summary>
    public ref readonly Matrix4x4 World
    {
        get
        {
            if (worldStale)
            {
                world = Matrix4x4.CreateScale(scale) * Matrix4x4.CreateFromQuaternion(rotation);
                world.Translation = position;
                if (swell.Size != 1) world = Matrix4x4.CreateScale(swell.Size, swell.Size, 1, new Vector3(swell.Around, 0)) * world;
                if (parent is not null) world *= parent.World;
                worldStale = false;
            }
            return ref world;
        }
    }

    public Vector3 WorldPosition
    {
        get => World.Translation;
        set => Position = parent is null ? value : parent.ToLocal(value);
    }

    public Quaternion WorldRotation
    {
        get => parent is null ? rotation : parent.WorldRotation * rotation;
        set => Rotation = parent is null ? value : Quaternion.Inverse(parent.WorldRotation) * value;
    }

    public Vector3 ToWorld(Vector3 local) => Vector3.Transform(local, World);

    public Vector3 ToLocal(Vector3 point) =>
        Matrix4x4.Invert(World, out var inverse) ? Vector3.Transform(point, inverse) : Vector3.Zero;

    /// <summary>The first component of this kind on this node.</summary>
    public T? Get<T>() where T : class
    {
        foreach (var component in Components)
            if (component is T found) return found;
        return null;
    }

    /// <summary>The first component of this kind here or below, depth first.</summary>
    public T? GetBelow<T>(bool alsoInactive = true) where T : class
    {
        if (Get<T>() is { } own) return own;
        foreach (var child in Children)
            if ((alsoInactive || child.Active) && child.GetBelow<T>(alsoInactive) is { } found) return found;
        return null;
    }

    /// <summary>Every component of this kind here and below, depth first.</summary>
    public void GetAllBelow<T>(List<T> found, bool alsoInactive = true) where T : class
    {
        foreach (var component in Components)
            if (component is T match) found.Add(match);
        foreach (var child in Children)
            if (alsoInactive || child.Active) child.GetAllBelow(found, alsoInactive);
    }

    /// <summary>The first component of this kind here or on an ancestor.</summary>
    public T? GetAbove<T>() where T : class
    {
        for (var node = this; node is not null; node = node.parent)
            if (node.Get<T>() is { } found) return found;
        return null;
    }

    public T Add<T>(T component) where T : Component
    {
        Components.Add(component);
        return component;
    }

    /// <summary>The component of this kind, made now when there is none.</summary>
    public T GetOrAdd<T>() where T : Component, new() => Get<T>() ?? Add(new T());

    /// <summary>A descendant by name, depth first; "a/b" names a path of children.</summary>
    public Node? Find(string path)
    {
        var slash = path.IndexOf('/');
        if (slash < 0) return FindName(path);
        return FindName(path[..slash])?.Find(path[(slash + 1)..]);
    }

    public bool IsBelow(Node ancestor)
    {
        for (var node = this; node is not null; node = node.parent)
            if (node == ancestor) return true;
        return false;
    }

    /// <summary>Takes the node and all below it out of the tree for good.</summary>
    public void Destroy()
    {
        if (IsDestroyed) return;
        IsDestroyed = true;
        parent?.Children.Remove(this);
        isRoot = false;
        Refresh();
        DestroyAll();
    }

    public override string ToString() => parent is null ? name : $"{parent}/{name}";

    Node? FindName(string wanted)
    {
        foreach (var child in Children)
        {
            if (child.name == wanted) return child;
            if (child.FindName(wanted) is { } found) return found;
        }
        return null;
    }

    void DestroyAll()
    {
        IsDestroyed = true;
        for (var i = Children.Count - 1; i >= 0; i--) Children[i].DestroyAll();
        for (var i = Components.Count - 1; i >= 0; i--) Components[i].Destroyed();
    }

    /// <summary>Grows whenever something here or below comes, goes or changes its order; keepers of sorted lists watch it.</summary>
    internal int Shape { get; private set; }

    internal void ShapeChanged()
    {
        for (var node = this; node is not null; node = node.parent) node.Shape++;
    }

    internal void SetParent(Node? value)
    {
        parent?.ShapeChanged();
        parent = value;
        ShapeChanged();
        TransformChanged();
        Refresh();
    }

    /// <summary>Makes this node the root of a running tree.</summary>
    internal void MakeRoot()
    {
        isRoot = true;
        Refresh();
    }

    void Refresh()
    {
        var live = active && (isRoot || parent is { IsLive: true });
        if (live == IsLive) return;
        Frame.Changed();
        if (live)
        {
            GoLive();
            CreateAll();
            EnableAll();
        }
        else
        {
            GoDark();
        }
    }

    // Everything below is live and created before anything is enabled, so that components find one another.
    void GoLive()
    {
        IsLive = true;
        foreach (var child in Children)
            if (child.active) child.GoLive();
    }

    void CreateAll()
    {
        for (var i = 0; i < Components.Count && IsLive; i++) Components[i].CreateOnce();
        for (var i = 0; i < Children.Count && IsLive; i++) if (Children[i].IsLive) Children[i].CreateAll();
    }

    void EnableAll()
    {
        for (var i = 0; i < Components.Count && IsLive; i++) Components[i].RefreshEnabled();
        for (var i = 0; i < Children.Count && IsLive; i++) if (Children[i].IsLive) Children[i].EnableAll();
    }

    void GoDark()
    {
        IsLive = false;
        for (var i = 0; i < Components.Count; i++) Components[i].RefreshEnabled();
        for (var i = 0; i < Children.Count; i++) if (Children[i].IsLive) Children[i].GoDark();
    }

    void TransformChanged()
    {
        if (IsLive) Frame.Changed(this);
        MarkStale();
    }

    void MarkStale()
    {
        if (worldStale) return;
        worldStale = true;
        foreach (var child in Children) child.MarkStale();
    }
}
