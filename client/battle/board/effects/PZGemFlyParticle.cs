using System.Numerics;
using Engine;

namespace Brindlecove;

/// <summary>A copy of a gem's picture that flies off.</summary>
[Pending("its looks")]
public sealed class PZGemFlyParticle : Component
{
    public static readonly TQPrefab Template = new(() => new Node("Flying Gem") { Components = { new PZGemFlyParticle() } });

    /// <summary>To a place of the parent, where it grows and fades.</summary>
    /// <param name="from">In the world.</param>
    public void InitWithTween(string spriteName, Node parent, Vector3 from, Vector2 to) { }
}
