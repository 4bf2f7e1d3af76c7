using Engine;

namespace Brindlecove;

/// <summary>Templates of effects and small widgets that several features use.</summary>
[Pending("what they look like; until then each is an empty node")]
public static class TQPrefabList
{
    public static readonly TQPrefab
        achievementEntry = new(static () => new TQAchievementEntry().Node),
        progressBar = new(static () => new TQProgressBar().Node),
        miniJobDone = Empty("MiniJobDone"),
        lifeStealParticle = new(PZLifeStealAnim.Make);

    static TQPrefab Empty(string name) => new(() => new Node(name));
}
