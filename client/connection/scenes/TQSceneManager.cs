namespace Brindlecove;

[Pending("the views of the town scene")]
public static class TQSceneManager
{
    [Pending("the way on")]
    public static void ReconnectPopup() => TQPopupManager.CreatePopup("Connection Problems",
        "Sorry, there seems to be connection problems between you and the server. Reconnect?", [], [], [], "orange");
}
