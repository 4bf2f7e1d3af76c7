using Com.Sorvik.Proto;

namespace Brindlecove;

/// <summary>The skills' part of a saved battle: plain values, written and read as they are. Skills are told by their numbers.</summary>
public sealed class PZCombatSkillSave
{
    /// <summary>Every skill that was there, and what it knew.</summary>
    public List<string> controllerStrings = [];
    public List<SkillType> types = [];
    public List<PZConfusedPlayer> confusedPlayers = [];
    public List<PZPoisonedPlayer> poisonedPlayers = [];
    public List<PZStunnedPlayer> stunnedPlayers = [];
    public Dictionary<string, int> buffsAppliedToPlayer = [], nerfsAppliedToPlayer = [];
    public List<int> skillsAppliedToEnemy = [];
    public List<PZRemainingSkill> turnsRemaining = [];

    /// <summary>The skills of those who fought; 0 for none.</summary>
    public int CurrentPlayerControllerInstanceID, CurrentEnemyControllerInstanceID;
    public PZEnemyState activeEnemyState = new();

    /// <summary>What the enemy was poisoned and confused with.</summary>
    public string enemyPoison = AfflictionView.Itch, enemyConfusion = AfflictionView.Dizziness;

    /// <summary>Whether nothing is missing. Each skill is looked through when it is read.</summary>
    public bool IsSound() =>
        types is not null && controllerStrings is not null && !controllerStrings.Contains(null!)
        && buffsAppliedToPlayer is not null && nerfsAppliedToPlayer is not null && skillsAppliedToEnemy is not null
        && turnsRemaining is not null && !turnsRemaining.Contains(null!) && activeEnemyState is not null && IsLook(enemyPoison) && IsLook(enemyConfusion)
        && AreSound(confusedPlayers) && AreSound(poisonedPlayers) && AreSound(stunnedPlayers);

    static bool AreSound<T>(List<T>? afflictions) where T : PZAffliction =>
        afflictions is not null && afflictions.TrueForAll(static entry => entry is { monsterUUid: not null } && IsLook(entry.animBundleName));

    static bool IsLook(string? name) => name?.StartsWith("skill", StringComparison.Ordinal) == true;
}
