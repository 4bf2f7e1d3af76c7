using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>
/// Takes what was bought as soon as the server hands it out, wherever the player is, and shows it. After each start it sends what is paid
/// for and was not handed out yet.
/// </summary>
public sealed class TQPurchaseHandler : Component
{
    /// <summary>Gem mines that have no place in town yet.</summary>
    readonly List<FullUserStructureProto> mines = [];

    bool hasSent;

    protected override void Listen()
    {
        Hear(ref TQActionManager.IAP.OnIAPVerificationSuccess, Take);
        Hear(ref TQActionManager.AdEvents.ClaimedRewardGems, TQRewardPopup.OnAdRewardClaim);
        Hear(ref TQActionManager.Scene.OnCity, OnCity);
    }

    void Take(InAppPurchaseResponseProto reply)
    {
        // Asked before it comes, or what is new would look old.
        var hadHighRollerMode = TQItemManager.instance!.hasHighRollerMode;
        TQSolvaneManager.instance?.RecordIAPPurchase(reply);
        if (reply.Rewards is { } rewards) TQWhiteboard.UpdateGameStateForRewardProto(rewards);
        if (reply.PurchasedSalesPackage is { } bought) UpdatePackage(bought, reply.SuccessorSalesPackage);
        mines.AddRange(reply.UpdatedMoneyTree);
        PlaceMines();
        TQRewardPopup.OnInAppVerificationSuccess(reply, hadHighRollerMode);
    }

    void OnCity()
    {
        // The town has to be there first.
        After(0.2f, PlaceMines);
        if (hasSent) return;
        hasSent = true;
        Run(SendOwed());
    }

    IEnumerator<Wait> SendOwed()
    {
        yield return 1;
        yield return Wait.Until(static () => !TQTutorialManager.IsOn && TQWhiteboard.currSceneType == SceneType.CITY && !TQIAPManager.IsDoingInApp);
        var owed = TQIAPManager.Billing?.Unconsumed.Where(static purchase => purchase.purchaseState == 0).ToList() ?? [];
        if (owed.Count == 0) yield break;
        var (notices, wasPaused) = (TQHudNotificationManager.Instance, TQHudNotificationManager.Instance.IsPaused);
        notices.PauseNotifications();
        try
        {
            foreach (var purchase in owed) yield return TQIAPManager.instance!.RestorePurchase(purchase);
        }
        finally
        {
            if (!wasPaused) notices.ResumeNotifications();
        }
    }

    // In a battle there is no ground to stand on.
    void PlaceMines()
    {
        if (TQSceneManager.instance is not { cityState: true, loadingState: false } || TQBuildingManager.instance is not { } town) return;
        foreach (var mine in mines)
            if (town.GetBuildingWithUUID(mine.UserStructUuid) is { } standing)
            {
                town.AddOrUpdateUserStructureList([mine]);
                standing.userStructProto = mine;
            }
            else if (!TQWhiteboard.hasMoneyTree)
            {
                town.CreatePurchasedBuilding(mine);
                town.GetBuildingWithUUID(mine.UserStructUuid)?.Celebrate();
            }
        mines.Clear();
    }

    static void UpdatePackage(SalesPackageProto bought, SalesPackageProto? next)
    {
        var offers = TQWhiteboard.SalesPackageList;
        offers.RemoveAll(offer => offer.Uuid == bought.Uuid);
        if (next is { SalesProductId.Length: > 0 } && !offers.Exists(offer => offer.Uuid == next.Uuid)) offers.Add(next);
    }
}
