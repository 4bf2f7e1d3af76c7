using System.Globalization;
using Talcor;
using Parameters = System.Collections.Generic.Dictionary<string, object?>;

namespace Brindlecove;

/// <summary>Notices from outside: who may send them, what they carry, and the one with which the player has opened the game.</summary>
public static class PushNotificationManager
{
    const string LAUNCH_SCENE_NAME_KEY = "scene", LAUNCH_SCENE_SECTION_KEY = "scene_section";

    static Action<string>? _RegistrationSuccessHandler, _RegistrationFailureHandler;

    static PushNotificationManager() => GameState.Resetting += static () =>
        (_RegistrationSuccessHandler, _RegistrationFailureHandler, OnNotificationReceived, LaunchNotification) = (null, null, null, null);

    /// <summary>A notice has come while the game runs.</summary>
    public static event Action<Parameters>? OnNotificationReceived;

    public static string GCMSenderId => GameConfig.PushSenderId;

    // By these the services know this device.
    public static string NotificationIdentifier => LocalStorage.Instance.GetStringOrDefault(LocalStorageKeys.PUSH_NOTIFICATION_TOKEN);
    public static string APNSToken => LocalStorage.Instance.GetStringOrDefault(LocalStorageKeys.APNS_TOKEN);
    public static string GCMToken => LocalStorage.Instance.GetStringOrDefault(LocalStorageKeys.GCM_TOKEN);
    public static string ADPToken => LocalStorage.Instance.GetStringOrDefault(LocalStorageKeys.ADP_TOKEN);

    /// <summary>What the notice carried with which the player has opened the game; none when they just came.</summary>
    public static Parameters? LaunchNotification { get; set; }

    /// <summary>The place to which it leads, and the part of it.</summary>
    public static string? LaunchSceneName => Text(LAUNCH_SCENE_NAME_KEY);
    public static string? LaunchSceneSection => Text(LAUNCH_SCENE_SECTION_KEY);

    public static void ClearLaunchNotification() => LaunchNotification = null;

    /// <summary>Hears from now on what the push service has to say.</summary>
    public static void Init()
    {
        GCM.Initialize();
        GCM.SetRegisteredCallback(HandleRegistrationSucceededEvent);
        GCM.SetErrorCallback(HandleRegistrationFailedEvent);
        GCM.SetUnregisteredCallback(HandleGoogleCloudMessagingUnRegistrationSucceededEvent);
        GCM.SetMessageCallback(HandleGoogleCloudMessagingNotificationReceivedEvent);
    }

    /// <summary>Registers the device, keeps its token and reports it.</summary>
    public static void Register() => Register(static token =>
    {
        TQUtil.Log("[PushNotificationManager] - Register Success");
        LocalStorage.Instance.SetString(LocalStorageKeys.PUSH_NOTIFICATION_TOKEN, token);
        TQAnalyticsManager.instance?.LogNotificationServices(token);
    }, static _ => TQUtil.Log("[PushNotificationManager] - Register Error"));

    /// <param name="onSuccess">With the token of this device.</param>
    /// <param name="onFailure">With what went wrong.</param>
    public static void Register(Action<string>? onSuccess, Action<string>? onFailure)
    {
        (_RegistrationSuccessHandler, _RegistrationFailureHandler) = (onSuccess, onFailure);
        GCM.Register(GCMSenderId);
    }

    public static void UnRegister() => GCM.Unregister();

    /// <summary>Takes what the device kept of the tap. What makes no sense changes nothing.</summary>
    public static void CheckIfLaunchedViaNotification() => LaunchNotification = Util.TryDeSerializeJSON(Etcetera.GetLaunchNotificationData()) ?? LaunchNotification;

    // What the services tell.

    public static void HandleRegistrationSucceededEvent(string token)
    {
        Etcetera.m_IsShowingNativePopup = false;
        _RegistrationSuccessHandler?.Invoke(token);
    }

    public static void HandleRegistrationFailedEvent(string error)
    {
        TQUtil.Log($"[PushNotification] Registration Failed - {error}");
        Etcetera.m_IsShowingNativePopup = false;
        _RegistrationFailureHandler?.Invoke(error);
    }

    public static void HandleGoogleCloudMessagingUnRegistrationSucceededEvent(string id) => TQUtil.Log($"[PushNotification] GCM UnRegistration Succeeded for id - {id}");
    public static void HandleGoogleCloudMessagingUnRegistrationFailedEvent(string error) => TQUtil.Log($"[PushNotification] GCM UnRegistration Failed - {error}");

    public static void HandleGoogleCloudMessagingNotificationReceivedEvent(Parameters? payload)
    {
        if (payload is not null) OnNotificationReceived?.Invoke(new(payload));
    }

    public static void HandleEtceteraManagerremoteNotificationReceivedEvent(Parameters payload) => OnNotificationReceived?.Invoke(payload);

    /// <summary>Another maker's phones hand over the notice itself; what counts stands under "aps", as an object or as its text.</summary>
    public static void HandleReceivedAtLaunchEvent(Parameters? payload) => LaunchNotification = payload?.GetValueOrDefault("aps") switch
    {
        Parameters carried => carried,
        string text => Util.TryDeSerializeJSON(text),
        _ => null,
    } ?? LaunchNotification;

    static string? Text(string key) => LaunchNotification?.GetValueOrDefault(key) is { } value ? Convert.ToString(value, CultureInfo.InvariantCulture) : null;
}
