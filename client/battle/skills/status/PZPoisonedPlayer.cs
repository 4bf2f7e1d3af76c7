namespace Brindlecove;

/// <summary>A Zindle of the player that loses health each turn.</summary>
[Pending("its turns")]
public sealed class PZPoisonedPlayer(string monsterUUid, float probability, int turns, float damageToApply, string animBundleName)
{
    public readonly string monsterUUid = monsterUUid, animBundleName = animBundleName;
    public readonly float probability = probability, damageToApply = damageToApply;
    public int turns = turns;

    /// <summary>What it loses this turn.</summary>
    public int TotalDamage() => 0;

    /// <summary>One turn less.</summary>
    public void TickPoison() { }
}
