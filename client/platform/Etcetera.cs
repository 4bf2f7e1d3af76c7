using System.Runtime.CompilerServices;
using Engine;

namespace Brindlecove;

/// <summary>The device around the game: what it tells of itself, and what it opens. Permissions and windows are in the other parts.</summary>
public static partial class Etcetera
{
    const string LaunchNotice = "Notification_Data", SocialApp = "com.facebook.katana", KeeperOfAccounts = "com.google";

    public static string GetBundleVersion() => Application.Version;
    public static int GetBundleVersionCode() => GameConfig.Build;

    public static int GetAndroidDeviceSDKCode() => GetSDKVersion();
    public static int GetSDKVersion() => Platform.Device.SdkVersion;
    public static string GetOsVersion() => Platform.Device.SystemVersion;
    public static string GetDeviceName() => Platform.Device.Name;
    public static string? GetDeviceCarrier() => AskDevice(static device => device.Carrier, "");
    public static string GetDefaultLanguage() => AskDevice(static device => device.Language, "");

    /// <summary>Whether somebody is logged in to the device itself.</summary>
    public static bool CheckIfAccountPresent() => AskDevice(static device =>
        device.Accounts.Any(static account => account.Name is { Length: > 0 } && string.Equals(account.Type, KeeperOfAccounts, StringComparison.OrdinalIgnoreCase)), false);

    public static bool IsAppInstalled(string package) => AskDevice(device => device.IsInstalled(package), false);
    public static bool IsFacebookAppInstalled() => IsAppInstalled(SocialApp);

    /// <summary>What came with the tap that opened the game; none when there is nothing of this name.</summary>
    public static string? GetIntentExtraString(string? key) => key is { Length: > 0 } ? AskDevice(device => device.LaunchExtra(key), "") : "";

    /// <summary>What the notice carried with which the player has opened the game.</summary>
    public static string? GetLaunchNotificationData() => GetIntentExtraString(LaunchNotice);

    // Another maker's phones have these.
    public static string getInfoPlistValue(string key) => "";
    public static void setBadgeCount(int count) { }

    public static void EnableImmersiveMode() => Platform.Device.FillScreen();

    /// <summary>Opens a page in the browser; none when there is no address.</summary>
    public static void OpenExternalWebURL(string url)
    {
        if (url.Length > 0) Device.Open(url);
    }

    public static void OpenWebPageInNativeBrowser(string url) => OpenExternalWebURL(url);
    public static void ShowWebView(string url) => OpenExternalWebURL(url);

    public static bool IsSMSAvailable() => Platform.Device.CanSendTexts;
    public static void ShowSMSComposer(string body) => Platform.Device.WriteText(body);

    public static bool IsEmailAvailable() => true;

    /// <summary>Opens the player's mail program, which takes plain text only.</summary>
    public static void ShowEmailCompose(string toAddress, string subject, string text, bool isHTML) =>
        Device.Open($"mailto:{Uri.EscapeDataString(toAddress).Replace("%40", "@")}?subject={Uri.EscapeDataString(subject)}&body={Uri.EscapeDataString(isHTML ? TextOf(text) : text)}");

    // A question that fails keeps nobody from playing.
    static T AskDevice<T>(Func<IDeviceService, T> question, T otherwise, [CallerMemberName] string name = "")
    {
        var answer = otherwise;
        Report.Safely(() => answer = question(Platform.Device), name);
        return answer;
    }

    static string TextOf(string html) => System.Net.WebUtility.HtmlDecode(System.Text.RegularExpressions.Regex.Replace(html, "<[^>]*>", " ")).Trim();
}
