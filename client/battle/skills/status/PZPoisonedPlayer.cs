namespace Brindlecove;

/// <summary>A Zindle of the player that loses health each turn.</summary>
public sealed class PZPoisonedPlayer(string monsterUUid, float probability, int turns, float damageToApply, string animBundleName)
    : PZAffliction(monsterUUid, probability, turns, animBundleName)
{
    /// <summary>Below 1 it is a share of the enemy's health.</summary>
    public readonly float damageToApply = damageToApply;

    public int TotalDamage() =>
        (int)MathF.Round(damageToApply >= 1 ? damageToApply : damageToApply * (PZCombatManager.instance?.activeEnemy?.health ?? 0));

    public void TickPoison() => Tick();
}
