using Com.Sorvik.Proto;

namespace Brindlecove.Server;

/// <summary>Collecting, exchanging, and giving up what is too much.</summary>
static class Money
{
    const double Hour = 3_600_000;

    // Games gather collections for a while before they tell them.
    const long LongestWait = 60_000;

    public static RetrieveCurrencyFromNormStructureResponseProto Collect(Turn turn, RetrieveCurrencyFromNormStructureRequestProto request)
    {
        var town = new Town(turn);
        foreach (var retrieval in request.StructRetrievals) Collect(turn, town, request.Sender, retrieval);
        return new() { Status = ResponseStatus.Success };
    }

    static void Collect(Turn turn, Town town, MinimumUserProtoWithMaxResources sender, RetrieveCurrencyFromNormStructureRequestProto.Types.StructRetrieval retrieval)
    {
        var (player, building, amount) = (turn.Player, town.Building(retrieval.UserStructUuid), retrieval.AmountCollected);
        var (records, level) = (turn.Records, town.Level(building));
        if (!building.IsComplete || Production.Type(level) is not { } type) throw new Refusal(ResponseStatus.FailNotComplete);
        var (now, perHour) = (turn.Now + Timers.Grace, Production.PerHour(records, level));
        var made = (Math.Min(now, Production.End(records, building)) - building.LastRetrieved) / Hour * perHour;
        Refusal.If(amount < 0, ResponseStatus.FailOther);
        // Whoever was robbed while playing does not know it yet.
        var most = (int)Math.Max(0, Math.Min(Storages.OwnCapacity(records, level), made));
        if (amount > most)
        {
            amount = most;
            turn.Tell(player);
        }

        var fits = (int)Math.Clamp((long)Room(records, sender, type) - player.Held(type), 0, amount);
        player.Earn(type, fits);
        new Deeds(turn).Collected(type, fits);
        if (type == ResourceType.Cash) player.User.NumCoinsRetrievedFromStructs += fits;
        if (type == ResourceType.Oil) player.User.NumOilRetrievedFromStructs += fits;

        // The rest stays in the building, which counts again from a moment that leaves just so much. The game names it.
        var earliest = turn.Now - LongestWait - TimeFor(amount - fits);
        building.LastRetrieved = Math.Max(building.LastRetrieved + TimeFor(fits), Math.Clamp(retrieval.TimeOfRetrieval, earliest, now));

        long TimeFor(int part) => part == 0 ? 0 : (long)(part / perHour * Hour);
    }

    // Games learn a little later that a storage holds more, and have left in the building what did not fit by their reckoning.
    static int Room(IPlayerRecords player, MinimumUserProtoWithMaxResources sender, ResourceType type)
    {
        var told = type switch { ResourceType.Cash => sender.MaxCash, ResourceType.Oil => sender.MaxOil, _ => 0 };
        return told > 0 ? Math.Min(told, Storages.Capacity(player, type)) : Storages.Capacity(player, type);
    }

    public static ExchangeGemsForResourcesResponseProto Exchange(Turn turn, ExchangeGemsForResourcesRequestProto request)
    {
        var (player, type, amount) = (turn.Player, request.ResourceType, request.NumResources);
        var room = Storages.Capacity(turn.Records, type) - player.Held(type);
        Refusal.If(amount <= 0 || type == ResourceType.Gems || room <= 0, ResponseStatus.FailOther);
        // From the end of the price list on, more would cost less.
        Refusal.If(!turn.Content.Constants.Rccp.Any(price => price.ResourceType == type && price.ResourceAmt > amount), ResponseStatus.FailOther);
        Refusal.If(request.NumGems < GemPrices.ForResource(turn.Content.Constants, type, amount), ResponseStatus.FailInsufficientGems);
        player.Spend(ResourceType.Gems, request.NumGems);
        // The game keeps what fits as well, whatever was paid.
        player.Earn(type, Math.Min(amount, room));
        return new() { Status = ResponseStatus.Success };
    }

    /// <summary>The game reports what it has spent, or what the storages cannot hold.</summary>
    public static UpdateUserCurrencyResponseProto Spend(Turn turn, UpdateUserCurrencyRequestProto request)
    {
        if (request.Reason == "pvp") Duels.PaySearch(turn, request.GemsSpent);
        else
        {
            turn.Player.Spend(ResourceType.Cash, request.CashSpent);
            turn.Player.Spend(ResourceType.Oil, request.OilSpent);
            turn.Player.Spend(ResourceType.Gems, request.GemsSpent);
            if (turn.Content.Data.BattleItem.FirstOrDefault(item => BattleItemMaking.BoughtInBattle(item) == request.Reason) is { } used && request.GemsSpent >= used.InBattleGemCost) new Deeds(turn).Used(used);
        }
        return new() { Status = ResponseStatus.Success, Reason = request.Reason };
    }
}
