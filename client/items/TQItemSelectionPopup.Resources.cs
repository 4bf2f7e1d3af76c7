using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

// Cash, oil or tokens for the claw: a missing amount, or full storages.
public sealed partial class TQItemSelectionPopup
{
    /// <summary>Units that wait until they are enough.</summary>
    readonly Dictionary<int, int> itemsSelected = [];

    ResourceType screenResourceType;
    bool fillToMaxPopup;
    int resourceNeededToStart, picked, shownCollected;
    Func<int, int>? gemsForMissing;

    /// <summary>Paid for units that wait. The server does not know of it yet.</summary>
    public int totalGemsSpent { get; private set; }

    /// <summary>What the player has, with what is picked, up to what is needed.</summary>
    public int resourceCollected => (int)Math.Min((long)TQResourceManager.resources[screenResourceType] + picked, Target);

    int Target => fillToMaxPopup ? TQResourceManager.maxes[screenResourceType] : resourceNeededToStart;

    int Missing => Target - resourceCollected;

    /// <param name="fillToMax">Offers all that the storages have room for.</param>
    /// <param name="gemsForMissing">The price of what is missing, where the caller takes another than the usual.</param>
    public void Init(ResourceType resourceType, int resourceNeeded, bool fillToMax, Action? onActionComplete = null, Action? onGemActionFinshed = null, Func<int, int>? gemsForMissing = null)
    {
        Forget();
        (screenResourceType, resourceNeededToStart, fillToMaxPopup, this.gemsForMissing) = (resourceType, resourceNeeded, fillToMax, gemsForMissing);
        shownCollected = -1;
        var areTokens = resourceType == ResourceType.GachaCredits;
        if (areTokens) (bar.Active, barIcon.Active, packageGroup.Active) = (false, false, true);
        else ShowBar(TQResourceManager.progressBars[resourceType], WalletPlace.IconOf(resourceType), ShareOf(resourceCollected));
        Show(ItemScreenType.FILL_RESOURCES, "GET MORE TOKENS", !areTokens && Missing > 0 ? TQItemSelectionEntry.ItemButtonType.GEM_RESOURCE : null,
            Offered(item => TQItemManager.ResourceOf(item.ItemType) == resourceType));
        (OnActionCompleteCallback, OnGemActionFinishedCallback) = (onActionComplete, onGemActionFinshed);
        FollowResource();
    }

    void FollowResource()
    {
        if (!Node.IsLive) return;
        if (screenResourceType == ResourceType.GachaCredits)
        {
            // Whoever just wants some stays as long as they like.
            if (resourceNeededToStart > 0 && Missing <= 0) GoOnWithEnough();
            return;
        }
        if (Missing > 0 && entries is [{ itemButtonType: TQItemSelectionEntry.ItemButtonType.GEM_RESOURCE } gems, ..]) gems.ShowGems(GemsForRest);
        var collected = (int)Shown(resourceCollected, 0);
        if (shownCollected != collected)
        {
            shownCollected = collected;
            bar.Value = ShareOf(collected);
            bar.Text = $"{collected}/{Target}";
            var (name, shout) = screenResourceType == ResourceType.Cash ? ("Cash", "CASH") : ("OIL", "OIL");
            window.Ribbon.Text = fillToMaxPopup ? $"FILL {shout}" : $"MISSING {TQUtil.CommafyNumber(Target - collected)} {name}";
        }
        if (Missing > 0) return;
        if (fillToMaxPopup) RemoveGemRow();
        else if (bar.Filling.currVal >= 1) GoOnWithEnough();
    }

    // It may be enough without any item: money that was on its way has come, and tokens are in the wallet as soon as they are bought.
    void GoOnWithEnough()
    {
        if (flying == 0 && TQPopupManager.instance.IsThisTopLayer(window.Popup)) GoOn(OnActionCompleteCallback);
    }

    float ShareOf(int collected) => Target == 0 ? 1 : (float)collected / Target;

    void UseToken(TQItemSelectionEntry entry, ItemProto item)
    {
        // Enough is picked already, and on its way.
        if (itemsSelected.Count > 0 && Missing == 0) return;
        var held = TQResourceManager.resources[screenResourceType] + coming;
        var room = TQResourceManager.maxes[screenResourceType];
        if (fillToMaxPopup && held >= room)
        {
            var town = TQBuildingManager.instance!;
            var storage = town.GetAllStorageBuildings().FirstOrDefault(building => building.combinedProto?.storage?.ResourceType == screenResourceType);
            var advice = town.CanStoreMore(screenResourceType) ? $" Upgrade or build more {storage?.combinedProto!.structInfo.Name ?? "storages"} to store more!" : "";
            TQActionManager.Popup.DisplayRedError?.Invoke($"Your storages are full.{advice}");
            return;
        }
        // What is needed is spent at once, so only the rest has to fit.
        var lost = held + picked + item.Amount - room - (fillToMaxPopup ? 0 : resourceNeededToStart);
        if (screenResourceType != ResourceType.GachaCredits && lost > 0 && !resourceWastePermission) AskAboutWaste(entry, (int)lost);
        else Allowed(entry, item, () => Take(entry, item));
    }

    void Take(TQItemSelectionEntry entry, ItemProto item)
    {
        if (screenResourceType == ResourceType.GachaCredits && entry.gemCost > 0)
        {
            if (Wallet.SpendGemsForOtherResource(screenResourceType, item.Amount) < 0) return;
        }
        else if (entry.gemCost > 0 && !Wallet.Spend(ResourceType.Gems, entry.gemCost)) return;
        else if (fillToMaxPopup || screenResourceType == ResourceType.GachaCredits) Items.tradeItemForResources(item.ItemId, Await(item.Amount));
        else
        {
            totalGemsSpent += entry.gemCost;
            itemsSelected[item.ItemId] = itemsSelected.GetValueOrDefault(item.ItemId) + 1;
            picked += item.Amount;
        }
        Send(entry, $"+{TQUtil.ShortenNumber(item.Amount)}");
        entry.Refresh();
    }

    void FillWithGems(Action? pay)
    {
        if (fillToMaxPopup) Wallet.SpendGemsForOtherResource(screenResourceType, Missing);
        else GoOn(pay);
    }

    // Trades what was picked. The gems for it stay paid: the server takes them with the trade.
    void GoOn(Action? after)
    {
        var units = new Dictionary<int, int>(itemsSelected);
        totalGemsSpent = 0;
        itemsSelected.Clear();
        CloseItemPopup();
        if (units.Count > 0) Items.tradeItemIdsForResources(units, accumulate: true, after);
        else after?.Invoke();
    }

    void RemoveGemRow()
    {
        if (entries is not [{ itemButtonType: TQItemSelectionEntry.ItemButtonType.GEM_RESOURCE } gems, ..]) return;
        entries.RemoveAt(0);
        gems.Pool();
        table.Reposition();
    }

    void AskAboutWaste(TQItemSelectionEntry entry, int lost) => TQResourceManager.AskAboutLoss(screenResourceType, lost, "continue with this purchase", () =>
    {
        resourceWastePermission = true;
        Use(entry);
    });

    // The server has told the wallet anew, without the gems that were paid here.
    void CollectUserUpdate(FullUserProto user)
    {
        if (totalGemsSpent > 0) Wallet.ResourceStateUpdate(ResourceType.Gems, -totalGemsSpent, enforceMax: false, updateUI: true);
    }

    protected override void Listen() => Hear(ref TQActionManager.ResponseHandlers.OnUpdateUserClient, CollectUserUpdate);
}
