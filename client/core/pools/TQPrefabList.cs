namespace Brindlecove;

/// <summary>Templates of effects and small widgets that several features use.</summary>
public static class TQPrefabList
{
    public static readonly TQPrefab
        achievementEntry = new(static () => new TQAchievementEntry().Node),
        progressBar = new(static () => new TQProgressBar().Node),
        lifeStealParticle = new(PZLifeStealAnim.Make);
}
