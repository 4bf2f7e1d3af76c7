/*
 * Offers both documents and takes the player's consent, but saves nothing itself. Accepting raises
 * OnTermsAccepted, which TQTermsViewPopup hears: it stores the flag, hides this window and shows
 * the loading progress again.
 */
using Engine;

namespace Brindlecove;

/// <summary>The rules of the game and what becomes of the player's data, to be read and accepted.</summary>
public sealed class TQTermsPopup : PopupWindow
{
    public TQTermsPopup() : base("Terms of Service", new(560, 400))
    {
        // The usual way out is hidden, which leaves Accept as the button that ends the window.
        Close.Active = false;
        Children.Add(new Label("Please read our terms and our privacy policy before you play.", Styles.Body.In(Styles.Plum)) { Top = 60, Width = 480, Wraps = true, Align = TextAlign.Center });
        Children.Add(new MenuButton("grey", "Privacy Policy") { Top = 136, Width = 320, OnClick = privacyButtonTapped });
        Children.Add(new MenuButton("grey", "Terms of Service") { Top = 212, Width = 320, OnClick = eulaButtonTapped });
        Children.Add(new MenuButton("green", "Accept") { Bottom = 36, Width = 320, OnClick = acceptButtonTapped });
    }

    static void privacyButtonTapped()
    {
        TQAnalyticsManager.instance?.LogPrivacy();
        Etcetera.OpenExternalWebURL(Platform.PrivacyAddress);
    }

    static void eulaButtonTapped() => Etcetera.OpenExternalWebURL(Platform.TermsAddress);

    void acceptButtonTapped()
    {
        TQAnalyticsManager.instance?.LogTermsOfServiceAccepted();
        // Listeners run before the window is asked to close, so the consent is stored by then.
        // With no listener the call is skipped and closing still follows.
        TQActionManager.Terms.OnTermsAccepted?.Invoke();
        TQPopupManager.instance.ClosePopupIfTop(Popup);
    }
}
