/*
 * Lets the shared rules read a player's state through IPlayerRecords. RecordsOf makes a thin view
 * that copies nothing, and Attacks uses it to work out loot and production.
 */
using Com.Sorvik.Proto;

namespace Brindlecove.Server;

/// <summary>What a player owns, for the rules that the server shares with the game.</summary>
sealed class PlayerRecords(Turn turn, Player player) : IPlayerRecords
{
    public IGameData Data => turn.Content;

    /// <summary>
    /// Read from the player at each access, so a change made during the turn shows at once.
    /// </summary>
    public IReadOnlyList<FullUserStructureProto> Buildings => player.Town.OwnerNormStructs;
    public IReadOnlyList<UserResearchProto> Research => player.Research.UserResearchs;
    public IEnumerable<FullUserMonsterProto> Zindles => player.Roster.UsersMonsters;
    public IEnumerable<UserItemProto> Items => player.Items.UserItems;
    public IReadOnlyList<UserItemUsageProto> ItemsInUse => player.Items.ItemsInUse;
    public IReadOnlyList<UserTaskCompletedProto> CompletedTasks => player.Campaign.CompletedTasks;

    /// <summary>
    /// 0 without a squad or a matching request. Helpers beyond the maximum do not count: 7 of at
    /// most 5 give 5.
    /// </summary>
    public int Helps(GameActionType action, string owner) => Squad.Of(turn, player)?.Helping(player, action, owner) is { } help ? Math.Min(help.HelperUuids.Count, help.MaxHelpers) : 0;
}

static class PlayerRecordsOfTurn
{
    extension(Turn turn)
    {
        /// <summary>The records of whoever asks.</summary>
        public IPlayerRecords Records => turn.RecordsOf(turn.Player);

        public IPlayerRecords RecordsOf(Player player) => new PlayerRecords(turn, player);
    }
}
