using Com.Sorvik.Proto;
using Engine;
using Parameters = System.Collections.Generic.Dictionary<string, object?>;

namespace Brindlecove;

/// <summary>
/// What the player wants to be told of: notices from outside, reminders while the game does not run, and what it tells itself while it does.
/// It outlives every scene.
/// </summary>
public sealed partial class TQNotificationManager : Component
{
    const string TokenKey = "OneSignalToken";

    /// <summary>Where the device keeps the name by which notices find it.</summary>
    internal const string PlayerIdKey = "OneSignalPlayerID";

    public static TQNotificationManager? instance;

    static TQNotificationManager() => GameState.Resetting += static () => instance = null;

    /// <summary>The reminders for this absence are made.</summary>
    bool notificationSetupCalled;

    /// <summary>The player's setting; on until it is changed.</summary>
    public static bool IsNotificationEnabled() => PlayerProfile.IsNotificationSettingsEnabled;

    public static bool ToggleNotificationSettings() => SetPushNotificationShown(!IsNotificationEnabled());

    public static bool SetPushNotificationShown(bool wanted) => PlayerProfile.IsNotificationSettingsEnabled = wanted;

    public static void ConfirmPushNotification() => PlayerProfile.HasEnabledPushNotifications = true;

    public static void Tell(string notice)
    {
        if (IsNotificationEnabled()) TQActionManager.Popup.DisplayBlueError?.Invoke(notice);
    }

    protected override void OnCreate()
    {
        instance ??= this;
        PushNotificationManager.Init();
        if (PlayerProfile.IsGameHubConnected) GameHub.GameHubManager.GooglePlay.Login();
    }

    protected override void OnStart() => Platform.Push.Start(OnIdsAvailable, HandleNotificationOpened);

    protected override void Listen() => Hear(ref TQActionManager.Scene.OnCity, RefreshPushToken);

    protected override void OnPause(bool paused)
    {
        notificationSetupCalled = paused;
        if (paused) RegisterLocalNotifications();
    }

    protected override void OnQuit()
    {
        if (!notificationSetupCalled) RegisterLocalNotifications();
    }

    static void OnIdsAvailable(string playerID, string pushToken)
    {
        var isNew = Preferences.GetString(TokenKey) != pushToken;
        Preferences.Set(PlayerIdKey, playerID);
        Preferences.Set(TokenKey, pushToken);
        if (isNew) TQAnalyticsManager.instance?.LogNotificationServices(pushToken);
    }

    static void HandleNotificationOpened(Parameters payload) => TQAnalyticsManager.instance?.remoteNotificationDict = payload;

    // The server hears where to send notices at each visit to the town.
    static void RefreshPushToken()
    {
        if (TQWhiteboard.localUser is not { UserUuid.Length: > 0 }) return;
        var network = UWSNetworkManager.Instance;
        network.SendRequest(new EnableAPNSRequestProto { Sender = TQWhiteboard.localMup, DeviceToken = Preferences.GetString(TokenKey) },
            EventProtocolRequest.CEnableApnsEvent, tag => network.GetResponse<EnableAPNSResponseProto>(tag));
    }
}
