using Engine;

namespace Brindlecove;

/// <summary>One gem of the board, or a hole in it.</summary>
[Pending("the board")]
public sealed class PZGem : Component
{
    /// <summary>Its column, and its row from the bottom.</summary>
    public int boardX { get; private set; }
    public int boardY { get; private set; }

    /// <summary>From 0 to 5 in the order of the elements; below 0 for none.</summary>
    public int colorIndex { get; set; }
    public GemType gemType { get; set; }
    public bool isHole { get; private set; }

    /// <summary>What an enemy has laid on the board and what falls out of it at the bottom.</summary>
    public bool isDropable => gemType is GemType.CAKE or GemType.SWORD_ORB or GemType.HELLFIRE or GemType.ENERGIZE or GemType.GRAVE;

    /// <summary>The moves that an orb has left, and what it does then.</summary>
    public int bombTicks { get; set; }
    public int bombDamage { get; set; }

    /// <summary>Its next swap is taken back when it matches nothing.</summary>
    public bool b_PerformReturnSwapCheck { get; set; } = true;

    public PZMakeGemSpecial specialGemChanger { get; } = new();
    public PZGemSprite gemSprite { get; } = new();

    /// <summary>One move has passed.</summary>
    /// <returns>Whether it has run out.</returns>
    public bool BombTick() => --bombTicks <= 0;

    /// <summary>Breaks it now. It costs no move.</summary>
    public void CheckDestroy() { }
}
