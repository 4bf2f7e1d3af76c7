/*
 * Takes payment for a grab (the daily free one, gacha credits or a ticket item), draws prizes by
 * weight and grants them. Both public methods find the machine, have Draw pick from its prizes and
 * pass the result to Give, which grants all rewards in one go. The only state kept here is on the
 * player: the time of the last free grab, the mark of the first basic grab and the ticket count.
 */
using Com.Sorvik.Proto;
using BoosterPackType = Com.Sorvik.Proto.BoosterPackProto.Types.BoosterPackType;
using RewardType = Com.Sorvik.Proto.RewardProto.Types.RewardType;

namespace Brindlecove.Server;

/// <summary>The claw machines. Which prize it is and what it costs is up to the server alone.</summary>
static class Claw
{
    public static PurchaseBoosterPackResponseProto Grab(Turn turn, PurchaseBoosterPackRequestProto request)
    {
        var (player, machine, inBulk) = (turn.Player, Machine(turn, request.BoosterPackId), request.BuyingInBulk);
        if (request.DailyFreeBoosterPack)
        {
            // The grace is added to the server's time, so a game whose clock runs a little ahead
            // is not refused. A free grab is never a bulk one.
            Refusal.If(inBulk || !Grabs.IsFree(player.User.LastFreeBoosterPackTime, turn.Now + Timers.Grace), ResponseStatus.FailOther);
            player.User.LastFreeBoosterPackTime = turn.Now;
            turn.Tell(player);
        }
        else
        {
            Refusal.If(inBulk && !Grabs.HasHighRollerMode(turn.Records), ResponseStatus.FailNotAuthorized);
            player.Spend(ResourceType.GachaCredits, Grabs.Price(turn.Content, machine, inBulk));
        }

        new Deeds(turn).Grabbed(machine, inBulk);
        // One payment in bulk brings several draws.
        var prizes = Draw(turn, machine, inBulk ? turn.Content.Constants.BoosterPackConstantProto.NumberOfPacksGiven : 1);
        return new() { Status = ResponseStatus.Success, Prize = { prizes }, Reward = Give(turn, prizes) };
    }

    public static TradeItemForBoosterResponseProto GrabWithTicket(Turn turn, TradeItemForBoosterRequestProto request)
    {
        var ticket = turn.Player.Items.UserItems.FirstOrDefault(item => item.ItemId == request.ItemId && item.Quantity > 0);
        Refusal.If(ticket is null || turn.Content.Items.GetValueOrDefault(request.ItemId) is not { ItemType: ItemType.BoosterPack }, ResponseStatus.FailDoesntExist);
        var machine = Machine(turn, turn.Content.Items[request.ItemId].StaticDataId);
        var prizes = Draw(turn, machine, 1);
        // An entry that falls to zero stays in the list, so the search above asks for more than
        // zero.
        ticket!.Quantity--;
        new Deeds(turn).Grabbed(machine, inBulk: false);
        return new() { Status = ResponseStatus.Success, Prize = prizes[0], Rewards = Give(turn, prizes) };
    }

    static BoosterPackProto Machine(Turn turn, int id) => turn.Content.Find<BoosterPackProto>(id) ?? throw new Refusal(ResponseStatus.FailDoesntExist);

    // The first one is shown, so a Zindle comes before anything else.
    static List<BoosterItemProto> Draw(Turn turn, BoosterPackProto machine, int many)
    {
        var inside = turn.Content.Own.BoosterPrizes.Where(prize => prize.BoosterPackId == machine.BoosterPackId).ToList();
        // Whoever tries it for the first time has a whole new friend for sure.
        if (machine.Type == BoosterPackType.Basic && !turn.Player.User.IsBoughtRiggedBoosterPack)
        {
            turn.Player.User.IsBoughtRiggedBoosterPack = true;
            // This thins out a list made for this call, not the content. In bulk, all draws of
            // that first time come from it.
            inside.RemoveAll(prize => prize.Reward is not { Typ: RewardType.Monster, Amt: > 0 });
        }
        // False sorts before true, and the sort is stable: within each group the prizes stay as
        // drawn. Draws are independent, so a prize can come twice.
        return [.. Enumerable.Range(0, many).Select(_ => Draw(turn, inside)).OrderBy(prize => prize.Reward.Typ != RewardType.Monster)];
    }

    static BoosterItemProto Draw(Turn turn, List<BoosterItemProto> inside)
    {
        // Chances are weights and need not add up to one. With 1, 3 and 6, a roll of 0.35 gives
        // 3.5; less 1 is 2.5, less 3 is below zero, so the second prize wins.
        var left = turn.Chance.NextDouble() * inside.Sum(prize => prize.ChanceToAppear);
        // Rounding may leave a rest after all weights, and then the last prize is taken.
        return inside.First(prize => (left -= prize.ChanceToAppear) < 0 || prize == inside[^1]);
    }

    static UserRewardProto Give(Turn turn, List<BoosterItemProto> prizes) => new Rewards(turn).Grant([.. prizes.Select(prize => prize.Reward)]).Granted;
}
