/*
 * Keeps one list for each kind of affliction, with entries found by the Zindle's monsterUUid. The
 * Add methods go through Replace, the IsIn methods through Find, and Forget takes an entry out
 * again. A Zindle may stand in several lists at once, such as confused and poisoned. The two cures
 * act on the active Zindle and also end the enemy's skill when that is the cause.
 */
using System.Diagnostics.CodeAnalysis;

namespace Brindlecove;

// What the player's Zindles suffer from, each at most once.
public sealed partial class PZSkillManagerNew
{
    public readonly List<PZConfusedPlayer> confusedPlayers = [];
    public readonly List<PZPoisonedPlayer> poisonedPlayers = [];
    public readonly List<PZStunnedPlayer> stunnedPlayers = [];

    public void AddToConfusedPlayer(string uid, float probability, int turns, string animBundle) =>
        Replace(confusedPlayers, new(uid, probability, turns, animBundle));

    public void AddToStunnedPlayer(string uid, float probability, int turns, string animBundle) =>
        Replace(stunnedPlayers, new(uid, probability, turns, animBundle));

    public void AddToPoisonedPlayer(string uid, float probability, int turns, float damage, string animBundle) =>
        Replace(poisonedPlayers, new(uid, probability, turns, damage, animBundle));

    /// <summary>
    /// When this returns true, the compiler knows that entry is not null, so callers can use it
    /// unchecked, as CurePoison does.
    /// </summary>
    public bool IsInConfusedList(string uid, [NotNullWhen(true)] out PZConfusedPlayer? entry) => (entry = Find(confusedPlayers, uid)) is not null;

    public bool IsInPoisonedList(string uid, [NotNullWhen(true)] out PZPoisonedPlayer? entry) => (entry = Find(poisonedPlayers, uid)) is not null;

    public bool IsInStunnedList(string uid, [NotNullWhen(true)] out PZStunnedPlayer? entry) => (entry = Find(stunnedPlayers, uid)) is not null;

    /// <summary>
    /// The entry's own class picks the list; an entry that is no longer there changes nothing.
    /// </summary>
    internal void Forget(PZAffliction entry)
    {
        if (entry is PZConfusedPlayer confused) confusedPlayers.Remove(confused);
        if (entry is PZPoisonedPlayer poisoned) poisonedPlayers.Remove(poisoned);
        if (entry is PZStunnedPlayer stunned) stunnedPlayers.Remove(stunned);
    }

    /// <summary>The player's Zindle was warmed.</summary>
    public void CureChill()
    {
        if (Combat?.activePlayer is not { isChill: true } player) return;
        player.isChill = false;
        // If the present enemy's skill is the chill, it is ended through its own SkillDeactivate.
        // Otherwise there is no such skill to end, and only the Zindle's nerf entry is taken away.
        if (enemyController is PZSkillChill chill) chill.Run(chill.SkillDeactivate());
        else RemoveFromNerfsDict(player.monster?.monsterUUID ?? "");
    }

    /// <summary>The player's Zindle got something against poison.</summary>
    public void CurePoison()
    {
        if (Combat?.activePlayer is not { } player || !IsInPoisonedList(player.monster?.monsterUUID ?? "", out var poison)) return;
        // The entry goes whatever caused the poison; the enemy's skill is ended only if it is
        // PZSkillPoisonPowder.
        Forget(poison);
        if (enemyController is PZSkillPoisonPowder powder) powder.Run(powder.SkillDeactivate());
    }

    static void Replace<T>(List<T> list, T entry) where T : PZAffliction
    {
        // Turns are not added up: a Zindle with 3 turns left that is hit anew for 2 has 2.
        list.RemoveAll(old => old.monsterUUid == entry.monsterUUid);
        list.Add(entry);
    }

    static T? Find<T>(List<T> list, string uid) where T : PZAffliction
    {
        foreach (var entry in list)
            if (entry.monsterUUid == uid) return entry;
        return null;
    }
}
