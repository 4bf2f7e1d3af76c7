namespace Brindlecove;

/// <summary>A Zindle of the player that may hit itself.</summary>
public sealed class PZConfusedPlayer(string monsterUUid, float probability, int turns, string animBundleName)
    : PZAffliction(monsterUUid, probability, turns, animBundleName)
{
    public void TickConfusion() => Tick();
}
