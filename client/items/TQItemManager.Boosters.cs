using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

// Items that pay for a go at a claw machine.
public sealed partial class TQItemManager
{
    /// <summary>Trades a ticket in. Until the server has answered it is not in hand; one that is refused comes back.</summary>
    public void DoTradeForBoosters(UserItemProto ticket, Action<TradeItemForBoosterResponseProto?> completion) =>
        Run(TradeItemForBooster(ticket.ItemId, completion));

    IEnumerator<Wait> TradeItemForBooster(int itemId, Action<TradeItemForBoosterResponseProto?> completion)
    {
        var fromHand = new Dictionary<int, int> { [itemId] = TakeFromHand(itemId, 1) };
        var request = new TradeItemForBoosterRequestProto { Sender = TQWhiteboard.localMup, ItemId = itemId, ClientTime = TQUtil.timeNowMillis };
        yield return UWSNetworkManager.Instance.Ask(request, out Answer<TradeItemForBoosterResponseProto> answer);
        var reply = answer.Reply;
        Settle(fromHand, reply is { Status: ResponseStatus.Success });
        if (reply is { Status: ResponseStatus.Success, Rewards: { } rewards }) TQWhiteboard.UpdateGameStateForRewardProto(rewards);
        else TQUtil.LogError($"Error trading item for booster: {reply?.Status}");
        completion(reply);
    }
}
