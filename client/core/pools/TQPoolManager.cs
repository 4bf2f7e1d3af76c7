using Engine;
using System.Numerics;

namespace Brindlecove;

/// <summary>
/// Keeps what leaves the screen for the next time it is wanted: <c>TQPoolManager.instance.Get&lt;TQCard&gt;(Card, list)</c> takes a copy,
/// <c>card.Pool()</c> gives it back. It outlives every scene.
/// </summary>
public sealed class TQPoolManager : Component
{
    readonly Dictionary<TQPrefab, Queue<TQSimplePoolable>> pools = [];
    readonly Node shelf = new("Pools") { Active = false };

    public static TQPoolManager instance => Game.Root.GetOrAdd<TQPoolManager>();

    /// <summary>The first of these starts anew with every reload of the game.</summary>
    public TQPrefab[] blacklistedPrefabs = [];

    /// <summary>A copy at the place in the world, on the parent's layer; without a parent it belongs to the scene.</summary>
    public TQSimplePoolable Get(TQPrefab prefab, Vector3 position, Node? parent)
    {
        var copy = Take(prefab) ?? prefab.Make(position);
        var node = copy.Node;
        node.Active = false;
        node.Parent = parent ?? Scenes.Current ?? Game.Root;
        node.WorldPosition = position;
        if (parent is not null) node.Layer = parent.Layer;
        node.Active = true;
        return copy;
    }

    public TQSimplePoolable Get(TQPrefab prefab, Node? parent) => Get(prefab, Vector3.Zero, parent);

    /// <summary>The component of this kind of a copy.</summary>
    public T Get<T>(TQPrefab prefab, Node? parent) where T : class => Get(prefab, parent).Node.Get<T>()!;

    /// <summary>Switches an object off and keeps it for its template; one that never had a template is only switched off.</summary>
    public void Pool(Node node)
    {
        node.Active = false;
        if (node.IsDestroyed || node.Parent == shelf || node.Get<TQSimplePoolable>() is not { prefab: { } prefab } copy) return;
        // Whoever takes it next must not see it go on as it went.
        node.StopTweens();
        if (!pools.TryGetValue(prefab, out var pool)) pools.Add(prefab, pool = new());
        pool.Enqueue(copy);
        node.Parent = shelf;
    }

    /// <summary>Makes copies ahead of time.</summary>
    public void Warm(TQPrefab prefab, int count = 1)
    {
        for (var i = 0; i < count; i++) Pool(prefab.Make(Vector3.Zero).Node);
    }

    /// <summary>Destroys the copies that are kept for a template.</summary>
    public void Clean(TQPrefab prefab)
    {
        if (!pools.Remove(prefab, out var pool)) return;
        foreach (var copy in pool) copy.Node.Destroy();
    }

    protected override void OnCreate()
    {
        Node.Children.Add(shelf);
        GameState.Reloading += CleanFirst;
    }

    protected override void OnDestroy() => GameState.Reloading -= CleanFirst;

    void CleanFirst()
    {
        if (blacklistedPrefabs is [var first, ..]) Clean(first);
    }

    // A copy may have been destroyed by its owner while it lay here.
    TQSimplePoolable? Take(TQPrefab prefab)
    {
        if (!pools.TryGetValue(prefab, out var pool)) return null;
        while (pool.TryDequeue(out var copy))
            if (!copy.IsDestroyed) return copy;
        return null;
    }
}
