using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>Lets all timers on the screen tick, queues what is to be shown once the town is there, and asks before the player leaves.</summary>
public sealed class TQUIManager : Component, IUpdate
{
    public const string FB_SHOWN = "FBShown";

    const int FacebookOfferAfterMinutes = 1440;

    public static TQUIManager? instance;

    /// <summary>The requests for revenge that are shown in the chat; each adds and removes itself.</summary>
    public readonly List<TQChatClanAvengeCell> clanAvengeCells = [];

    /// <summary>For scenes in which nothing may pop up by itself.</summary>
    public bool dontShowStartupPopups;

    TQAttackAlertPopup? attackedAlertPopup;
    TQFacebookPopup? facebookPopup;
    bool startupResponseReceived, cityLoaded;

    /// <summary>The tutorial's object, while the player is asked whether to leave.</summary>
    Node? currUI;

    static TQTutorialManager? Tutorial => TQTutorialManager.instance;

    /// <summary>Queues what the player should see first: a sale, attacks, messages, the offer to connect.</summary>
    public void ShowAppLaunchPopups()
    {
        if (Tutorial is { inTutorial: true } or { disableInput: true } || TQHudNotificationManager.Instance.IsPaused || dontShowStartupPopups) return;
        if (TQRateUsManager.instance is { reviewPageURL.Length: > 0 } rateUs && (rateUs.ShowSessionRateUs() || rateUs.ShowWeeklyRateUsDisplay())) return;
        if (TQWhiteboard.SalesPackageList is [{ } sale, ..]) OfferSale(sale);
        if (TQChatManager.instance is { } chat)
        {
            if (chat.AllUnreadDefenseHistorySinceLastLogin.Count > 0) Queue(attackedAlertPopup ??= new());
            if (chat.AllUnreadPrivateChats is { Count: > 0 } messages) chat.AddPrivateMessageNotification(messages);
        }
        if (MayOfferToConnect) Queue(facebookPopup ??= new());
    }

    static bool MayOfferToConnect => Platform.Social.IsAvailable && Preferences.GetInt(FB_SHOWN) == 0
        && TQWhiteboard.localUser is { FacebookId: "" } user && TQUtil.timeNowMillis > user.CreateTime + TQUtil.MinToMilliseconds(FacebookOfferAfterMinutes);

    /// <summary>Asks whether to leave in the middle of a tutorial; the game stands still meanwhile.</summary>
    public void ShowCloseGamePopupInTutorial()
    {
        if (Tutorial is not { } tutorial) return;
        tutorial.Hold(true);
        (currUI, tutorial.currUi) = (tutorial.currUi, null);
        TQPopupManager.CreatePopup("Quit Game?", "Are you sure?", ["No", "Yes"], ["greymenuoption", "greenmenuoption"], [ResumeTutorial, CloseGame]);
    }

    public void ResumeTutorial()
    {
        Tutorial?.Hold(false);
        TQActionManager.Popup.CloseTopPopupLayer?.Invoke();
        Tutorial?.currUi = currUI;
        currUI = null;
    }

    public void CloseGame() => Game.RequestQuit();

    void IUpdate.Update()
    {
        if (cityLoaded) UpdateTimers();
    }

    void UpdateTimers()
    {
        if (TQTeamScreen.instance is { IsRunning: true } team) team.UpdateTeamSlotViews(false);
        if (startupResponseReceived && TQAllRunningTimersList.Instance is { IsRunning: true } timers) timers.UpdateTimers();
        UpdateRevenge();
        TQActionManager.UI.OnTimerUpdate?.Invoke();
    }

    void UpdateRevenge()
    {
        var isOver = false;
        for (var i = clanAvengeCells.Count - 1; i >= 0; i--)
            if (clanAvengeCells[i] is { IsRunning: true } cell) isOver |= cell.UpdateTimeForClanAvenging();
        if (isOver) TQChatManager.instance?.ReloadChat();
    }

    void OfferSale(SalesPackageProto sale)
    {
        var bundle = TQUtil.StripSpaces(sale.Name.ToLowerInvariant());
        var background = sale.Cmp.FirstOrDefault(part => part.Key == "background")?.ImageName ?? "";
        if (TQSpriteUtil.instance is not { } sprites || sprites.HasBundle(bundle)) Show();
        else sprites.DownloadAssetBundle(bundle, TQUtil.StripExtensions(background), _ => Show());

        void Show() => Queue(new TQSoloSalePackAlertPopup(sale));
    }

    static void Queue(TQHudNotification? notice)
    {
        if (notice is not null) TQHudNotificationManager.Instance.AddNotification(notice);
    }

    protected override void OnCreate()
    {
        instance = this;
        TQActionManager.Loading.OnStartup += OnStartupcallback;
        TQActionManager.Loading.OnBuildingsLoaded += CityLoaded;
        GameState.Reloading += Forget;
    }

    protected override void OnDestroy()
    {
        TQActionManager.Loading.OnStartup -= OnStartupcallback;
        TQActionManager.Loading.OnBuildingsLoaded -= CityLoaded;
        GameState.Reloading -= Forget;
    }

    void OnStartupcallback(StartupResponseProto response) => startupResponseReceived = true;

    void CityLoaded() => cityLoaded = true;

    void Forget()
    {
        startupResponseReceived = cityLoaded = dontShowStartupPopups = false;
        currUI = null;
    }
}
