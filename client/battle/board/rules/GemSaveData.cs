namespace Brindlecove;

/// <summary>One cell of a saved board.</summary>
public sealed class GemSaveData
{
    public int gemColor, gemType, bombTicks, bombDamage;

    /// <summary>The colour it had before a skill took it.</summary>
    public int preChangeColorIndex;
    public bool canSpawnOrbs, isHole, canPassThrough, shouldSpawnInitialSkill, bottomFallsOut, canSwapGem;
    public int cloudCount;
    public bool lockedBySpecial;
    public PZInnerGem? innerGem;
}
