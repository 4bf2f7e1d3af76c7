using Engine;

namespace Brindlecove;

/// <summary>What the player wants to be told of. As long as the system shows nothing, the game tells it itself while it runs.</summary>
[Pending("notices of the system")]
public sealed class TQNotificationManager : Component
{
    public static TQNotificationManager? instance;

    static LocalStorage Settings => LocalStorage.Instance;

    /// <summary>The player's setting; on until it is changed.</summary>
    public static bool IsNotificationEnabled() => !Settings.HasKey(LocalStorageKeys.PUSH_NOTIF_SHOWN) || Settings.GetBool(LocalStorageKeys.PUSH_NOTIF_SHOWN);

    public static bool ToggleNotificationSettings() => SetPushNotificationShown(!IsNotificationEnabled());

    public static bool SetPushNotificationShown(bool wanted)
    {
        Settings.SetBool(LocalStorageKeys.PUSH_NOTIF_SHOWN, wanted);
        return wanted;
    }

    public static void Tell(string notice)
    {
        if (IsNotificationEnabled()) TQActionManager.Popup.DisplayBlueError?.Invoke(notice);
    }

    protected override void OnCreate() => instance = this;
}
