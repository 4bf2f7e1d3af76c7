/*
 * A mutable pair of whole numbers that equals another by its values.
 */
namespace Brindlecove;

public record struct Vector2Int(int x, int y)
{
    /// <summary>Cuts off the fractions.</summary>
    public Vector2Int(float x, float y) : this((int)x, (int)y) { }

    public override readonly string ToString() => $"({x},{y})";
}
