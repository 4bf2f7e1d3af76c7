using Engine;

namespace Brindlecove;

// What skills have done to it. How long the player's Zindles suffer is known to the skills; here it is only shown.
public sealed partial class PZCombatUnit
{
    public bool isConfused, isChill, isPoisoned, isStunned;

    /// <summary>Its next attack misses; it steps out of the way of the next one that meets it.</summary>
    public bool shouldMiss, shouldEvade;

    /// <summary>1 or more is health, less than 1 a share of it.</summary>
    public float PoisonDamage;
    public int PoisonedForTurns, ConfusedForTurns, StunnedForTurns;
    public float PoisonChance, ConfusionChance, StunnedChance;

    public void SetPoisonDamageDetails(float damage, int damageForTurns, float probability) =>
        (isPoisoned, PoisonDamage, PoisonedForTurns, PoisonChance) = (true, damage, damageForTurns, probability);

    public void SetConfusionDamageDetails(int turns, float probability) =>
        (isConfused, ConfusedForTurns, ConfusionChance) = (true, turns, probability);

    public void SetStunnedInfo(int stunnedforTurns, float stunnedChance) =>
        (isStunned, StunnedForTurns, StunnedChance) = (true, stunnedforTurns, stunnedChance);

    /// <summary>One hurt of its poison.</summary>
    /// <param name="damage">0 for what it is poisoned with.</param>
    [Pending("poison")]
    public Routine TakePoisonDamage(bool isPlayer, int damage) => Run(Nothing());

    void ClearStatus()
    {
        isConfused = isChill = isPoisoned = isStunned = shouldMiss = shouldEvade = false;
        PoisonDamage = PoisonChance = ConfusionChance = StunnedChance = 0;
        PoisonedForTurns = ConfusedForTurns = StunnedForTurns = 0;
    }

    static IEnumerator<Wait> Nothing() { yield break; }
}
