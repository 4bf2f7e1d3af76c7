using Engine;

namespace Brindlecove;

/// <summary>One gem of the board, or a hole in it.</summary>
[Pending("the board")]
public sealed class PZGem : Component
{
    /// <summary>Its column, and its row from the bottom.</summary>
    public int boardX, boardY;

    /// <summary>From 0 to 5 in the order of the elements; below 0 for none.</summary>
    public int colorIndex;
    public GemType gemType;
    public bool isHole;

    /// <summary>The moves that an orb has left.</summary>
    public int bombTicks, bombDamage;
    public PZMakeGemSpecial specialGemChanger = new();
    public PZGemSprite gemSprite = new();

    /// <summary>One move has passed.</summary>
    /// <returns>Whether it has run out.</returns>
    public bool BombTick() => --bombTicks <= 0;
}
