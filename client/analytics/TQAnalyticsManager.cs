using Com.Sorvik.Proto;
using Engine;
using Talcor;
using Talcor.Analytics;
using Messages = Talcor.Analytics.AnalyticsManager.EventSubscribeMessages;
using Parameters = System.Collections.Generic.Dictionary<string, object?>;

namespace Brindlecove;

/// <summary>
/// Tells the statistics what happens in the game, and when a session begins and ends. Features call one of its reports;
/// those with prices are in the other parts. It outlives every scene.
/// </summary>
public sealed partial class TQAnalyticsManager : Component
{
    const string SESSION_START_TIME_KEY = "sessionStartTime";

    public static TQAnalyticsManager? instance;

    static TQAnalyticsManager() => GameState.Resetting += static () => instance = null;

    bool isAway;

    /// <summary>The player's squad with its size; none until it is known.</summary>
    public FullClanProtoWithClanSize? currentClan { get; private set; }

    /// <summary>Where the player was led into the store: "shop" or "popup".</summary>
    public string inAppLocation = "";

    /// <summary>The unlocked mini event was reported; once a run is enough.</summary>
    public bool isEventUnlocked;

    /// <summary>What came with the last notice that the player opened: as text, or taken apart.</summary>
    public string remoteNotificationData = "";
    public Parameters? remoteNotificationDict;

    public static int sessionStartTime
    {
        get => Preferences.GetInt(SESSION_START_TIME_KEY);
        private set => Preferences.Set(SESSION_START_TIME_KEY, value);
    }

    /// <summary>In seconds; after a return it counts from the moment the player left.</summary>
    public static int sessionLength => (int)Util.CurrentUTCTimestamp - sessionStartTime;

    public static string countryCode => LocalStorage.Instance.GetStringOrDefault(LocalStorageKeys.COUNTRY_CODE);

    public static string AttrNetwork { get => Preferences.GetString("ATTR_NETW"); set => Preferences.Set("ATTR_NETW", value); }
    public static string AttrAdGroup { get => Preferences.GetString("ATTR_ADGRP"); set => Preferences.Set("ATTR_ADGRP", value); }
    public static string AttrCampaign { get => Preferences.GetString("ATTR_CAMPAIGN"); set => Preferences.Set("ATTR_CAMPAIGN", value); }
    public static string AttrCreative { get => Preferences.GetString("ATTR_CREATIVE"); set => Preferences.Set("ATTR_CREATIVE", value); }

    /// <summary>Leads to where the notice or the reminder points with which the player has come. Nothing arrives on a computer, so nobody calls it.</summary>
    public void HandleNotifications()
    {
        if (remoteNotificationData.Length == 0 && remoteNotificationDict is null && LocalNotificationManager.GetLaunchNotification() is { Length: > 0 })
            LogNotificationOpened(new() { ["notificationType"] = "local" }, isRemote: false);
        TQDeepLinkManager.instance?.HandleNotification(remoteNotificationData);
        TQDeepLinkManager.instance?.HandleNotification(remoteNotificationDict);
        (remoteNotificationData, remoteNotificationDict) = ("", null);
    }

    public void SetUpPushNotifications()
    {
        if (PlayerProfile.IsGameHubConnected) GameHub.GameHubManager.GooglePlay.Login();
    }

    // Messages that a service would choose for the player, and where it would count. There is none, and nobody waits for it.
    public static void Upload() { }
    public void requestEngage(string decisionPoint, Parameters? parameters, Action? callback) { }
    public void requestImageMessage(string decisionPoint, Parameters? parameters) { }
    public void requestInGameMessage() { }
    public void showGameMessage() { }
    public void logAttributionEvent(string eventToken, Dictionary<string, string>? parameters) { }

    protected override void OnCreate() => instance ??= this;

    protected override void OnStart()
    {
        Node.GetOrAdd<TQSetAttributionData>();
        sessionStartTime = (int)Util.CurrentUTCTimestamp;
        AnalyticsManager.Init();
        MessageBroker.Publish(Messages.sessionStart);
        GetCountryInfo();
    }

    protected override void Listen()
    {
        Hear(ref TQActionManager.UI.OnLevelUp, LogLevelUp);
        Hear(ref TQActionManager.IAP.OnIAPVerificationSuccess, OnInAppVerificationSuccess);
        Hear(ref TQActionManager.IAP.OnIAPVerificationFail, OnInAppVerificationFail);
        Hear(ref TQActionManager.Loading.OnStartup, OnStartup);
    }

    protected override void OnPause(bool paused)
    {
        if (paused) EndSession();
        else
        {
            isAway = false;
            MessageBroker.Publish(Messages.sessionStart);
            GetCountryInfo();
        }
    }

    // Whoever closes the window leaves as well.
    protected override void OnQuit()
    {
        if (!isAway) EndSession();
    }

    void EndSession()
    {
        isAway = true;
        var report = new Parameters();
        if (TQWhiteboard.localUser is not null)
        {
            if (TQWhiteboard.NumberOfBuilders >= 1) report["numBuilders"] = TQWhiteboard.NumberOfBuilders;
            if (TQWhiteboard.hasMoneyTree) report["ownsGemMine"] = 1;
        }
        MessageBroker.Publish(Messages.sessionEnd, report);
        sessionStartTime = (int)Util.CurrentUTCTimestamp;
    }

    void GetCountryInfo()
    {
        if (countryCode.Length > 0 || Platform.CountryAddress.Length == 0 || !Engine.Device.IsOnline) return;
        Run(Util.ExecuteGetCommand(Platform.CountryAddress, static answer =>
        {
            if (answer is { IsSuccess: true } && Util.TryDeSerializeJSON(answer.Text)?.GetValueOrDefault("country") is string country)
                LocalStorage.Instance.SetString(LocalStorageKeys.COUNTRY_CODE, country);
        }));
    }

    // After a reload somebody else may play, or in another squad.
    void OnStartup(StartupResponseProto response)
    {
        var squad = TQWhiteboard.localUser?.Clan?.ClanUuid ?? "";
        if (currentClan?.Clan?.ClanUuid == squad) return;
        currentClan = null;
        if (squad.Length == 0 || UWSNetworkManager.Instance is not { } network) return;
        network.SendRequest(new RetrieveClanInfoRequestProto
        {
            Sender = TQWhiteboard.localMup,
            ClanUuid = squad,
            GrabType = RetrieveClanInfoRequestProto.Types.ClanInfoGrabType.All,
        }, EventProtocolRequest.CRetrieveClanInfoEvent, tag =>
        {
            var reply = network.GetResponse<RetrieveClanInfoResponseProto>(tag);
            if (reply is { Status: ResponseStatus.Success, ClanInfo: [var found, ..] }) currentClan = found;
            else TQUtil.LogError($"Problem searching clans: {reply?.Status}");
        });
    }
}
