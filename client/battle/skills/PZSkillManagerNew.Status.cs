using System.Diagnostics.CodeAnalysis;

namespace Brindlecove;

// What the player's Zindles suffer from, each at most once.
public sealed partial class PZSkillManagerNew
{
    public readonly List<PZConfusedPlayer> confusedPlayers = [];
    public readonly List<PZPoisonedPlayer> poisonedPlayers = [];
    public readonly List<PZStunnedPlayer> stunnedPlayers = [];

    public void AddToConfusedPlayer(string uid, float probability, int turns, string animBundle)
    {
        confusedPlayers.RemoveAll(entry => entry.monsterUUid == uid);
        confusedPlayers.Add(new(uid, probability, turns, animBundle));
    }

    public void AddToStunnedPlayer(string uid, float probability, int turns, string animBundle)
    {
        stunnedPlayers.RemoveAll(entry => entry.monsterUUid == uid);
        stunnedPlayers.Add(new(uid, probability, turns, animBundle));
    }

    public void AddToPoisonedPlayer(string uid, float probability, int turns, float damage, string animBundle)
    {
        poisonedPlayers.RemoveAll(entry => entry.monsterUUid == uid);
        poisonedPlayers.Add(new(uid, probability, turns, damage, animBundle));
    }

    public bool IsInConfusedList(string uid, [NotNullWhen(true)] out PZConfusedPlayer? entry) =>
        (entry = confusedPlayers.Find(one => one.monsterUUid == uid)) is not null;

    public bool IsInPoisonedList(string uid, [NotNullWhen(true)] out PZPoisonedPlayer? entry) =>
        (entry = poisonedPlayers.Find(one => one.monsterUUid == uid)) is not null;

    public bool IsInStunnedList(string uid, [NotNullWhen(true)] out PZStunnedPlayer? entry) =>
        (entry = stunnedPlayers.Find(one => one.monsterUUid == uid)) is not null;
}
