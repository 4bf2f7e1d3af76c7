using System.Diagnostics;
using Com.Sorvik.Proto;
using Engine;
using StartupStatus = Com.Sorvik.Proto.StartupResponseProto.Types.StartupStatus;
using UpdateStatus = Com.Sorvik.Proto.StartupResponseProto.Types.UpdateStatus;
using VersionNumberProto = Com.Sorvik.Proto.StartupRequestProto.Types.VersionNumberProto;

namespace Brindlecove;

/// <summary>
/// Brings the game from the loading screen into the town: connects, asks the server for the player's state, hands it to every manager,
/// and loads the town. A reload makes a new loader, which does it all again.
/// </summary>
public sealed partial class ZIVLoader(LoadingView view) : Component, IUpdate
{
    /// <summary>How long the server may be silent while it is asked something, before the player may try again.</summary>
    public static TimeSpan Patience = TimeSpan.FromSeconds(20);

    /// <summary>How fast the bar creeps on while something is awaited.</summary>
    const float CreepSpeed = 0.1f;

    public static ZIVLoader? instance;

    static ZIVLoader() => GameState.Resetting += static () => instance = null;

    Routine? starting;
    bool isAsking;
    SceneLoad? sceneLoadingOperation;

    /// <summary>The loading screen, over everything until the town is there.</summary>
    public LoadingView loadingPanel => view;

    /// <summary>From the first moment until the town, or the tutorial, is there.</summary>
    public bool is_Loading { get; private set; } = true;

    public bool IsTownSceneLoaded => sceneLoadingOperation is { Done: true };

    static UWSNetworkManager network => UWSNetworkManager.Instance;

    protected override void OnCreate()
    {
        instance = this;
        GameState.Reload();
    }

    protected override void OnStart()
    {
        LocalNotificationManager.CancelAllNotification();
        Etcetera.EnableImmersiveMode();
        if (TQWhiteboard.advertisementId is null) Platform.Device.RequestAdvertisingId(SetAdvertisingId);
        starting = Run(SendStartupRequest());
    }

    static void SetAdvertisingId(string advertisingId, bool trackingEnabled)
    {
        TQWhiteboard.advertisementId = advertisingId.Length > 0 ? advertisingId : null;
        if (advertisingId.Length > 0) Preferences.Set(StringConstants.StoredSettingKeys.AD_IDENTIFIER, advertisingId);
        TQActionManager.SolvaneEvents.OnAdvertisementIdRetrieved?.Invoke(advertisingId, trackingEnabled);
    }

    // However the start failed, the player is not left before a bar that stands still.
    void IUpdate.Update()
    {
        if (is_Loading && !is_Reloading && !isAsking && starting is { Done: true }) TQSceneManager.ReconnectPopup();
    }

    // For buttons on the loading screen.
    public static void OpenAppStoreURL(string url) => Device.Open(url);
    public static void ShowLanguageSelectPopup() => TQLanguageSelectPopup.Instance.Popup();
    public static void DeletePlayerPref() => Preferences.DeleteAll();

    IEnumerator<Wait> SendStartupRequest()
    {
        view.Fill = 0;
        yield return Wait.Frame;
        if (!TQUtil.IsInternetAccessible())
        {
            Ask("No Internet", "You need internet to play this game. Please check your internet settings and try again.", ("Retry", "greymenuoption", ReloadGame));
            yield break;
        }
        TQTermsViewPopup.Instance?.ShowTermsPopup();
        while (TQTermsViewPopup.Instance is { isTermsOpen: true }) yield return Wait.Frame;
        TQIAPManager.instance?.Init();
        network.StartSocketConnection();
        var reading = StaticDataCache.Read();
        yield return Wait.For(Creep(0, 0.3f, () => network.connectionReady));
        yield return Wait.For(LogIn());
        yield return Wait.Until(() => reading.IsCompleted);

        var cache = reading.Result;
        var tag = network.SendStartupRequest(StartupRequest(cache.Hash));
        sceneLoadingOperation = Scenes.Add(TQSceneManager.TownSceneName);
        StartupResponseProto? reply = null;
        yield return Wait.For(Creep(0.3f, 0.9f, () => (reply = network.GetResponse<StartupResponseProto>(tag)) is not null));

        TQDate.SetServerTime(reply!.ServerTimeMillis);
        if (reply.Sender is { } player) TQSolvaneManager.instance?.RecordUserLoggedIn(player.UserUuid, player.FacebookId);
        // Whoever is turned away is sent no static data.
        var completing = reply.StartupStatus is StartupStatus.ServerInMaintenance or StartupStatus.BannedFromGame ? Task.CompletedTask : cache.Complete(reply);
        yield return Wait.Until(() => completing.IsCompleted && IsTownSceneLoaded);
        completing.GetAwaiter().GetResult();
        if (sceneLoadingOperation.Scene is not null) yield return Wait.For(HandleStatus(tag, reply));
    }

    IEnumerator<Wait> HandleStatus(string tagString, StartupResponseProto response)
    {
        switch (response.StartupStatus)
        {
            case StartupStatus.ServerInMaintenance:
                Ask("Server Maintenance", "Sorry, the server is undergoing maintenance right now. Try again?", ("Retry", "greymenuoption", ReloadGame));
                yield break;
            case StartupStatus.BannedFromGame:
                Ask("BANNED", "Player Banned", ("OK", "greymenuoption", ReloadGame), ("Quit", "greenmenuoption", Game.RequestQuit));
                yield break;
        }
        switch (response.UpdateStatus)
        {
            case UpdateStatus.MajorUpdate:
                Ask("Update Now", "We've added a slew of new features! Update now to check them out.", ("Update", "greenmenuoption", () =>
                {
                    OpenAppStoreURL(response.AppStoreURL);
                    ReloadGame();
                }));
                yield break;
            case UpdateStatus.MinorUpdate:
                Ask("Update Available", "An update is available. Head over to the App Store to download it now!",
                    ("Later", "greymenuoption", () =>
                    {
                        TQActionManager.Popup.CloseAllPopups?.Invoke();
                        isAsking = false;
                        starting = Run(ContinueStartupAfterUpdateCheck(tagString, response));
                    }),
                    ("Update", "greenmenuoption", () => OpenAppStoreURL(response.AppStoreURL)));
                yield break;
        }
        yield return Wait.For(ContinueStartupAfterUpdateCheck(tagString, response));
    }

    IEnumerator<Wait> ContinueStartupAfterUpdateCheck(string tagString, StartupResponseProto response)
    {
        TQWhiteboard.Init(response);
        yield return Wait.For(StartUp(response));
        var isNew = response.StartupStatus == StartupStatus.UserNotInDb;
        if (isNew)
        {
            yield return Wait.For(AutoRegisterPlayer());
            // Without an account nothing would be kept: the player is offered to connect again.
            if (TQWhiteboard.localUser is null) yield break;
        }
        Talcor.Analytics.AnalyticsManager.SetUserId(TQWhiteboard.localMup?.UserUuid ?? "");
        if (isNew || response.StartupStatus == StartupStatus.TutorialNotFinished)
        {
            view.Fill = 1;
            is_Loading = false;
            TQTutorialManager.instance!.StartBeginningTutorial();
            yield break;
        }

        view.Fill = 0.9f;
        if (TQRateUsManager.instance is { } rateUs) rateUs.reviewPageURL = response.ReviewPageURL;
        var user = response.Sender;
        TQResourceManager.instance!.Init(user.Level, user.Experience, user.Cash, user.Oil, user.Gems, user.GachaCredits);
        var loading = TQBuildingManager.instance!.RunLoadPlayerCity(tagString);
        yield return Wait.For(Creep(0.9f, 1, () => loading.Done));
        view.Fill = 1;
        TQActionManager.Scene.OnCity?.Invoke();
        LocalNotificationManager.CancelAllNotification();
        is_Loading = false;
    }

    /// <summary>Starts the social login of a player who has linked an account, and waits until it has come to an end, whichever.</summary>
    static IEnumerator<Wait> LogIn()
    {
        if (!TQFacebookManager.hasFacebook || TQFacebookManager.instance is not { } social) yield break;
        social.Init();
        yield return Wait.Until(() => social.hasTriedLogin);
    }

    static StartupRequestProto StartupRequest(string staticDataHash)
    {
        var request = ShortStartupRequest(staticDataHash);
        request.MacAddress = Guid.NewGuid().ToString();
        request.OneSignalPlayerId = Preferences.GetString(TQNotificationManager.PlayerIdKey);
        return request;
    }

    /// <summary>What every request for the player's state says of the device and the player.</summary>
    internal static StartupRequestProto ShortStartupRequest(string staticDataHash) => new()
    {
        VersionNumberProto = new VersionNumberProto { SuperNum = GameConfig.SuperNum, MajorNum = GameConfig.MajorNum, MinorNum = GameConfig.MinorNum },
        Udid = network.udid,
        AdvertiserId = Preferences.GetString(StringConstants.StoredSettingKeys.AD_IDENTIFIER),
        FbId = TQFacebookManager.accountOfPlayer,
        IsFreshRestart = true,
        Platform = "ANDROID",
        StaticDataHash = staticDataHash,
    };

    // Waits for the server while the bar creeps on. Without an answer the start ends here.
    IEnumerator<Wait> Creep(float from, float to, Func<bool> isDone)
    {
        var waiting = Stopwatch.StartNew();
        while (!isDone())
        {
            view.Fill = Math.Clamp(view.Fill + CreepSpeed * Time.Delta, from, to);
            yield return Wait.Frame;
            if (waiting.Elapsed > Patience && network.Silence > Patience) StopRoutines();
        }
    }

    void Ask(string title, string text, params (string Label, string Sprite, Action Action)[] buttons)
    {
        isAsking = true;
        TQPopupManager.CreatePopup(title, text, [.. buttons.Select(b => b.Label)], [.. buttons.Select(b => b.Sprite)], [.. buttons.Select(b => b.Action)]);
    }
}
