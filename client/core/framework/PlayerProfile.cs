/*
 * Gives typed access to what the local store keeps about the player and the settings. Settings are
 * single entries of LocalStorage.Instance, with nothing cached here. The player's own data is one
 * JSON text under PlayerObjectKey, which this class only reads. The on-off settings come in two
 * forms, plain and inverted, and a setting's getter and setter must keep to the same one.
 */
using Talcor;
using Talcor.Core;
using Keys = Brindlecove.LocalStorageKeys;

namespace Brindlecove;

/// <summary>What this device remembers of its player, in <see cref="LocalStorage"/>.</summary>
public static class PlayerProfile
{
    static LocalStorage Store => LocalStorage.Instance;

    /// <summary>The player as an earlier version left it; none on a new device.</summary>
    public static Dictionary<string, object?>? LocalStoragePlayerObject =>
        Store.GetString(Keys.PlayerObjectKey) is { } text ? Util.DeSerializeJSON(text) : null;

    public static bool IsRegistered => LocalStoragePlayerObject is not null;

    /// <summary>
    /// Each of these five calls parses the whole stored text again through Player; for several
    /// values, take LocalStoragePlayerObject once.
    /// </summary>
    public static object? GetObjectFromPlayer(string key) => Player.Get<object>(key);
    public static int GetIntFromPlayer(string key) => Player.GetInt(key);
    public static float GetFloatFromPlayer(string key) => Player.GetFloat(key);
    public static string? GetStringFromPlayer(string key) => Player.GetString(key);
    /// <summary>
    /// The cast unboxes without converting: a value that arrives as a boxed long, as whole JSON
    /// numbers are parsed, needs long for T, and int would throw InvalidCastException.
    /// </summary>
    public static T? GetValueFromPlayer<T>(string key) => (T?)Player.Get<object>(key);

    public static DateTime InstalledDate => Util.FromUnixTimestamp(Store.GetIntOrDefault(Keys.InstalledDate));
    /// <summary>
    /// Rounds to the nearest day instead of counting full ones: 1.6 days after the install gives 2,
    /// 0.4 gives 0. Both times are in UTC, as the stored Unix seconds are added to the epoch
    /// without a time zone.
    /// </summary>
    public static int DaysSinceInstall => (int)Math.Round((DateTime.UtcNow - InstalledDate).TotalDays);

    public static float LastAppVersion
    {
        get => Store.GetFloatOrDefault(Keys.LastAppVersion);
        set => Store.SetFloat(Keys.LastAppVersion, value);
    }

    // These four are on until they are switched off, so a 1 stands for off.
    public static bool IsFirstTime { get => IsNotOff(Keys.IsFistTime); set => SetOff(Keys.IsFistTime, !value); }
    public static bool IsSoundOn { get => IsNotOff(Keys.IsSoundOnKey); set => SetOff(Keys.IsSoundOnKey, !value); }
    public static bool IsSoundFXOn { get => IsNotOff(Keys.IsSoundFXOnKey); set => SetOff(Keys.IsSoundFXOnKey, !value); }
    public static bool IsGraphicsSettingsHigh { get => IsNotOff(Keys.IsGraphicsSettingsHighKey); set => SetOff(Keys.IsGraphicsSettingsHighKey, !value); }

    public static bool IsBatterySaverModeOn { get => Store.GetBool(Keys.IsBatterySaverModeOn); set => Store.SetBool(Keys.IsBatterySaverModeOn, value); }

    /// <summary>Whether the player wants to be notified; the answer is kept, but everyone counts as willing.</summary>
    public static bool HasEnabledPushNotifications { get => true; set => Store.SetBool(Keys.USER_PERMITTED_PUSH_NOTIFICATIONS, value); }

    public static bool IsNotificationSettingsEnabled
    {
        // HasKey comes first so that a missing entry means enabled.
        get => !Store.HasKey(Keys.PUSH_NOTIF_SHOWN) || Store.GetBool(Keys.PUSH_NOTIF_SHOWN);
        set => Store.SetBool(Keys.PUSH_NOTIF_SHOWN, value);
    }

    public static bool IsGameHubConnected { get => Store.GetBoolOrDefault(Keys.IS_GAMEHUB_CONNECTED); set => Store.SetBool(Keys.IS_GAMEHUB_CONNECTED, value); }
    public static string GameCenterId { get => Store.GetStringOrDefault(Keys.GAME_CENTER_ID); set => Store.SetString(Keys.GAME_CENTER_ID, value); }
    public static string GooglePlayId { get => Store.GetStringOrDefault(Keys.GOOGLE_PLAY_ID); set => Store.SetString(Keys.GOOGLE_PLAY_ID, value); }

    /// <summary>Whether the player was ever asked for this permission.</summary>
    public static bool HasPermissionRequested(string permission) => Store.GetBoolOrDefault(string.Format(Keys.PERMISSION_POPUP_KEY, permission));

    public static void SetPermissionRequested(string permission) => Store.SetBool(string.Format(Keys.PERMISSION_POPUP_KEY, permission), true);

    static BaseModel Player => new(LocalStoragePlayerObject);

    /// <summary>
    /// SetOff writes through SetBool and this reads through GetInt, so it rests on the store giving
    /// a stored true back as nonzero. Setting IsSoundOn to false stores true, and the getter then
    /// finds something other than 0 and answers false.
    /// </summary>
    static bool IsNotOff(string key) => Store.GetInt(key) == 0;

    static void SetOff(string key, bool isOff) => Store.SetBool(key, isOff);
}
