using Com.Sorvik.Proto;

namespace Brindlecove.Rules;

/// <summary>What helps on the board is made one after another. Stock and queue together are limited by the power that they have.</summary>
public static class BattleItemMaking
{
    public static int Seconds(IPlayerRecords player, BattleItemProto item) =>
        Round.Nearest(player.Benefits.Reduced(ResearchType.ItemProductionSpeed) * (item.MinutesToCreate * 60));

    /// <summary>In the item's own resource.</summary>
    public static int Price(IPlayerRecords player, BattleItemProto item) =>
        Round.Nearest(player.Benefits.Reduced(ResearchType.ItemProductionCost, item.CreateResourceType) * item.CreateCost);

    /// <summary>What the game tells the server when somebody pays gems for one in the middle of a battle.</summary>
    public static string BoughtInBattle(BattleItemProto item) => $"Purchased {item.Name} in battle";

    public static bool IsUnlocked(IPlayerRecords player, int battleItemId) => Requirements.AreMet(player, GameType.BattleItem, battleItemId);

    /// <summary>While the factory is upgraded its old limit holds.</summary>
    public static int PowerLimit(IPlayerRecords player) => player.Working<BattleItemFactoryProto>()?.PowerLimit ?? 0;

    public static int Power(IGameData data, IEnumerable<UserBattleItemProto> stock, IEnumerable<BattleItemQueueForUserProto> queue) =>
        stock.Sum(owned => PowerOf(data, owned.BattleItemId) * owned.Quantity) + queue.Sum(entry => PowerOf(data, entry.BattleItemId));

    static int PowerOf(IGameData data, int battleItemId) => data.Find<BattleItemProto>(battleItemId)?.PowerAmount ?? 0;

    /// <summary>When an entry is done that starts when it says, with the help of friends.</summary>
    public static long End(IPlayerRecords player, BattleItemQueueForUserProto entry) =>
        entry.ExpectedStartTime + (player.Data.Find<BattleItemProto>(entry.BattleItemId) is { } item ? Seconds(player, item, $"{entry.Priority}") * 1000L : 0);

    /// <summary>Each begins when the one before it is done. When the first one began stays as it is.</summary>
    public static void Arrange(IPlayerRecords player, IReadOnlyList<BattleItemQueueForUserProto> queue)
    {
        for (var i = 1; i < queue.Count; i++) queue[i].ExpectedStartTime = End(player, queue[i - 1]);
    }

    /// <summary>The same with what friends take off: some minutes each, or a share where that is more.</summary>
    /// <param name="entry">The number of its place in the queue.</param>
    public static int Seconds(IPlayerRecords player, BattleItemProto item, string entry)
    {
        var seconds = Seconds(player, item);
        var helps = player.Helps(GameActionType.CreateBattleItem, entry);
        if (helps < 1 || Timing.Help(player.Data.Constants, GameActionType.CreateBattleItem) is not { } help) return seconds;
        return seconds - helps * Math.Max(help.AmountRemovedPerHelp * 60, Round.Nearest(help.PercentRemovedPerHelp * seconds));
    }
}
