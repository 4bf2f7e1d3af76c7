using System.Numerics;
using Engine;

namespace Brindlecove;

/// <summary>What is seen of skills on one fighter: what goes behind it and what goes before it. Its node stands where the fighter stands.</summary>
public sealed class SkillAuras : Component
{
    readonly SkillAura behind = new() { IsBehind = true }, before = new();

    public static SkillAuras On(PZCombatUnit unit) => unit.Node.GetOrAdd<SkillAuras>();

    /// <summary>Width and height of the fighter.</summary>
    public Vector2 Room { get => before.Room; set => behind.Room = before.Room = value; }

    /// <summary>Places in the world: where it lifts what it shows, and where hits land.</summary>
    public Vector3 Head => Node.ToWorld(new(0, Room.Y * 0.85f, 0));
    public Vector3 Chest => Node.ToWorld(new(0, Room.Y * 0.5f, 0));

    protected override void OnCreate()
    {
        behind.IsMirrored = before.IsMirrored = Node.Get<PZCombatUnit>() is { isEnemy: true };
        Node.Children.Insert(0, new Node("SkillsBehind") { Components = { behind } });
        Node.Children.Add(new Node("SkillsBefore") { Components = { before } });
    }

    public void Show(string name)
    {
        behind.Show(name);
        before.Show(name);
    }

    public void Hide(string name)
    {
        behind.Hide(name);
        before.Hide(name);
    }

    /// <summary>Whoever had them falls.</summary>
    public void HideAll()
    {
        behind.HideAll();
        before.HideAll();
    }

    /// <summary>Another Zindle stands here.</summary>
    public void Clear()
    {
        behind.Clear();
        before.Clear();
    }
}
