using Com.Sorvik.Proto;

namespace Brindlecove.Rules;

/// <summary>
/// What a player owns, as the rules read it. The game and its server keep it each in their own way; the rules never change it, and
/// whoever needs the time is told it.
/// </summary>
public interface IPlayerRecords
{
    IGameData Data { get; }

    IReadOnlyList<FullUserStructureProto> Buildings { get; }
    IReadOnlyList<UserResearchProto> Research { get; }

    /// <summary>The game may know their health better than these records: a rule that needs it is told it.</summary>
    IEnumerable<FullUserMonsterProto> Zindles { get; }

    IEnumerable<UserItemProto> Items { get; }

    /// <summary>Items that are shortening something.</summary>
    IReadOnlyList<UserItemUsageProto> ItemsInUse { get; }

    IReadOnlyList<UserTaskCompletedProto> CompletedTasks { get; }

    /// <summary>How many squad mates have helped with something.</summary>
    /// <param name="owner">The uuid of the record that it belongs to.</param>
    int Helps(GameActionType action, string owner);

    /// <summary>What the player's research brings.</summary>
    Benefits Benefits => new(Data, Research);
}
