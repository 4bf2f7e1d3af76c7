/*
 * Leads the player through one permission at a time. ManagePermission weighs the device's answer
 * against what was asked before, then explains, warns or ends. Agreeing to the explanation starts
 * the device's own question, and when the game resumes, OnPause calls ManagePermission again to
 * deal with the outcome. IsRequestingPermission stays true over that trip and falls some seconds
 * after EndRequest.
 */
using Engine;
using static Brindlecove.Etcetera.Permissions;
using Texts = Brindlecove.StringConstants.Permissions;

namespace Brindlecove;

/// <summary>Explains to the player why the game needs a permission, lets the device ask, and leads to its settings when it asks no more.</summary>
public sealed class AndroidPermissionManager : Component
{
    const string STORAGE_PERMISSION_MESSAGE = $"{GameConfig.APP_NAME} would like to get Storage permissions to save Game state and progress. ";
    const string READPHONESTATE_PERMISSION_MESSAGE = $"{GameConfig.APP_NAME} uses Device Information to report to for a better game play experience.";
    const string PERMISSION_OPEN_APP_SETTINGS_MESSAGE = $"To enable this, please go to Settings/Apps/{GameConfig.APP_NAME}/Permissions.";

    /// <summary>How long after the player has answered the game still counts as left for it.</summary>
    const float Aftermath = 3;

    /// <summary>
    /// Kept for OnPause, which is not told a permission. A later call overwrites it, so only the
    /// latest is taken up again.
    /// </summary>
    static string Current_PermissionName = "";

    static AndroidPermissionManager() => GameState.Resetting += static () => IsRequestingPermission = false;

    /// <summary>
    /// Both last as long as this component: confirmed has what the player agreed to be asked,
    /// warned what a warning was shown for.
    /// </summary>
    readonly HashSet<string> confirmed = [], warned = [];
    Routine? clearing;

    /// <summary>The device asks the player, who stays logged in meanwhile.</summary>
    public static bool IsRequestingPermission { get; private set; }

    public void ManagePermission(string permission)
    {
        Current_PermissionName = permission;
        var reason = permission switch
        {
            WRITE_EXTERNAL_STORAGE => STORAGE_PERMISSION_MESSAGE,
            READ_PHONE_STATE => READPHONESTATE_PERMISSION_MESSAGE,
            _ => "",
        };
        // In the next condition && binds closer than ||, so a permission not yet requested is
        // explained in any case. If the player agrees and then refuses the device, the resume
        // finds it in confirmed and warns; a further call finds it in warned and ends.
        if (!Etcetera.IsAnyPermissionDenied(permission)) EndRequest();
        else if (!PlayerProfile.HasPermissionRequested(permission) || Etcetera.CanShowPermissionRequestPopup(permission) && !confirmed.Contains(permission)) Explain(permission, reason);
        else if (warned.Add(permission)) Warn(reason.Length > 0 ? reason + PERMISSION_OPEN_APP_SETTINGS_MESSAGE : "");
        else EndRequest();
    }

    protected override void OnPause(bool paused)
    {
        if (!paused && IsRequestingPermission) ManagePermission(Current_PermissionName);
    }

    void Explain(string permission, string reason) => Ask(reason, "Ok", static () => TQActionManager.Popup.CloseAllPopups?.Invoke(), () =>
    {
        // Set before the device asks, because OnPause takes up the request on return only if it
        // finds this flag.
        IsRequestingPermission = true;
        PlayerProfile.SetPermissionRequested(permission);
        Etcetera.RequestPermission(permission);
        confirmed.Add(permission);
        TQActionManager.Popup.CloseAllPopups?.Invoke();
    });

    void Warn(string text) => Ask(text, Texts.SETTINGS, () =>
    {
        EndRequest();
        TQActionManager.Popup.CloseTopPopupLayer?.Invoke();
    }, () =>
    {
        Etcetera.OpenAppSettingsForPermssions();
        EndRequest();
    });

    /// <summary>
    /// Texts, styles and actions are matched by position, with cancel first.
    /// </summary>
    static void Ask(string text, string yes, Action cancel, Action agree) => TQPopupManager.CreatePopup(Texts.PERMISSIONS_REQUIRED, text,
        ["Cancel", yes], ["greymenuoption", "purplemenuoption"], [cancel, agree], "purple", b_localiseText: false, topCloseButton: false);

    void EndRequest()
    {
        // Stops an earlier countdown, which would otherwise clear the flag before the new one has
        // run its full time.
        clearing?.Stop();
        clearing = After(Aftermath, static () => IsRequestingPermission = false);
    }
}
