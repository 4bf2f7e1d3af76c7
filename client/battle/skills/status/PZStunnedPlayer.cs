namespace Brindlecove;

/// <summary>A Zindle of the player that may lose its turn.</summary>
[Pending("its turns")]
public sealed class PZStunnedPlayer(string monsterUUid, float probability, int turns, string animBundleName)
{
    public readonly string monsterUUid = monsterUUid, animBundleName = animBundleName;
    public readonly float probability = probability;
    public int turns = turns;

    /// <summary>One turn less.</summary>
    public void TickStunned() { }
}
