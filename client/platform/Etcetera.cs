using Engine;

namespace Brindlecove;

/// <summary>The device around the game.</summary>
public static class Etcetera
{
    public static int GetBundleVersionCode() => GameConfig.Build;

    public static void ShowAlert(string title, string message, string positiveButton) =>
        TQPopupManager.CreatePopup(title, message, [positiveButton], ["greenmenuoption"], [static () => TQActionManager.Popup.CloseTopPopupLayer?.Invoke()], b_localiseText: false, topCloseButton: false);

    /// <summary>Opens a page in the browser; none when there is no address.</summary>
    public static void OpenExternalWebURL(string url)
    {
        if (url.Length > 0) Device.Open(url);
    }
}
