/*
 * Names the entries of the device's store, so that whoever writes a value and whoever reads it use
 * the same text. PlayerProfile goes through these constants, and ROTSecuredLocalStorage looks in
 * IMPORTANT_KEYS at every SetString and DeleteKey to decide whether to renew the digest under
 * HASH_KEY. That digest joins the guarded values in the order of the list, so adding, removing or
 * moving a key there changes the digest expected of a store already saved.
 */
namespace Brindlecove;

/// <summary>What the values of <see cref="LocalStorage"/> are called.</summary>
public static class LocalStorageKeys
{
    /// <summary>
    /// The text on the right is what lies in saved data: change it and the value stored before is
    /// no longer found. Look-alikes are separate entries, as InstalledDate ("InstalledDate") and
    /// INSTALLED_DATE ("InstalledDateKey"). PERMISSION_POPUP_KEY is a format: for "camera" it
    /// yields "permission_popup_keycamera".
    /// </summary>
    public const string
        IS_BG_MUSIC_ON = "IS_BG_MUSIC_ON",
        IS_SOUND_FX_ON = "IS_SOUND_FX_ON",
        IS_DETAILED_STATS_ENABLED = "detailed_stats",
        APNS_TOKEN = "apns_token",
        GCM_TOKEN = "gcm_token",
        ADP_TOKEN = "adp_token",
        PUSH_NOTIF_SHOWN = "userPushPermissionShownKey",
        PlayerObjectKey = "PlayerObjectKey",
        PlayerFacebookId = "PlayerFacebookIdKey",
        PlayerFacebookToken = "PlayerFacebookTokenKey",
        PlayerPushNotification = "PlayerPushNotificationKey",
        InstalledDate = "InstalledDate",
        LastAppVersion = "LastAppVersion",
        IsFistTime = "IsFirstTimeKey",
        IsRegistered = "IsRegisteredKey",
        LastClearedCacheTimeKey = "LastClearedCacheTimeKey",
        INSTALLED_DATE = "InstalledDateKey",
        IsSoundOnKey = "IsSoundOn",
        IsSoundFXOnKey = "IsSoundFXOn",
        IsBatterySaverModeOn = "IsBatterySaverModeOn",
        IsGraphicsSettingsHighKey = "IsGraphicsSettingsHigh",
        HASH_KEY = "hash_key",
        PUSH_NOTIFICATION_TOKEN = "push_notification_token",
        COUNTRY_CODE = "country_code",
        HAVE_ASKED_PERMISSION_FOR_APNS_POPUP = "hv_askd_pmsn_fr_apns",
        HAVE_ASKED_PERMISSION_FOR_APNS_POPUP_ON_REGISTER = "hv_askd_pmsn_fr_apns_on_rgstr",
        USER_PERMITTED_PUSH_NOTIFICATIONS = "usr_prmtd_notif",
        GLOBAL_LOCALISATION_FLAG = "lcs",
        AUTO_LANGUAGE_DETECTION_FLAG = "adl",
        USER_SELECTED_LANGUAGE_CODE = "USER_SELECTED_LANGUAGE_CODE",
        GAME_CENETER_IGNORE = "game_center_ignore",
        GAME_CENTER_ID = "game_center_id",
        GAMECENTER_WAIT_FOR_CALLBACK = "gamecenter_callback",
        GOOGLE_PLAY_ID = "google_play_id",
        IS_KEY_CHAIN_ACCESSIBLE = "keychain",
        IS_GAMEHUB_CONNECTED = "is_gamehub_connected",
        PERMISSION_POPUP_KEY = "permission_popup_key{0}",
        HasClaimedTutorialReward = "HasClaimedTutorialReward";

    /// <summary>What an import leaves behind.</summary>
    public static readonly string[] MigrationKeysToIgnore = [PlayerFacebookId, PlayerFacebookToken, PlayerPushNotification];

    /// <summary>What the digest guards; nothing at present.</summary>
    public static readonly string[] IMPORTANT_KEYS = [];
}
