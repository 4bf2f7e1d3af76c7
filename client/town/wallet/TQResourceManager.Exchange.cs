using Com.Sorvik.Proto;
using Engine;
using ResourceConversionConstantProto = Com.Sorvik.Proto.StartupResponseProto.Types.StartupConstants.Types.ResourceConversionConstantProto;

namespace Brindlecove;

// Gems for other resources, and what happens when there are too few gems.
public sealed partial class TQResourceManager
{
    static readonly Dictionary<string, ResourceStateUpdateQueueObject> resourceUpdatesQueue = [];

    /// <summary>What gems buy, as a smooth line through the prices that the server has set.</summary>
    public readonly Dictionary<ResourceType, Curve> gemsForResourcesCurves = [];

    /// <summary>Follows an exchange that the server has agreed to, as soon as it has told the new amounts.</summary>
    public Action? ExchangeGemsForResourceHandler;

    public int GetGemsForResource(ResourceType otherResource, int amountNeeded) =>
        TQWhiteboard.calculateGemConversionForResourceType(otherResource, amountNeeded);

    /// <summary>
    /// Buys something for gems, and tells how many; -1 when there are too few. The action waits until the server has told the new amounts;
    /// nothing comes of it when the exchange is refused.
    /// </summary>
    public int SpendGemsForOtherResource(ResourceType otherResource, int amountNeeded, Action? action = null)
    {
        var price = GetGemsForResource(otherResource, amountNeeded);
        if (!IsGemsAvaialable(price)) return -1;
        var network = UWSNetworkManager.Instance;
        var tag = network.SendRequest(new ExchangeGemsForResourcesRequestProto
        {
            Sender = TQWhiteboard.localMupWithResources,
            NumGems = price,
            NumResources = amountNeeded,
            ResourceType = otherResource,
            ClientTime = TQUtil.timeNowMillis,
        }, EventProtocolRequest.CExchangeGemsForResourcesEvent, tag =>
        {
            if (DealWithSpendGemsForOtherResourceResponse(tag, action) && otherResource == ResourceType.GachaCredits) TQAnalyticsManager.instance?.LogGemToTokensTransaction(price, amountNeeded);
        });
        network.AddToUnrespondedUpdate(new ResourceStateUpdate().initWithTag(ResourceType.Gems, tag, -price));
        network.AddToUnrespondedUpdate(new ResourceStateUpdate().initWithTag(otherResource, tag, amountNeeded));
        return price;
    }

    /// <summary>Whether there are so many gems. If not, the player is offered more.</summary>
    public bool IsGemsAvaialable(int amount)
    {
        if (CanSpend(ResourceType.Gems, amount)) return true;
        OfferGems();
        return false;
    }

    /// <summary>Offers more gems, to be had in the town's shop.</summary>
    public void CreateNotEnoughGemsPopup() => NotEnoughGems(() => EnterShop(SceneType.CITY));

    /// <summary>Remembers the amounts under a tag, unless there are some already.</summary>
    public void TakeResourceSnapshotAndQueue(string tag) => resourceUpdatesQueue.TryAdd(tag, new(
        resources[ResourceType.Cash], resources[ResourceType.Oil], resources[ResourceType.GachaCredits], resources[ResourceType.Gems]));

    /// <summary>Puts back the amounts that were remembered under the tag.</summary>
    public void ApplyResourceSnapShot(string tag)
    {
        if (resourceUpdatesQueue.Remove(tag, out var amounts)) amounts.Update();
    }

    void SetupGemForResourceCurve(IEnumerable<ResourceConversionConstantProto> prices)
    {
        foreach (var kind in prices.GroupBy(price => price.ResourceType))
        {
            var points = kind.DistinctBy(price => price.ResourceAmt).OrderBy(price => price.ResourceAmt);
            gemsForResourcesCurves[kind.Key] = Curve.Through([.. points.Select(price => ((float)price.ResourceAmt, (float)price.NumGems))]);
        }
    }

    bool DealWithSpendGemsForOtherResourceResponse(string tagString, Action? action)
    {
        var network = UWSNetworkManager.Instance;
        var status = network.GetResponse<ExchangeGemsForResourcesResponseProto>(tagString)?.Status;
        if (status == ResponseStatus.Success)
        {
            network.RemoveAllUpdatesForTag(tagString);
            ExchangeGemsForResourceHandler += action;
            return true;
        }
        TQActionManager.Popup.DisplayRedError?.Invoke(Messeges.UPGRADE_STORAGE);
        TQUtil.LogWarning($"Problem exchanging gems for other resource: {status}");
        network.RemoveAndUndoAllUpdatesForTag(tagString);
        return false;
    }

    void OfferGems()
    {
        TQTutorialManager.instance?.currUi = null;
        NotEnoughGems(() => EnterShop(TQWhiteboard.currSceneType));
    }

    static void NotEnoughGems(Action enterShop) => TQPopupManager.CreatePopup("Not Enough Gems", "You don't have enough gems. Want more?",
        ["Enter Shop"], ["purplemenuoption"], [enterShop], "purple", b_localiseText: false, topCloseButton: true);

    /// <summary>Opens the shop of a view, where gems are to be had.</summary>
    internal void EnterShop(SceneType view)
    {
        TQActionManager.Popup.CloseAllPopups?.Invoke();
        if (view == SceneType.PUZZLE) ShopPage.OpenAt(TQTriggerShopPopupButton.Button.FUNDS, view);
        else TQTriggerShopPopupButton.GotoShortCut(TQTriggerShopPopupButton.Button.FUNDS);
    }
}
