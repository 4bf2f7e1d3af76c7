/*
 * Checks permissions with the device, requests them, and keeps the last answer for each name.
 * CheckIfPermissionGranted is where the device is read; it stores the result through
 * Permissions.SetStatus. RequestMissing filters a group with it and requests what is left over.
 * Permissions.IsGranted and the two lists read only the stored answers, so a change made on the
 * device shows there after the next check.
 */
namespace Brindlecove;

// What the device lets the game do.
public static partial class Etcetera
{
    /// <summary>Asks the device. A question that fails keeps nobody from anything.</summary>
    public static bool CheckIfPermissionGranted(string permission)
    {
        // Stays true when the question throws, as the assignment is then not reached, and is
        // stored as such.
        var isGranted = true;
        Report.Safely(() => isGranted = Platform.Permissions.IsGranted(permission));
        Permissions.SetStatus(permission, isGranted);
        return isGranted;
    }

    /// <summary>
    /// All stops at the first refusal, so the permissions after it are neither asked about nor
    /// stored: of two, with the first denied, only the first gets a status. An empty list counts as
    /// not denied.
    /// </summary>
    public static bool IsAnyPermissionDenied(params IEnumerable<string> permissions) => !permissions.All(CheckIfPermissionGranted);

    /// <summary>Whether the device would ask the player once more.</summary>
    public static bool CanShowPermissionRequestPopup(string permission) => Platform.Permissions.CanAsk(permission);

    /// <summary>
    /// Does not store what the player decides; that takes another check.
    /// </summary>
    public static void RequestPermission(params IReadOnlyList<string> permissions) => Report.Safely(() => Platform.Permissions.Request(permissions));

    public static void RequestBasicPermissions() => RequestMissing(Permissions.BASIC_PERMISSIONS);
    public static void RequestAcctPermissions() => RequestMissing(Permissions.ACCT_PERMISSIONS);
    public static void RequestAllPermissions() => RequestMissing(Permissions.ALL_PERMISSIONS);

    /// <summary>The page of the device on which the player changes them.</summary>
    public static void OpenAppSettingsForPermssions() => Report.Safely(Platform.Permissions.OpenSettings);

    static void RequestMissing(string[] wanted)
    {
        // Goes through the whole group, unlike IsAnyPermissionDenied, and so renews each stored
        // answer. If two of the six basic ones are refused, one request goes out with those two.
        string[] missing = [.. wanted.Where(static permission => !CheckIfPermissionGranted(permission))];
        if (missing.Length > 0) RequestPermission(missing);
    }

    /// <summary>What the permissions are called, and what the device has last said of each.</summary>
    public static class Permissions
    {
        /// <summary>
        /// These have to be constants: the switch in ManagePermission and the default value in
        /// AskPermission accept nothing else. The device knows permissions by these exact strings.
        /// </summary>
        public const string
            GET_TASKS = "android.permission.GET_TASKS",
            USE_CREDENTIALS = "android.permission.USE_CREDENTIALS",
            BILLING = "com.android.vending.BILLING",
            READ_PHONE_STATE = "android.permission.READ_PHONE_STATE",
            WRITE_EXTERNAL_STORAGE = "android.permission.WRITE_EXTERNAL_STORAGE",
            ACCESS_COARSE_LOCATION = "android.permission.ACCESS_COARSE_LOCATION",
            ACCESS_FINE_LOCATION = "android.permission.ACCESS_FINE_LOCATION",
            GET_ACCOUNTS = "android.permission.GET_ACCOUNTS",
            WRITE_SETTINGS = "android.permission.WRITE_SETTINGS",
            RECEIVE_BOOT_COMPLETED = "android.permission.RECEIVE_BOOT_COMPLETED",
            ACCESS_WIFI_STATE = "android.permission.ACCESS_WIFI_STATE",
            ACCESS_NETWORK_STATE = "android.permission.ACCESS_NETWORK_STATE",
            INTERNET = "android.permission.INTERNET",
            WAKE_LOCK = "android.permission.WAKE_LOCK",
            VIBRATE = "android.permission.VIBRATE",
            ACCESS_LOCATION_EXTRA_COMMANDS = "android.permission.ACCESS_LOCATION_EXTRA_COMMANDS",
            RECORD_AUDIO = "android.permission.RECORD_AUDIO",
            READ_EXTERNAL_STORAGE = "android.permission.READ_EXTERNAL_STORAGE";

        /// <summary>
        /// The groups overlap and are kept by hand. ALL_PERMISSIONS is not their union:
        /// READ_PHONE_STATE is only in POPUP_PERMISSIONS.
        /// </summary>
        public static readonly string[]
            BASIC_PERMISSIONS = [INTERNET, WAKE_LOCK, BILLING, GET_TASKS, ACCESS_NETWORK_STATE, VIBRATE],
            ACCT_PERMISSIONS = [GET_ACCOUNTS],
            POPUP_PERMISSIONS = [READ_PHONE_STATE, READ_EXTERNAL_STORAGE, WRITE_EXTERNAL_STORAGE],
            ALL_PERMISSIONS =
            [
                GET_ACCOUNTS, READ_EXTERNAL_STORAGE, WRITE_EXTERNAL_STORAGE, RECEIVE_BOOT_COMPLETED, ACCESS_NETWORK_STATE, INTERNET, WAKE_LOCK, VIBRATE, BILLING, GET_TASKS,
            ];

        /// <summary>
        /// Keeps the order in which permissions were first checked; a later check changes the value
        /// but not the place.
        /// </summary>
        static readonly OrderedDictionary<string, bool> Status = [];

        /// <summary>
        /// Field initializers run before this body, so Status exists when its Clear is bound.
        /// </summary>
        static Permissions() => GameState.Resetting += Status.Clear;

        public static List<string> ALLOWED_PERMISSIONS => [.. Status.Keys.Where(IsGranted)];
        /// <summary>
        /// A permission without a stored answer is in neither list, although IsGranted says false
        /// of it.
        /// </summary>
        public static List<string> DENIED_PERMISSIONS => [.. Status.Keys.Where(static permission => !IsGranted(permission))];

        public static void SetStatus(string permission, bool isGranted) => Status[permission] = isGranted;

        /// <summary>Not, as long as nobody has asked the device.</summary>
        public static bool IsGranted(string permission) => Status.GetValueOrDefault(permission);
    }
}
