using System.Numerics;

namespace Brindlecove;

/// <summary>What the fingers on the world do in this frame, in pixels from the lower left corner.</summary>
[Pending("all that it says of a touch")]
public sealed class TCKTouchData
{
    public Vector2 pos, _initialPos, delta;
}
