using System.Numerics;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>What those who fight from afar send at each other: an orb of their element with a tail.</summary>
public sealed class PZShot : Component
{
    const float Speed = 2600, Shortest = 0.07f, Spin = 900;

    static readonly TQPrefab template = new(() => new PZShot().Make());

    readonly WorldSprite orb = new();
    readonly Node turning = new("Orb");
    readonly Trail tail = new(9);

    Node Make()
    {
        turning.Components.Add(orb);
        // One that was left in the air with its battle is gone soon after the next one begins.
        return new Node("Shot") { Components = { tail, this, new PZDestroyOnTimer() }, Children = { turning } };
    }

    /// <param name="size">1 is as large as an orb of the board.</param>
    public static IEnumerator<Wait> Fly(Element element, Node field, Vector2 from, Vector2 to, float size)
    {
        var shot = TQPoolManager.instance.Get<PZShot>(template, field);
        shot.orb.SpriteName = $"{HealthPlate.NameOf(element)}orb";
        shot.tail.Art = Art.Find($"{HealthPlate.NameOf(element)}particle");
        (shot.Node.Place, shot.Node.Scale) = (from, new(size, size, 1));
        shot.tail.Clear();
        var seconds = Math.Max(Shortest, Vector2.Distance(from, to) / Speed);
        shot.turning.Angles = default;
        shot.turning.TurnTo(Spin * seconds, seconds);
        yield return shot.Node.MoveTo(to, seconds);
        shot.Pool();
    }
}
