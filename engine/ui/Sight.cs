using System.Numerics;

namespace Engine;

/// <summary>How nodes come to the screen: their world is the screen itself, or is seen through an eye.</summary>
readonly struct Sight(Func<Matrix4x4>? eye)
{
    readonly Matrix4x4 view = eye?.Invoke() ?? Matrix4x4.Identity;
    readonly bool through = eye is not null;

    /// <summary>From a node's coordinates to interface units around the middle of the screen, y up.</summary>
    public Matrix3x2 Of(Node node)
    {
        var place = through ? node.World * view : node.World;
        return new Matrix3x2(place.M11, place.M12, place.M21, place.M22, place.M41, place.M42);
    }

    /// <summary>From the screen back to a node's coordinates; far away for a node seen from its edge.</summary>
    public Vector2 Local(Node node, Vector2 point) =>
        Matrix3x2.Invert(Of(node), out var inverse) ? Vector2.Transform(point, inverse) : new Vector2(float.MaxValue);
}
