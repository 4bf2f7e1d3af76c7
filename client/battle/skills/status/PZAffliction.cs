namespace Brindlecove;

/// <summary>Something that a Zindle of the player suffers from for some turns. It stays with it while another one fights.</summary>
/// <param name="probability">How likely it strikes in a turn, from 0 to 1.</param>
/// <param name="animBundleName">The look of it.</param>
public abstract class PZAffliction(string monsterUUid, float probability, int turns, string animBundleName)
{
    public readonly string monsterUUid = monsterUUid, animBundleName = animBundleName;
    public readonly float probability = probability;
    public int turns = turns;

    /// <summary>As it is now, for a saved battle.</summary>
    public PZAffliction Copy() => (PZAffliction)MemberwiseClone();

    /// <summary>One turn less; the last one ends it.</summary>
    protected void Tick()
    {
        if (--turns < 1) PZSkillManagerNew.Instance?.Forget(this);
    }
}
