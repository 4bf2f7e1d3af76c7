namespace Brindlecove;

/// <summary>A Zindle of the player that may lose its turn.</summary>
public sealed class PZStunnedPlayer(string monsterUUid, float probability, int turns, string animBundleName)
    : PZAffliction(monsterUUid, probability, turns, animBundleName)
{
    public void TickStunned() => Tick();
}
