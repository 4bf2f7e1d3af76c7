using Com.Sorvik.Proto;

namespace Brindlecove.Server;

/// <summary>Items that shorten a wait, and those that turn into a resource. What the player has none of is paid in gems.</summary>
static class Items
{
    public static TradeItemForSpeedUpsResponseProto SpeedUp(Turn turn, TradeItemForSpeedUpsRequestProto request)
    {
        var (player, reply) = (turn.Player, new TradeItemForSpeedUpsResponseProto { Status = ResponseStatus.Success });
        Refusal.If(request.ItemsUsed.Count == 0, ResponseStatus.FailOther);
        foreach (var wish in request.ItemsUsed)
        {
            var item = turn.Content.Items.GetValueOrDefault(wish.ItemId);
            Refusal.If(item is not { ItemType: ItemType.SpeedUp } || item.GameActionType != GameActionType.NoHelp && item.GameActionType != wish.ActionType, ResponseStatus.FailOther);
            Refusal.If(!Running.Is(player, wish.ActionType, wish.UserDataUuid), ResponseStatus.FailDoesntExist);
            var usage = new UserItemUsageProto
            {
                UsageUuid = $"{Guid.NewGuid()}", UserUuid = player.Id, ItemId = wish.ItemId, TimeOfEntry = turn.Now, UserDataUuid = wish.UserDataUuid, ActionType = wish.ActionType,
            };
            player.Items.ItemsInUse.Add(usage);
            reply.ItemsUsed.Add(usage);
        }
        Take(turn, request.ItemsUsed.Select(wish => wish.ItemId), request.GemsSpent);
        // A queue reckons anew how far everybody is, so it gets all of them at once.
        foreach (var all in request.ItemsUsed.GroupBy(wish => (wish.ActionType, wish.UserDataUuid)))
        {
            var minutes = all.Sum(wish => turn.Content.Items[wish.ItemId].Amount);
            if (all.Key.ActionType == GameActionType.Heal) Hospitals.MoveAhead(turn, player, all.Key.UserDataUuid, minutes * 60_000L);
            if (all.Key.ActionType == GameActionType.CreateBattleItem) Factory.SpeedUp(turn, minutes);
        }
        return reply;
    }

    /// <summary>The game tells what has ended. What the server has forgotten itself is no fault.</summary>
    public static RemoveUserItemUsedResponseProto Forget(Turn turn, RemoveUserItemUsedRequestProto request)
    {
        var inUse = turn.Player.Items.ItemsInUse;
        var ended = request.UserItemUsedUuid.ToHashSet();
        foreach (var usage in inUse.Where(usage => ended.Contains(usage.UsageUuid)).ToList()) inUse.Remove(usage);
        return new() { Status = ResponseStatus.Success };
    }

    /// <summary>The storages do not limit this: the player spends it at once, and the game gives up what is too much.</summary>
    public static TradeItemForResourcesResponseProto Trade(Turn turn, TradeItemForResourcesRequestProto request)
    {
        Refusal.If(request.ItemIdsUsed.Count == 0, ResponseStatus.FailOther);
        foreach (var id in request.ItemIdsUsed)
        {
            var item = turn.Content.Items.GetValueOrDefault(id);
            var type = item?.ItemType switch
            {
                ItemType.ItemCash => ResourceType.Cash,
                ItemType.ItemOil => ResourceType.Oil,
                ItemType.ItemGachaCredit => ResourceType.GachaCredits,
                _ => throw new Refusal(ResponseStatus.FailOther),
            };
            turn.Player.Earn(type, item!.Amount);
        }
        Take(turn, request.ItemIdsUsed, request.GemsSpent);
        return new() { Status = ResponseStatus.Success };
    }

    /// <summary>Takes the units out of the player's hand, and the price of those that are not there.</summary>
    public static void Take(Turn turn, IEnumerable<int> ids, int gems)
    {
        var player = turn.Player;
        var price = 0L;
        foreach (var (id, units) in ids.CountBy(id => id))
        {
            var owned = player.Items.UserItems.FirstOrDefault(item => item.ItemId == id);
            var used = Math.Min(units, owned?.Quantity ?? 0);
            owned?.Quantity -= used;
            if (used == units) continue;
            var each = ItemPrices.For(turn.Records, id);
            Refusal.If(each < 1, ResponseStatus.FailOther);
            price += (long)each * (units - used);
        }
        Refusal.If(gems < price, ResponseStatus.FailInsufficientGems);
        player.Spend(ResourceType.Gems, gems);
    }
}
