using Engine;

namespace Brindlecove;

/// <summary>Templates of effects and small widgets that several features use.</summary>
[Pending("what they look like; until then each is an empty node")]
public static class TQPrefabList
{
    public static readonly TQPrefab
        achievementEntry = Empty("AchievementEntry"),
        gemMatchSparkle = Empty("GemMatchSparkle"),
        characterDieParticle = Empty("CharacterDieParticle"),
        flinchParticle = Empty("FlinchParticle"),
        grenadeParticle = Empty("GrenadeParticle"),
        molotovParticle = Empty("MolotovParticle"),
        orbBlowUpParticle = Empty("OrbBlowUpParticle"),
        sparkleParticle = Empty("SparkleParticle"),
        bombDropParticle = Empty("BombDropParticle"),
        cratePrefab = Empty("Crate"),
        planePrefab = Empty("Plane"),
        bombPrefab = Empty("Bomb"),
        progressBar = new(static () => new TQProgressBar().Node),
        miniJobDone = Empty("MiniJobDone"),
        lockBreakParticle = Empty("LockBreakParticle"),
        vineBreakParticle = Empty("VineBreakParticle"),
        cloudBreakParticle = Empty("CloudBreakParticle"),
        lifeStealParticle = new(PZLifeStealAnim.Make),
        bombExplodeParticle = Empty("BombExplodeParticle"),
        gemFlyParticle = Empty("GemFlyParticle");

    /// <summary>What flies off a matched gem, one for each colour.</summary>
    public static readonly TQPrefab[] matchParticle = [.. Enumerable.Range(0, 6).Select(color => Empty($"MatchParticle{color}"))];

    static TQPrefab Empty(string name) => new(() => new Node(name));
}
