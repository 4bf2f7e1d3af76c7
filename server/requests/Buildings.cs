/*
 * Changes the buildings in the player's town through a Town made anew for each request. Purchase
 * and Upgrade leave a building incomplete with its wait running; FinishNow ends the wait for gems,
 * FinishWaiting once the time is over, and both do it through town.Complete. What is not allowed
 * is thrown as a Refusal. Payment comes after the other checks and before the building changes, so
 * a player who cannot pay keeps the town as it was.
 */
using Com.Sorvik.Proto;

namespace Brindlecove.Server;

/// <summary>Buying, moving, upgrading and finishing buildings.</summary>
static class Buildings
{
    public static LoadPlayerCityResponseProto Load(Turn turn, LoadPlayerCityRequestProto request)
    {
        Refusal.If(request.CityOwnerUuid != turn.Player.Id, ResponseStatus.FailNoSuchPlayer);
        return turn.Player.Town;
    }

    public static PurchaseNormStructureResponseProto Purchase(Turn turn, PurchaseNormStructureRequestProto request)
    {
        // An unknown id gives null, which fails the pattern below just as a level with a
        // predecessor does. Only first levels can be bought; higher ones come through Upgrade.
        var (town, level) = (new Town(turn), turn.Content.Building(request.StructId));
        // Gem mines come from the store.
        if (level is not { Info.PredecessorStructId: 0 } || level.Kind is MoneyTreeProto) throw new Refusal(ResponseStatus.FailDoesntExist);
        town.NeedRequirements(GameType.Structure, level.Id);
        town.NeedRoomFor(level);
        town.NeedBuilder();
        Refusal.If(!town.HasSpace(request.StructCoordinates, level.Info.Width, level.Info.Height), ResponseStatus.FailOther);
        // What is missing is priced at the plain rate here, but by GemPrices.ForResource in
        // Upgrade, so the two are not interchangeable.
        turn.Player.Pay(level.Info.BuildResourceType, level.Info.BuildCost, request.GemsSpent, missing => GemPrices.AtPlainRate(turn.Content.Constants, missing));
        var building = town.Add(level.Id, request.StructCoordinates, isComplete: false);
        // Has to follow Add: it looks through the town's buildings, and for the goals that lead
        // into squads a house counts while it is still being built.
        Achievements.CatchUp(turn, turn.Player);
        return new() { Status = ResponseStatus.Success, UserStructUuid = building.UserStructUuid };
    }

    public static MoveOrRotateNormStructureResponseProto Move(Turn turn, MoveOrRotateNormStructureRequestProto request)
    {
        var town = new Town(turn);
        var building = town.Building(request.UserStructUuid);
        var info = town.Level(building).Info;
        // The building is handed along so that its own old cells do not stand in its way when it
        // moves by a single cell.
        Refusal.If(!town.HasSpace(request.CurStructCoordinates, info.Width, info.Height, building), ResponseStatus.FailOther);
        building.Coordinates = Town.Cell(request.CurStructCoordinates);
        return new() { Status = ResponseStatus.Success };
    }

    public static UpgradeNormStructureResponseProto Upgrade(Turn turn, UpgradeNormStructureRequestProto request)
    {
        var town = new Town(turn);
        var building = town.Building(request.UserStructUuid);
        Refusal.If(!building.IsComplete, ResponseStatus.FailNotBuiltYet);
        var next = turn.Content.Building(town.Level(building).Info.SuccessorStructId) ?? throw new Refusal(ResponseStatus.FailAtMaxLevelAlready);
        town.NeedRequirements(GameType.Structure, next.Id);
        // An upgrade that takes no time needs no free builder.
        if (next.Info.MinutesToBuild > 0) town.NeedBuilder();
        var type = next.Info.BuildResourceType;
        // Once this is paid, StructId names the new level at once, while IsComplete is false and
        // PurchaseTime starts the wait again.
        turn.Player.Pay(type, next.Info.BuildCost, request.GemsSpent, missing => GemPrices.ForResource(turn.Content.Constants, type, missing));
        (building.StructId, building.IsComplete, building.PurchaseTime) = (next.Id, false, turn.Now);
        return new() { Status = ResponseStatus.Success };
    }

    public static FinishNormStructWaittimeWithDiamondsResponseProto FinishNow(Turn turn, FinishNormStructWaittimeWithDiamondsRequestProto request)
    {
        var town = new Town(turn);
        var building = town.Building(request.UserStructUuid);
        // Keeps a repeated request from costing gems twice.
        Refusal.If(building.IsComplete, ResponseStatus.FailAlreadyFulfilled);
        // The price comes from the time left by the server's clock, and the offer has to reach it.
        // What is spent is the offer: at a price of 5, an offer of 4 is refused and one of 7 costs
        // 7.
        var price = GemPrices.ForTime(turn.Content.Constants, town.TimeLeft(building), canBeFree: true);
        Refusal.If(request.GemCostToSpeedup < price, ResponseStatus.FailInsufficientGems);
        turn.Player.Spend(ResourceType.Gems, request.GemCostToSpeedup);
        town.Complete(building);
        return new() { Status = ResponseStatus.Success };
    }

    /// <summary>Told twice, a finished building stays as it is.</summary>
    public static NormStructWaitCompleteResponseProto FinishWaiting(Turn turn, NormStructWaitCompleteRequestProto request)
    {
        var town = new Town(turn);
        var reply = new NormStructWaitCompleteResponseProto { Status = ResponseStatus.Success };
        foreach (var building in request.UserStructUuid.Select(town.Building))
        {
            // The time is checked here and not taken from the game's word. An id listed twice is
            // completed once but stands twice in the reply.
            Refusal.If(town.TimeLeft(building) > 0, ResponseStatus.FailNotComplete);
            if (!building.IsComplete) town.Complete(building);
            reply.UserStruct.Add(building);
        }
        return reply;
    }
}
