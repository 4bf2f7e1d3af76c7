using Engine;

namespace Brindlecove;

[Pending("the views of the town scene")]
public sealed class TQSceneManager : Component
{
    public static TQSceneManager? instance;

    public bool loadingState;

    [Pending("the way on")]
    public static void ReconnectPopup() => TQPopupManager.CreatePopup("Connection Problems",
        "Sorry, there seems to be connection problems between you and the server. Reconnect?",
        ["Reconnect"], ["greenmenuoption"], [() => TQActionManager.Popup.CloseTopPopupLayer?.Invoke()], "orange");

    protected override void OnCreate() => instance = this;
}
