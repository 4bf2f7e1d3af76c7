using Com.Sorvik.Proto;

namespace Brindlecove.Server;

/// <summary>What a player owns, for the rules that the server shares with the game.</summary>
sealed class PlayerRecords(Content content, Player player) : IPlayerRecords
{
    public IGameData Data => content;

    public IReadOnlyList<FullUserStructureProto> Buildings => player.Town.OwnerNormStructs;
    public IReadOnlyList<UserResearchProto> Research => player.Research.UserResearchs;
    public IEnumerable<FullUserMonsterProto> Zindles => player.Roster.UsersMonsters;
    public IEnumerable<UserItemProto> Items => player.Items.UserItems;
    public IReadOnlyList<UserItemUsageProto> ItemsInUse => player.Items.ItemsInUse;
    public IReadOnlyList<UserTaskCompletedProto> CompletedTasks => player.Campaign.CompletedTasks;

    public int Helps(GameActionType action, string owner) => player.Squad.ClanData?.ClanHelpings
        .FirstOrDefault(help => help.HelpType == action && help.UserDataUuid == owner && help.Mup.UserUuid == player.Id)?.HelperUuids.Count ?? 0;
}

static class PlayerRecordsOfTurn
{
    extension(Turn turn)
    {
        /// <summary>The records of whoever asks.</summary>
        public IPlayerRecords Records => turn.RecordsOf(turn.Player);

        public IPlayerRecords RecordsOf(Player player) => new PlayerRecords(turn.Content, player);
    }
}
