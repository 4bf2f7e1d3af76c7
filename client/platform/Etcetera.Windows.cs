using Engine;

namespace Brindlecove;

// Questions and waits that a phone shows in windows of its own. Here they look like all others.
public static partial class Etcetera
{
    static Action<string>? _AlertButtonClickedEventCallback;
    static TQLoadingScreen? progress;

    static Etcetera() => GameState.Resetting += static () => (_AlertButtonClickedEventCallback, progress, m_IsShowingNativePopup) = (null, null, false);

    /// <summary>Whoever opens a window of the device says so here; its answer takes it back.</summary>
    public static bool m_IsShowingNativePopup;

    public static void ShowAlert(string title, string message, string positiveButton, Action<string>? callback = null) => Ask(title, message, callback, positiveButton);

    /// <param name="callback">Hears what stands on the button that the player taps.</param>
    public static void ShowAlert(string title, string message, string positiveButton, string negativeButton, Action<string>? callback) =>
        Ask(title, message, callback, negativeButton, positiveButton);

    public static void HandleEtceteraAlertButtonClickedEvent(string text)
    {
        EnableImmersiveMode();
        m_IsShowingNativePopup = false;
        _AlertButtonClickedEventCallback?.Invoke(text);
    }

    /// <summary>Covers the game until <see cref="HideProgressDialog"/>.</summary>
    public static void ShowProgressDialog(string title, string message)
    {
        if (progress is not { Node.IsLive: true })
        {
            progress = TQLoadingScreen.Make();
            progress.Init();
        }
        progress.SetLoadingMessage($"{title}\n{message}");
    }

    /// <summary>The same for some seconds at most. Whoever hides it sooner hears nothing of the end.</summary>
    public static IEnumerator<Wait> ShowProgressDialog(string title, string message, int timeoutInSeconds, Action? timeoutCallback)
    {
        ShowProgressDialog(title, message);
        var mine = progress;
        yield return Wait.RealSeconds(timeoutInSeconds);
        if (progress != mine) yield break;
        HideProgressDialog();
        timeoutCallback?.Invoke();
    }

    public static void HideProgressDialog()
    {
        progress?.StopManualWaitScreen();
        progress = null;
        EnableImmersiveMode();
    }

    public static void ShowNonCancellableUpgradePopup(string title, string message, string buttontext, string appId) =>
        Platform.Device.DemandUpgrade(title, message, buttontext, appId);

    static void Ask(string title, string message, Action<string>? callback, params string[] buttons)
    {
        _AlertButtonClickedEventCallback = callback;
        TQPopupManager.CreatePopup(title, message, buttons, [.. buttons.Select((_, i) => i == buttons.Length - 1 ? "greenmenuoption" : "greymenuoption")],
            [.. buttons.Select(Answer)], b_localiseText: false, topCloseButton: false);

        static Action Answer(string button) => () =>
        {
            TQActionManager.Popup.CloseTopPopupLayer?.Invoke();
            HandleEtceteraAlertButtonClickedEvent(button);
        };
    }
}
