using Engine;

namespace Brindlecove;

// How a battle ends.
public sealed partial class PZCombatManager
{
    /// <summary>The chance that running away succeeds.</summary>
    public float forfeitChance = 1;

    /// <summary>Tells the server how the battle ended.</summary>
    [Pending("results")]
    public IEnumerator<Wait> SendEndResult(bool userWon) { yield break; }

    [Pending("running away")]
    public void RunPlayerForfeit() { }

    /// <summary>Heals the whole team for gems, and goes on.</summary>
    [Pending("revives")]
    public Routine RunRevive() => Run(Nothing());

    [Pending("revives")]
    public int GetReviveCost() => 0;
}
