using Engine;

namespace Brindlecove;

/// <summary>One of several things in a strip without an end: what leaves it at one side comes in again at the other.</summary>
public sealed class TQLoopingElement : Component, ILateUpdate
{
    /// <summary>Half the length of the strip.</summary>
    public float xLimit = 640;

    /// <summary>The element's own.</summary>
    public float width;

    /// <summary>Counts the place of the node above, too: that of a list which scrolls. The offset is where that one rests.</summary>
    public bool useParent;
    public float parentOffset;

    /// <summary>Told after each leap: true when it left at the left.</summary>
    public Action<bool>? onLoop;

    public float myX => Node.Place.X + (useParent && Node.Parent is { } parent ? parent.Place.X - parentOffset : 0);

    void ILateUpdate.LateUpdate()
    {
        while (myX > xLimit + width / 2) Leap(-2 * xLimit, false);
        while (myX < width / 2 - xLimit) Leap(2 * xLimit, true);
    }

    void Leap(float way, bool left)
    {
        Node.Place += new System.Numerics.Vector2(way, 0);
        onLoop?.Invoke(left);
    }
}
