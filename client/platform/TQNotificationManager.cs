using Engine;

namespace Brindlecove;

[Pending("notifications; only the setting is kept")]
public sealed class TQNotificationManager : Component
{
    public static TQNotificationManager? instance;

    static LocalStorage Settings => LocalStorage.Instance;

    /// <summary>The player's setting; on until it is changed.</summary>
    public static bool IsNotificationEnabled() => !Settings.HasKey(LocalStorageKeys.PUSH_NOTIF_SHOWN) || Settings.GetBool(LocalStorageKeys.PUSH_NOTIF_SHOWN);

    public static bool ToggleNotificationSettings()
    {
        var enabled = !IsNotificationEnabled();
        Settings.SetBool(LocalStorageKeys.PUSH_NOTIF_SHOWN, enabled);
        return enabled;
    }

    protected override void OnCreate() => instance = this;
}
