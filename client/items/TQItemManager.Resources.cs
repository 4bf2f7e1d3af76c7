using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

// Items that turn into cash, oil or tokens for the claw.
public sealed partial class TQItemManager
{
    /// <summary>Offers items, or gems, for a resource that the player lacks.</summary>
    /// <param name="gemsForMissing">The price of what is missing, where the caller takes another than the usual.</param>
    public void Init(ResourceType resourceType, int resourceNeeded, Action? onActionComplete, Action? onGemActionComplete, Func<int, int>? gemsForMissing) =>
        TQItemSelectionPopup.Instance.Init(resourceType, resourceNeeded, fillToMax: false, onActionComplete, onGemActionComplete, gemsForMissing);

    public void tradeItemForResources(int itemId, Action? after = null) => tradeItemIdsForResources(new Dictionary<int, int> { [itemId] = 1 }, accumulate: false, after);

    /// <summary>Turns so many units of each item into what they hold. What the player lacks of them is bought for gems.</summary>
    /// <param name="accumulate">Adds the resources at once, also above what the storages hold, since they are about to be spent.</param>
    /// <param name="after">Called then, or else with the answer.</param>
    public void tradeItemIdsForResources(IReadOnlyDictionary<int, int> itemIds, bool accumulate, Action? after)
    {
        var request = new TradeItemForResourcesRequestProto { Sender = TQWhiteboard.localMupWithResources, ClientTime = TQUtil.timeNowMillis };
        var gains = new Dictionary<ResourceType, int> { [ResourceType.Cash] = 0, [ResourceType.Oil] = 0, [ResourceType.GachaCredits] = 0 };
        var fromHand = new Dictionary<int, int>();
        foreach (var (id, count) in itemIds)
        {
            if (id < 1 || count < 1 || Kind(id) is not { } item) continue;
            fromHand[id] = TakeFromHand(id, count);
            request.GemsSpent += TQWhiteboard.priceForItemId(id) * (count - fromHand[id]);
            if (fromHand[id] > 0) request.NuUserItems.Add(new UserItemProto { UserUuid = TQWhiteboard.localMup?.UserUuid ?? "", ItemId = id, Quantity = GetUsableCount(id) });
            if (ResourceOf(item.ItemType) is { } type) gains[type] += count * item.Amount;
            request.ItemIdsUsed.AddRange(Enumerable.Repeat(id, count));
        }
        if (request.ItemIdsUsed.Count > 0) Run(sendTradeItemsForResourceMesseage(request, fromHand, gains, accumulate, after));
    }

    IEnumerator<Wait> sendTradeItemsForResourceMesseage(TradeItemForResourcesRequestProto request, Dictionary<int, int> fromHand, Dictionary<ResourceType, int> gains,
        bool accumulate, Action? OnComplete)
    {
        // What was collected before comes into the purse before this.
        if (TQResourceManager.instance is { } wallet) yield return wallet.RunCollectResources();
        var network = UWSNetworkManager.Instance;
        var tag = network.SendRequest(request, EventProtocolRequest.CTradeItemForResourcesEvent);
        if (accumulate)
        {
            TQUpdateUserClientManager.BypassResourceCapacityCheckTag = tag;
            foreach (var (type, amount) in gains)
            {
                var gain = new ResourceStateUpdate();
                gain.updateWithTag(type, tag, amount, enforceMax: false);
                network.AddToUnrespondedUpdate(gain);
            }
            OnComplete?.Invoke();
        }
        yield return network.Answer(tag);
        var status = network.GetResponse<TradeItemForResourcesResponseProto>(tag)?.Status;
        Settle(fromHand, status == ResponseStatus.Success);
        if (status == ResponseStatus.Success) network.RemoveAllUpdatesForTag(tag);
        else
        {
            network.RemoveAndUndoAllUpdatesForTag(tag);
            TQActionManager.Popup.DisplayRedError?.Invoke("That did not work. Try again!");
            TQUtil.LogError($"Error trading Item for resource: {status}");
        }
        if (!accumulate) OnComplete?.Invoke();
    }

    internal static ResourceType? ResourceOf(ItemType type) => type switch
    {
        ItemType.ItemCash => ResourceType.Cash,
        ItemType.ItemOil => ResourceType.Oil,
        ItemType.ItemGachaCredit => ResourceType.GachaCredits,
        _ => null,
    };
}
