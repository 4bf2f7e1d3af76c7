using Engine;

namespace Brindlecove;

// Who strikes whom. Strikes follow one another; nobody is hit twice at once.
public sealed partial class PZCombatManager
{
    /// <summary>The board has settled after a move of the player.</summary>
    /// <param name="gemsBroken">Of each colour.</param>
    [Pending("the player's moves")]
    public void OnBreakGems(int[] gemsBroken, int combo) { }

    /// <summary>A strike of the player's Zindle out of turn; the routine ends when the hit has been taken.</summary>
    [Pending("attacks")]
    public Routine InteruptWithPlayerTurn(int damage) => Run(Nothing());

    [Pending("attacks")]
    public Routine InteruptWithEnemyTurn(int damage) => Run(Nothing());

    /// <summary>Bombs fall on the player's Zindle.</summary>
    [Pending("bombs")]
    public IEnumerator<Wait> EnemyDropBombsAnimation(int bombs, int damage) { yield break; }

    /// <summary>The fighter grows and glows for as long as it is <see cref="PZCombatUnit.roiding"/>.</summary>
    [Pending("rages")]
    public Routine StartGainRage(PZCombatUnit fighter, float damageBonus, float scale) => Run(Nothing());
}
