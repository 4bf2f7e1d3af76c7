using Engine;

namespace Brindlecove;

/// <summary>The square below a gem.</summary>
[Pending("its looks")]
public sealed class PZGemBackground : Component
{
    /// <summary>Turns a hole into a square. The board's edges are to be drawn anew after it.</summary>
    public void FillupHole(int x, int y, int boardWidth, int boardHeight, float positionX, float positionY) { }
}
