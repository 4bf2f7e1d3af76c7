using Engine;

namespace Brindlecove;

// The one chain of turns.
public sealed partial class PZCombatManager
{
    [Pending("turns")]
    public Routine RunPickNextTurn(bool shiftTurnDisplay) => Run(Nothing());

    /// <summary>Brings in the next enemy; without one the battle is won.</summary>
    [Pending("enemies that come in")]
    public Routine RunScrollToNextEnemy(bool fromLoad) => Run(Nothing());

    /// <summary>Darkens the board while the player cannot move.</summary>
    [Pending("the board's tint")]
    public Routine TintBoard() => Run(Nothing());

    [Pending("the board's tint")]
    public Routine UntintBoard() => Run(Nothing());
}
