/*
 * Offers the link in a window and tells the tutorial how the player decided. Connect locks its
 * button and starts the same login or account check as TQFacebookLoginButton; the answer arrives
 * in HandleStartup, while a failure only unlocks the button for another try. Not Now closes the
 * windows, logs the step and reports a refusal.
 */
using Engine;

namespace Brindlecove;

/// <summary>Offers, once, to link the town with a social account.</summary>
public sealed class TQFacebookPopup : NoticeWindow
{
    readonly MenuButton connectButton = new("green", "Connect") { Right = 96, Bottom = 32 };

    public TQFacebookPopup() : base("Facebook popup", "Save Your Town", Medium)
    {
        connectButton.OnClick = TryToConnectToFacebook;
        foreach (var part in (Widget[])
        [
            new Sprite("saveprogress") { Top = 56, Height = 120 },
            new Label("Connect with your friends, and find your town again on every device!", Styles.Body.In(Styles.Plum)) { Top = 196, Width = 480, Wraps = true, Align = TextAlign.Center },
            new MenuButton("grey", "Not Now") { Left = 96, Bottom = 32, OnClick = RejectTheInvitation }, connectButton,
        ]) Children.Add(part);
    }

    public override void Show(Action done)
    {
        // Stored on showing, not on answering, so the offer counts as made even if the player
        // never chooses.
        Preferences.Set(TQUIManager.FB_SHOWN, 1);
        connectButton.Waits = false;
        base.Show(done);
    }

    protected override void Listen()
    {
        base.Listen();
        Hear(ref TQActionManager.Facebook.OnStartUpWithFB, HandleStartup);
        Hear(ref TQActionManager.Facebook.OnStartUpWithFBFailed, Unlock);
        Hear(ref TQActionManager.Facebook.OnLoginFail, Unlock);
    }

    void TryToConnectToFacebook()
    {
        if (connectButton.Waits) return;
        connectButton.Waits = true;
        // Somebody already logged in needs no login window, only the check of whose account it is.
        if (TQFacebookManager.loggedInUserId is null) TQFacebookManager.instance!.InitAndLink();
        else TQFacebookManager.instance!.SendStartupRequestWithFB();
    }

    static void RejectTheInvitation()
    {
        // Read before the tutorial hears of the decision below; without a tutorial manager it
        // counts as not skipped.
        var wasSkipped = TQTutorialManager.instance?.didSkip ?? false;
        TQActionManager.Popup.CloseAllPopups?.Invoke();
        TQAnalyticsManager.instance?.LogTutorialSubStep(32, 22, wasSkipped, "confirm");
        TQSolvaneManager.instance?.RecordFTUEStepCompleteEvent("32.221_FBSkipConfirm");
        TQTutorialManager.instance?.OnMakeFacebookDecision(false);
    }

    void HandleStartup(string title, string text, string yes, string no)
    {
        Unlock();
        if (title.Length > 0)
        {
            // SocialQuestion reports the decision to the tutorial itself, so this path must return
            // before the lines below report a yes. They are for the empty title, which means the
            // account is linked.
            SocialQuestion.Ask(title, text, yes, no);
            return;
        }
        TQTutorialManager.instance?.OnMakeFacebookDecision(true);
        TQActionManager.Popup.CloseTopPopupLayer?.Invoke();
    }

    void Unlock() => connectButton.Waits = false;
}
