/*
 * Turns a box in a node's own coordinates into four world points, going round its outline.
 */
using System.Numerics;
using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>Four corners: lower left, upper left, upper right, lower right.</summary>
[InlineArray(4)]
public struct Corners
{
    /// <summary>
    /// The inline array repeats this field four times, reached by index 0 to 3.
    /// </summary>
    Vector3 first;

    public static Corners Of(in Box box, Node node)
    {
        var corners = new Corners();
        corners[0] = node.ToWorld(new Vector3(box.X, box.Y, 0));
        corners[1] = node.ToWorld(new Vector3(box.X, box.Top, 0));
        corners[2] = node.ToWorld(new Vector3(box.Right, box.Top, 0));
        corners[3] = node.ToWorld(new Vector3(box.Right, box.Y, 0));
        return corners;
    }

    /// <summary>
    /// Corners 0 and 2 are diagonal opposites, so their midpoint is the middle.
    /// </summary>
    public readonly Vector3 Center => (this[0] + this[2]) / 2;
}
