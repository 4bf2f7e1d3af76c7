using Com.Sorvik.Proto;

namespace Brindlecove.Server;

/// <summary>
/// What helps on the board, made one after another. The game tells late what the player has changed, so a first entry may have begun a
/// while ago, though never while the factory was still busy with something else.
/// </summary>
static class Factory
{
    public static CreateBattleItemResponseProto Change(Turn turn, CreateBattleItemRequestProto request)
    {
        var (player, queue) = (turn.Player, turn.Player.BattleItems.BattleItemQueue);
        Refusal.If(BattleItemMaking.PowerLimit(turn.Records) == 0, ResponseStatus.FailNotEnabled);
        var first = queue.FirstOrDefault();
        var (cancelled, bought) = (request.BiqfuDelete.ExceptBy(request.BiqfuNew.Select(Name), Name).ToList(), request.BiqfuNew.ExceptBy(request.BiqfuDelete.Select(Name), Name).ToList());
        foreach (var entry in cancelled) Remove(turn, player, Find(queue, entry) ?? throw new Refusal(ResponseStatus.FailDoesntExist));
        foreach (var entry in bought) Add(turn, entry);
        foreach (var entry in request.BiqfuNew) Find(queue, entry)?.ElapsedTime = entry.ElapsedTime;
        var power = BattleItemMaking.Power(turn.Content, player.BattleItems.BattleItem, queue);
        Refusal.If(bought.Count > 0 && power > BattleItemMaking.PowerLimit(turn.Records), ResponseStatus.FailNotEnabled);
        Pay(turn, request, cancelled, bought);

        if (queue.FirstOrDefault() is not { } next) return new() { Status = ResponseStatus.Success };
        if (next != first)
        {
            var told = request.BiqfuUpdate.Concat(request.BiqfuNew).FirstOrDefault(entry => Name(entry) == Name(next)) ?? next;
            next.ExpectedStartTime = Math.Max(Math.Min(told.ExpectedStartTime, turn.Now), IdleSince(turn));
        }
        BattleItemMaking.Arrange(turn.Records, queue);
        return new() { Status = ResponseStatus.Success };
    }

    /// <summary>Hands over what is done. Told again, it stays at one unit each.</summary>
    public static CompleteBattleItemResponseProto Finish(Turn turn, CompleteBattleItemRequestProto request)
    {
        var (player, queue) = (turn.Player, turn.Player.BattleItems.BattleItemQueue);
        var made = request.BiqfuCompleted.Select(entry => Find(queue, entry)).OfType<BattleItemQueueForUserProto>().Distinct().ToList();
        if (made.Count > 0)
        {
            // Research and friends may have made it faster meanwhile.
            BattleItemMaking.Arrange(turn.Records, queue);
            var end = made.Max(entry => BattleItemMaking.End(turn.Records, entry));
            var left = Math.Max(0, end - turn.Now - Timers.Grace);
            Refusal.If(left > 0 && !request.IsSpeedup, ResponseStatus.FailNotComplete);
            Refusal.If(request.GemsForSpeedup < GemPrices.ForTime(turn.Content.Constants, left, canBeFree: true), ResponseStatus.FailInsufficientGems);
            player.Spend(ResourceType.Gems, request.GemsForSpeedup);
            BusyUntil(player, Math.Min(end, turn.Now));
            foreach (var entry in made)
            {
                Remove(turn, player, entry);
                Stock(player, entry.BattleItemId).Quantity++;
            }
            if (left > 0 && queue.Count > 0) queue[0].ExpectedStartTime = turn.Now;
            BattleItemMaking.Arrange(turn.Records, queue);
        }
        var told = request.BiqfuCompleted.Select(entry => entry.BattleItemId).ToHashSet();
        return new() { Status = ResponseStatus.Success, UbiUpdated = { player.BattleItems.BattleItem.Where(owned => told.Contains(owned.BattleItemId)) } };
    }

    /// <summary>Used in battle, or thrown away.</summary>
    public static DiscardBattleItemResponseProto TakeAway(Turn turn, DiscardBattleItemRequestProto request)
    {
        foreach (var id in request.DiscardedBattleItemIds)
        {
            if (turn.Player.BattleItems.BattleItem.FirstOrDefault(owned => owned.BattleItemId == id) is not { Quantity: > 0 } owned) continue;
            owned.Quantity--;
            new Deeds(turn).Used(turn.Content.Find<BattleItemProto>(id));
        }
        return new() { Status = ResponseStatus.Success };
    }

    /// <summary>Items that were used on the queue bring forward all of it: what one entry does not need goes into the next.</summary>
    public static void SpeedUp(Turn turn, int minutes)
    {
        var queue = turn.Player.BattleItems.BattleItemQueue;
        queue[0].ExpectedStartTime -= minutes * 60_000L;
        BattleItemMaking.Arrange(turn.Records, queue);
        // Minutes that nothing is left to use are gone.
        if (BattleItemMaking.End(turn.Records, queue[^1]) <= turn.Now) BusyUntil(turn.Player, turn.Now);
    }

    // Numbers are used again, so an entry is known by its item too. One that only tells anew how long the queue has worked keeps both.
    static (int, int) Name(BattleItemQueueForUserProto entry) => (entry.Priority, entry.BattleItemId);

    static BattleItemQueueForUserProto? Find(IEnumerable<BattleItemQueueForUserProto> queue, BattleItemQueueForUserProto entry) =>
        queue.FirstOrDefault(other => Name(other) == Name(entry));

    static void Add(Turn turn, BattleItemQueueForUserProto entry)
    {
        var queue = turn.Player.BattleItems.BattleItemQueue;
        Refusal.If(turn.Content.Find<BattleItemProto>(entry.BattleItemId) is null, ResponseStatus.FailDoesntExist);
        Refusal.If(!BattleItemMaking.IsUnlocked(turn.Records, entry.BattleItemId), ResponseStatus.FailNotEnabled);
        Refusal.If(entry.Priority <= (queue.LastOrDefault()?.Priority ?? 0), ResponseStatus.FailOther);
        queue.Add(new BattleItemQueueForUserProto(entry) { UserUuid = turn.Player.Id });
    }

    static void Remove(Turn turn, Player player, BattleItemQueueForUserProto entry)
    {
        player.BattleItems.BattleItemQueue.Remove(entry);
        Running.Ended(turn, player, GameActionType.CreateBattleItem, $"{entry.Priority}");
    }

    // The player may get back less than was paid, since storages hold only so much. What is missing for the new ones costs gems.
    static void Pay(Turn turn, CreateBattleItemRequestProto request, List<BattleItemQueueForUserProto> cancelled, List<BattleItemQueueForUserProto> bought)
    {
        var (player, gems) = (turn.Player, 0);
        foreach (var (type, change) in new[] { (ResourceType.Cash, request.CashChange), (ResourceType.Oil, request.OilChange) })
        {
            var missing = change - Price(cancelled) + Price(bought);
            if (missing > 0) gems += GemPrices.ForResource(turn.Content.Constants, type, (int)Math.Min(missing, int.MaxValue));
            if (change > 0) player.Earn(type, Storages.Fitting(turn.Records, type, player.Held(type), change));
            else player.Spend(type, -change);

            long Price(List<BattleItemQueueForUserProto> entries) => entries.Select(entry => turn.Content.Find<BattleItemProto>(entry.BattleItemId)!)
                .Where(item => item.CreateResourceType == type).Sum(item => (long)BattleItemMaking.Price(turn.Records, item));
        }
        Refusal.If(request.GemCostForCreating < gems, ResponseStatus.FailInsufficientFunds);
        player.Spend(ResourceType.Gems, request.GemCostForCreating);
    }

    // At first it has been idle since it stands.
    static long IdleSince(Turn turn) => turn.Player.Town.OwnerNormStructs.Where(building => turn.Content.Building(building.StructId)?.Kind is BattleItemFactoryProto)
        .Select(building => building.PurchaseTime).Append(turn.Player.Get<Workbench>().BusyUntil).Max();

    static void BusyUntil(Player player, long time)
    {
        var bench = player.Get<Workbench>();
        bench.BusyUntil = Math.Max(bench.BusyUntil, time);
    }

    static UserBattleItemProto Stock(Player player, int battleItemId)
    {
        var stock = player.BattleItems.BattleItem;
        var owned = stock.FirstOrDefault(owned => owned.BattleItemId == battleItemId);
        if (owned is null) stock.Add(owned = new() { UserBattleItemId = $"{Guid.NewGuid()}", UserUuid = player.Id, BattleItemId = battleItemId });
        return owned;
    }
}
