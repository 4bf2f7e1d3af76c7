/*
 * Carries a unit's afflictions through a saved battle: the constructor reads them from a unit, and
 * UpdateEnemyState writes them back to one. Both go through the same fields, so a new one must be
 * added to both or it is lost on the way.
 */
namespace Brindlecove;

/// <summary>What the enemy suffers from.</summary>
public sealed class PZEnemyState
{
    public bool isConfused, isChill, isPoisoned, shouldMiss, isStunned, shouldEvade;
    public float PoisonDamage, PoisonChance, ConfusionChance, StunnedChance;
    public int PoisonedForTurns, ConfusedForTurns, StunnedForTurns;

    /// <summary>
    /// Leaves all flags false and all numbers 0, as a new PZCombatSkillSave has it.
    /// </summary>
    public PZEnemyState() { }

    public PZEnemyState(PZCombatUnit unit)
    {
        (isConfused, isChill, isPoisoned) = (unit.isConfused, unit.isChill, unit.isPoisoned);
        (shouldMiss, isStunned, shouldEvade) = (unit.shouldMiss, unit.isStunned, unit.shouldEvade);
        (PoisonDamage, PoisonedForTurns, PoisonChance) = (unit.PoisonDamage, unit.PoisonedForTurns, unit.PoisonChance);
        (ConfusedForTurns, ConfusionChance) = (unit.ConfusedForTurns, unit.ConfusionChance);
        (StunnedForTurns, StunnedChance) = (unit.StunnedForTurns, unit.StunnedChance);
    }

    /// <summary>
    /// Overwrites instead of merging: false and 0 are written too, so an empty state clears the
    /// unit's afflictions.
    /// </summary>
    public void UpdateEnemyState(PZCombatUnit unit)
    {
        (unit.isConfused, unit.isChill, unit.isPoisoned) = (isConfused, isChill, isPoisoned);
        (unit.shouldMiss, unit.isStunned, unit.shouldEvade) = (shouldMiss, isStunned, shouldEvade);
        (unit.PoisonDamage, unit.PoisonedForTurns, unit.PoisonChance) = (PoisonDamage, PoisonedForTurns, PoisonChance);
        (unit.ConfusedForTurns, unit.ConfusionChance) = (ConfusedForTurns, ConfusionChance);
        (unit.StunnedForTurns, unit.StunnedChance) = (StunnedForTurns, StunnedChance);
    }
}
