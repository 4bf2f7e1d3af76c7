/*
 * Takes a hovering building from the tap on its tick to the player's ownership, or gives it back
 * on cancel. A confirm passes the checks for room and a free builder, then pays, and the server's
 * answer decides whether BecomeOwned runs; the first tutorial skips the server. From payment to
 * answer confirmationLoadLock is held, which turns away further confirms, Cancel and MoveRelative,
 * so the cell that was asked for is still the current one when the answer comes.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

// Buying a building that hovers over the grid with its two buttons.
public sealed partial class TQBuilding
{
    /// <summary>Held while the server is asked.</summary>
    public TQLoadLock confirmationLoadLock => confirmationButtons.Lock;

    /// <summary>Picked in the shop, and not the player's yet. It holds no place on the grid.</summary>
    public bool isHovering => manager.hoveringToBuild == this;

    /// <summary>The tick that buys it.</summary>
    public Node ConfirmButton => confirmationButtons.Yes;

    public void ToggleConfirmationBox(bool val) => confirmationButtons.Active = val;

    public void DoConfirm()
    {
        if (!confirmationLoadLock.locked) Confirm();
    }

    public void Cancel()
    {
        if (confirmationLoadLock.locked) return;
        TQSoundManager.instance?.PlayOneShot(TQSoundManager.buildingCancel);
        ToggleConfirmationBox(false);
        // Goes before hoveringToBuild is cleared: while isHovering holds, a Place raised by the
        // deselecting inside Pool cannot set the building down on the grid.
        Pool();
        manager.hoveringToBuild = null;
    }

    void Confirm()
    {
        if (!Fits)
        {
            TQActionManager.Popup.DisplayRedError?.Invoke("You can't build a building there, silly!");
            TQSoundManager.instance?.PlayOneShot(TQSoundManager.buildingCantPlace);
        }
        else if (manager.isBuilderAvailable) BuyBuilding();
        else manager.OfferBusyBuilder("build this structure", this, WaitUntilPurchased);
    }

    /// <summary>Finishes what the builders are at, and confirms again.</summary>
    public IEnumerator<Wait> WaitUntilPurchased()
    {
        yield return Wait.For(manager.FreeBuilder());
        // The wait can end with no builder free, and then nothing is bought. Otherwise DoConfirm
        // tests the lock and the room afresh.
        if (manager.isBuilderAvailable) DoConfirm();
    }

    /// <summary>Pays, and asks the server. Whoever has too little, and then fills the gap, buys after all.</summary>
    public void BuyBuilding()
    {
        var info = combinedProto!.structInfo;
        TQResourceManager.instance!.Pay(info.BuildResourceType, info.BuildCost, BuyBuilding, (paid, gems) =>
        {
            if (TQTutorialManager.IsOn && TQWhiteboard.currentTutorial == CURRENT_TUTORIAL.INITIAL)
            {
                TQBuildingManager.buildingsBuiltInTutorial.Add(this);
                // No request is sent here, so the building keeps the id that Init made up for it.
                BecomeOwned(structUUID);
                return;
            }
            // Locked before the routine starts, because that first waits for collected resources;
            // a second tap in that time would pay twice.
            confirmationLoadLock.Lock();
            manager.Run(SendPurchase(paid, gems));
        }, Payment.GemsFor);
    }

    /// <param name="paid">What was paid of the building's own resource.</param>
    IEnumerator<Wait> SendPurchase(int paid, int gems)
    {
        var (info, type) = (combinedProto!.structInfo, combinedProto.structInfo.BuildResourceType);
        yield return TQResourceManager.instance!.RunCollectResources();
        var tag = UWSNetworkManager.Instance.SendRequest(new PurchaseNormStructureRequestProto
        {
            Sender = TQWhiteboard.localMup,
            StructCoordinates = _currPos.ToCoordinates(),
            StructId = info.StructId,
            TimeOfPurchase = TQUtil.timeNowMillis,
            GemsSpent = gems,
            ResourceChange = -paid,
            ResourceType = type,
        }, EventProtocolRequest.CPurchaseNormStructureEvent, tag => PurchaseBuildingResponse(tag, paid, gems));
        Payment.File(tag, type, paid, gems);
    }

    void PurchaseBuildingResponse(string tagNum, int paid, int gems)
    {
        var response = UWSNetworkManager.Instance.GetResponse<PurchaseNormStructureResponseProto>(tagNum);
        // A missing response counts as failure. The tag is the one the payment was filed under in
        // SendPurchase.
        Payment.Settle(tagNum, response?.Status == ResponseStatus.Success);
        // Unlocks on failure too: the building still hovers with its buttons, and the player can
        // move it, try again or cancel.
        confirmationLoadLock.Unlock();
        if (response?.Status != ResponseStatus.Success)
        {
            TQUtil.LogError($"Problem building building: {response?.Status}");
            TQActionManager.Popup.DisplayRedError?.Invoke("The builders could not start. Try again!");
            return;
        }
        Report(paid, gems);
        BecomeOwned(response.UserStructUuid);
        TQActionManager.Building.OnBuildingPurchased?.Invoke(this);
    }

    // It belongs to the player now, stands where it is, and is being built.
    void BecomeOwned(string uuid)
    {
        structUUID = uuid;
        var now = TQUtil.timeNowMillis;
        // LastRetrieved must not stay 0, or SetupSprite would show a bare frame outside the
        // tutorial.
        userStructProto = new FullUserStructureProto
        {
            UserStructUuid = uuid,
            UserUuid = TQWhiteboard.localUser!.UserUuid,
            StructId = combinedProto!.structId,
            Coordinates = _currPos.ToCoordinates(),
            PurchaseTime = now,
            LastRetrieved = now,
        };
        grid.AddBuilding(this, _currPos.x, _currPos.z, width, length);
        manager.AddBuilding(this);
        // Ends isHovering, so that Place may now move the building and Deselect lowers it to the
        // ground.
        manager.hoveringToBuild = null;
        ToggleConfirmationBox(false);
        upgrade.StartConstruction();
        manager.SetSelectedBuilding(this);
        TownEffects.Landing(this);
    }

    void Report(int paid, int gems)
    {
        var info = combinedProto!.structInfo;
        // Once gems are spent, the building's own resource is logged as 0: paid 300 with 5 gems
        // gives 0 and 5, paid 300 without gems gives 300 and 0.
        var own = gems > 0 ? 0 : paid;
        TQAnalyticsManager.instance?.LogPlaceBuilding(info.Name, 1, info.BuildResourceType == ResourceType.Cash ? own : 0,
            info.BuildResourceType == ResourceType.Oil ? own : 0, gems);
        if (gems == 0) TQSolvaneManager.instance?.RecordBuyBuilding(combinedProto);
    }
}
