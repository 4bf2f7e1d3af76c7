namespace Brindlecove;

/// <summary>What happened in a battle, for quests and achievements.</summary>
public struct BattleStats()
{
    /// <summary>Broken gems of each colour.</summary>
    public int[] orbs = new int[6];
    public int grenades, rockets, rainbows, combos, damageTaken, monstersDefeated;
}
