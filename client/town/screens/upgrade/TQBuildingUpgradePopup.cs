/*
 * Runs the purchase of a building upgrade, from the buy button to the server's answer. Make wires
 * the window, the TaskInfoScreen and the lock together, and Init chooses which step of the
 * building is shown. The screen calls BuyTrigger, which keeps the price for TryToBuy; that goes
 * through the builder check and the payment to Buy, which sends the upgrade. The lock is held
 * while a builder is awaited or the server is asked, and each way out has to release it.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>The popup in which the player upgrades a building, or fixes a broken one.</summary>
public sealed class TQBuildingUpgradePopup : Component
{
    public static TQBuildingUpgradePopup? instance { get; private set; }

    public required TaskInfoScreen taskInfoScreen { get; init; }

    /// <summary>Held while the server is asked.</summary>
    public required TQLoadLock loadLock { get; init; }

    TQBuilding? currBuilding;
    ResourceType currResource;
    int currCost;

    /// <summary>No upgrade has been refused since the game was loaded.</summary>
    bool firstFail = true;

    public static PopupWindow Make()
    {
        var window = new PopupWindow("", PopupWindow.Large) { Name = "UpgradePopup" };
        var info = new TaskInfoScreen { screenTitle = window.Ribbon };
        var spinner = new Spinner { Right = 126, Bottom = 30, Active = false };
        var waiting = new TQLoadLock { loadingSprite = spinner.Node, disableWhileLocked = [info.bottomTab.buyButton.Node], closePopupButtons = [window.Close.Closes] };
        window.Children.Add(info);
        window.Children.Add(spinner);
        window.Components.Add(waiting);
        window.Components.Add(new TQBuildingUpgradePopup { taskInfoScreen = info, loadLock = waiting });
        return window;
    }

    public void Init(TQBuilding building)
    {
        currBuilding = building;
        // Init runs again while the popup is open, and the screen's Init for buildings adds rows
        // without removing old ones.
        taskInfoScreen.PoolRows();
        var level = building.combinedProto!;
        // While an upgrade runs, combinedProto is already the level being built. From 3 to 4 it is
        // level 4, so the step shown is predecessor to level, not 4 to 5.
        var isRunning = building.userStructProto is { IsComplete: false } && level.predecessor is not null;
        if (isRunning) taskInfoScreen.Init(building, level.predecessor!, level, BuyTrigger);
        else if (level.successor is { } next) taskInfoScreen.Init(building, level, next, BuyTrigger);
        else taskInfoScreen.Init(building);
    }

    public void BuyTrigger(ResourceType type, int cost)
    {
        (currResource, currCost) = (type, cost);
        TryToBuy();
    }

    /// <summary>The server has agreed.</summary>
    public void UnlockAndClose()
    {
        loadLock.Unlock();
        TQActionManager.Popup.CloseAllPopups?.Invoke();
        // During a tutorial the building is selected again only in the one about buildings.
        if (!TQTutorialManager.IsOn || TQWhiteboard.currentTutorial == CURRENT_TUTORIAL.BUILDING)
            TQBuildingManager.instance!.SetSelectedBuilding(currBuilding!);
    }

    /// <summary>The server has refused.</summary>
    public void UnlockServerFail()
    {
        loadLock.Unlock();
        // The first refusal offers another try; from the second on, the player is asked to
        // reconnect.
        if (firstFail) TQPopupManager.CreatePopup("Whoops!", "Looks like there was a problem confirming your purchase. Try again?",
            ["Okay"], ["greenmenuoption"], [static () => TQActionManager.Popup.CloseTopPopupLayer?.Invoke()], "green", b_localiseText: false, topCloseButton: false);
        else TQSceneManager.ReconnectPopup();
        firstFail = false;
    }

    protected override void OnCreate() => instance = this;

    protected override void Listen()
    {
        Hear(ref TQActionManager.Building.OnBuildingUpgradeBegin, OnBuildingUpgradeBegin);
        Hear(ref TQActionManager.Building.OnBuildingUpgradeComplete, OnBuildingUpgradeComplete);
    }

    void OnBuildingUpgradeBegin(TQBuilding building) => loadLock.Unlock();

    // It may be what this one was waiting for.
    void OnBuildingUpgradeComplete(TQBuilding building)
    {
        // While the lock is held, a purchase or a wait is under way, and rebuilding the screen
        // would disturb it.
        if (currBuilding is not null && !loadLock.locked) Init(currBuilding);
    }

    void TryToBuy()
    {
        var town = TQBuildingManager.instance!;
        // Comes before the payment, so nothing is paid while no builder is free. The offer gets
        // WaitUntilFinish to run if it is needed.
        if (!town.isBuilderAvailable) town.OfferBusyBuilder("upgrade this building", currBuilding!, WaitUntilFinish, priceOnButton: true);
        else TQResourceManager.instance!.Pay(currResource, currCost, TryToBuy, Buy);
    }

    IEnumerator<Wait> WaitUntilFinish()
    {
        var town = TQBuildingManager.instance!;
        loadLock.Lock();
        yield return Wait.For(town.FreeBuilder());
        loadLock.Unlock();
        // Asked again because the wait may end without a free builder; then the purchase simply
        // stops.
        if (town.isBuilderAvailable) TryToBuy();
    }

    void Buy(int baseResource, int gems)
    {
        // Locked before the request goes out, so the buy button cannot send a second one. Both
        // answers unlock it.
        loadLock.Lock();
        currBuilding!.upgrade.StartUpgrade(baseResource, gems, agreed =>
        {
            if (agreed) UnlockAndClose();
            else UnlockServerFail();
        });
    }
}
