/*
 * Offers the login while the town has no linked account or nobody is logged in, and otherwise
 * shows the player's picture. A click locks the button and hands over to TQFacebookManager, whose
 * answer comes back through the Facebook events. Those unlock the button, and HandleStartup either
 * asks the player a question or reports success.
 */
using Engine;

namespace Brindlecove;

/// <summary>Links the player's town with their social account. Once that is done, their picture stands in its place.</summary>
public sealed class TQFacebookLoginButton : Widget
{
    readonly MenuButton loginButton = new("green", "Login") { Name = "SaveProgress", Inset = 0 };
    readonly FriendPicture faceAvatar = new(size: 64) { Right = 0 };

    public TQFacebookLoginButton()
    {
        Size = new(128, 56);
        loginButton.OnClick = OnClick;
        Children.Add(loginButton);
        Children.Add(faceAvatar);
    }

    protected override void Listen()
    {
        base.Listen();
        Hear(ref TQActionManager.Facebook.OnStartUpWithFB, HandleStartup);
        Hear(ref TQActionManager.Facebook.OnStartUpWithFBFailed, Unlock);
        Hear(ref TQActionManager.Facebook.OnLoginFail, Unlock);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        // A button that was still waiting when it was last hidden can be pressed again.
        Unlock();
        ShowWhoIsLoggedIn();
    }

    // Whoever is logged in without a link has not saved anything yet.
    void ShowWhoIsLoggedIn()
    {
        var id = TQFacebookManager.FacebookId.Length > 0 ? TQFacebookManager.loggedInUserId : null;
        (loginButton.Active, faceAvatar.Active) = (id is null, id is not null);
        if (id is not null) faceAvatar.Show(id);
    }

    void OnClick()
    {
        // The lock keeps a second click from sending a second request while the first is
        // unanswered.
        if (loginButton.Waits || TQFacebookManager.instance is not { } social) return;
        loginButton.Waits = true;
        if (TQFacebookManager.loggedInUserId is null) social.InitAndLink();
        else social.SendStartupRequestWithFB();
    }

    void Unlock() => loginButton.Waits = false;

    void HandleStartup(string title, string desc, string positiveButtonText, string negativeButtonText)
    {
        Unlock();
        // Old windows close before the question opens; the other way round, the question would be
        // closed with them. An empty title means that the account has been linked and nothing is
        // left to ask.
        TQActionManager.Popup.CloseAllPopups?.Invoke();
        if (title.Length > 0) SocialQuestion.Ask(title, desc, positiveButtonText, negativeButtonText);
        else TQActionManager.Popup.DisplayGreenError?.Invoke("Your progress is saved!");
    }
}
