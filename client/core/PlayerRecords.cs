/*
 * Reads the managers anew at each access and keeps no copy, so the shared rules see the present
 * state. Where research, Zindles or items have no manager yet, they get an empty list.
 */
using Com.Sorvik.Proto;

namespace Brindlecove;

/// <summary>What the player owns, for the rules that the game shares with its server.</summary>
sealed class PlayerRecords : IPlayerRecords
{
    public IGameData Data => TQDataManager.instance;

    public IReadOnlyList<FullUserStructureProto> Buildings => TQBuildingManager.UserStructsList;
    public IReadOnlyList<UserResearchProto> Research => TQResearchManager.Instance?.AllUserResearchList ?? [];
    /// <summary>
    /// Entries without a userMonster drop out. The query runs again each time it is enumerated.
    /// </summary>
    public IEnumerable<FullUserMonsterProto> Zindles => TQMonsterManager.instance?.userMonsters.Select(zindle => zindle.userMonster).OfType<FullUserMonsterProto>() ?? [];
    public IEnumerable<UserItemProto> Items => TQItemManager.instance?.currUserItems.Values.AsEnumerable() ?? [];
    public IReadOnlyList<UserItemUsageProto> ItemsInUse => TQItemManager.instance?.itemsInUse ?? [];
    public IReadOnlyList<UserTaskCompletedProto> CompletedTasks => TQWhiteboard.UserTasksCompletedList;

    /// <summary>
    /// Without a helper the count is 0, and a negative one is raised to 0: -1 gives 0, 3 stays 3.
    /// </summary>
    public int Helps(GameActionType action, string owner) => Math.Max(0, TQClanManager.clanHelpUtil?.GetNumClanHelpsForType(action, owner) ?? 0);
}
