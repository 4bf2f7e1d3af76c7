using System.Numerics;

namespace Engine;

/// <summary>A disc around its node, seen flat, that notices when it begins to touch another one.</summary>
public sealed class Contact : Component, ILateUpdate
{
    static readonly List<Contact> all = [];

    readonly List<Contact> touching = [];

    /// <summary>In the node's own units: it grows and shrinks with it.</summary>
    public float Radius { get; set; } = 0.5f;

    /// <summary>Called once for each other disc, when the two begin to overlap.</summary>
    public event Action<Contact>? Began;

    void ILateUpdate.LateUpdate()
    {
        if (Began is null) return;
        for (var i = all.Count - 1; i >= 0 && IsRunning; i--)
        {
            if (i >= all.Count) continue;
            var other = all[i];
            if (other == this) continue;
            var overlaps = Overlaps(other);
            if (overlaps == touching.Contains(other)) continue;
            if (overlaps) touching.Add(other);
            else touching.Remove(other);
            if (overlaps) Began?.Invoke(other);
        }
    }

    float Reach
    {
        get
        {
            ref readonly var world = ref Node.World;
            return Radius * new Vector3(world.M11, world.M12, world.M13).Length();
        }
    }

    bool Overlaps(Contact other)
    {
        var (a, b) = (Node.WorldPosition, other.Node.WorldPosition);
        var reach = Reach + other.Reach;
        return Vector2.DistanceSquared(new Vector2(a.X, a.Y), new Vector2(b.X, b.Y)) <= reach * reach;
    }

    protected override void OnEnable() => all.Add(this);

    protected override void OnDisable()
    {
        all.Remove(this);
        touching.Clear();
        foreach (var other in all) other.touching.Remove(this);
    }
}
