namespace Brindlecove;

/// <summary>Asks whether to load the town that belongs to a social account. Until the player agrees, that account names nobody.</summary>
static class SocialQuestion
{
    public static void Ask(string title, string text, string yes, string no) => TQPopupManager.CreatePopup(title, text,
        [no, yes], ["greymenuoption", "orangemenuoption"], [Decline, Accept], "orange", b_localiseText: false, topCloseButton: false);

    static void Decline()
    {
        TQTutorialManager.instance?.OnMakeFacebookDecision(false);
        Platform.Social.LogOut();
        TQActionManager.Popup.CloseTopPopupLayer?.Invoke();
        TQFacebookManager.hasFacebook = false;
    }

    static void Accept()
    {
        TQTutorialManager.instance?.OnMakeFacebookDecision(true);
        TQFacebookManager.hasFacebook = true;
        ZIVLoader.instance!.LogoutAndReload();
        TQHudNotificationManager.Instance.ClearAll();
    }
}
