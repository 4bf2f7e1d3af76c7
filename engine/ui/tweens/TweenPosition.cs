using System.Numerics;

namespace Engine;

/// <summary>Moves its node: straight, along a curve through points, or in a jump.</summary>
public class TweenPosition : Tween
{
    public Vector3 From { get; set; }
    public Vector3 To { get; set; }

    /// <summary>Points of a smooth curve to follow instead of the straight way.</summary>
    public IReadOnlyList<Vector3>? Path { get; set; }

    /// <summary>How high it jumps on its way.</summary>
    public float Height { get; set; }

    /// <summary>Whether the places are those of the world instead of the parent's.</summary>
    public bool InWorld { get; set; }

    protected override void Apply(float share)
    {
        var place = Path is { Count: > 0 } path ? Along(path, share) : Vector3.Lerp(From, To, share);
        place.Y += Height * 4 * share * (1 - share);
        if (InWorld) Node.WorldPosition = place;
        else Node.Position = place;
    }

    // The curve starts where the node was and passes through every point; each piece takes the same time.
    Vector3 Along(IReadOnlyList<Vector3> path, float share)
    {
        var way = Math.Clamp(share, 0, 1) * path.Count;
        var piece = Math.Min((int)way, path.Count - 1);
        var t = way - piece;
        var (a, b, c, d) = (At(piece - 1), At(piece), At(piece + 1), At(piece + 2));
        return 0.5f * (2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * t * t + (3 * b - a - 3 * c + d) * t * t * t);

        Vector3 At(int index) => index <= 0 ? From : path[Math.Min(index, path.Count) - 1];
    }
}
