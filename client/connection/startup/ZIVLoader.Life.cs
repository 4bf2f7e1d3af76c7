using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

// Leaving the game and coming back. Nobody stays logged in while the game is in the background: it starts over when it returns.
public sealed partial class ZIVLoader
{
    /// <summary>The game starts over: whatever still happens to the old connection does not matter any more.</summary>
    public bool is_Reloading { get; private set; }

    /// <summary>A page outside the game was opened, so that the player stays logged in meanwhile.</summary>
    public bool is_showingWebView;

    /// <summary>When the game last went into the background; none when it never did.</summary>
    public DateTime? LastActiveDate { get; private set; }

    // The game itself has sent the player elsewhere for a moment.
    bool isOnShortTrip => is_showingWebView || TQHelpShiftHelper.instance is { IsVisible: true } || TQGooglePlayConnectButton.IsShowingPlayGames || AndroidPermissionManager.IsRequestingPermission;

    protected override void OnPause(bool paused)
    {
        // A battle that fails at it must not keep the player logged in.
        try { LeaveBattle(paused); }
        finally
        {
            if (paused) GoToBackground();
            else ComeBack();
        }
    }

    protected override void OnQuit()
    {
        TQSolvaneManager.instance?.SendGameCloseSuspendEvent();
        try { LeaveBattle(paused: true); }
        finally
        {
            network.Logout();
            network.Finish();
        }
    }

    static void LeaveBattle(bool paused)
    {
        if (PZCombatManager.instance is not { } battle) return;
        TQWhiteboard.isLoadingTask = TQWhiteboard.isLoadingPvP = false;
        TQWhiteboard.currentTutorial = CURRENT_TUTORIAL.NONE;
        battle.winLosePopup?.CheckIfEndBattleNeedsToBeSent();
        battle.onApplicationPause(paused);
        BattleItemsManager.instance?.onApplicationQuit();
    }

    void GoToBackground()
    {
        TQSolvaneManager.instance?.SendGameCloseSuspendEvent();
        LastActiveDate = DateTime.Now;
        if (!isOnShortTrip && !TQIAPManager.IsDoingInApp && !TQFacebookManager.showingFacebookLoginPopup) network.Logout();
    }

    void ComeBack()
    {
        TQSolvaneManager.instance?.SendGameStartResumeEvent();
        if (LastActiveDate is null || TQIAPManager.IsDoingInApp || TQFacebookManager.showingFacebookLoginPopup) return;
        LocalNotificationManager.CancelAllNotification();
        if (isOnShortTrip)
        {
            is_showingWebView = TQGooglePlayConnectButton.IsShowingPlayGames = false;
            if (TQHelpShiftHelper.instance is { } desk) desk.IsVisible = false;
        }
        else LogoutAndReload();
    }

    /// <summary>Logs out and starts the game over.</summary>
    public void LogoutAndReload()
    {
        BattleItemsManager.instance?.onApplicationQuit();
        network.Logout();
        ReloadGame();
    }

    /// <summary>Starts the game over from the loading screen.</summary>
    public void ReloadGame()
    {
        is_Reloading = true;
        if (TQSceneManager.instance is { } scenes) scenes.loadingState = true;
        network.ForgetReceived();
        TQActionManager.Popup.CloseAllPopups?.Invoke();
        TQHudNotificationManager.Instance.ClearAll();
        Scenes.Replace(TQSceneManager.SplashSceneName);
    }

    /// <summary>The player has logged in elsewhere; the message tells on which device.</summary>
    public void HandleForceLogout(ForceLogoutResponseProto eventObject)
    {
        if (string.Equals(eventObject.Udid, network.udid, StringComparison.OrdinalIgnoreCase)) return;
        TQTutorialManager.instance?.StopGuides();
        TQPopupManager.CreatePopup("Reconnect?", "You have been logged in on another device. Would you like to reconnect?",
            ["Reconnect"], ["greenmenuoption"], [ReloadGame]);
    }
}
