/*
 * Presents the terms and stores the consent, while a subclass decides what comes next. Unlike
 * TQTermsPopup, which announces acceptance by an event, it writes the preference itself and then
 * calls LeadOn.
 */
using Engine;

namespace Brindlecove;

/// <summary>The rules of the game and what becomes of the player's data, to be read and accepted.</summary>
public abstract class TermsWindow : PopupWindow
{
    /// <summary>
    /// The same key as in TQTermsViewPopup, so both ways of accepting set one flag; renaming it
    /// here alone would part them.
    /// </summary>
    const string ACCEPT_KEY = "ACCEPTED";

    protected TermsWindow() : base("Terms of Service", new(560, 400))
    {
        Close.Active = false;
        Children.Add(new Label("Please read our terms and our privacy policy before you play.", Styles.Body.In(Styles.Plum)) { Top = 60, Width = 480, Wraps = true, Align = TextAlign.Center });
        Children.Add(new MenuButton("grey", "Privacy Policy") { Top = 136, Width = 320, OnClick = OnPrivacyPolicyClicked });
        Children.Add(new MenuButton("grey", "Terms of Service") { Top = 212, Width = 320, OnClick = OnEULAClicked });
        Children.Add(new MenuButton("green", "Accept") { Bottom = 36, Width = 320, OnClick = OnAcceptClicked });
    }

    public void OnPrivacyPolicyClicked()
    {
        TQAnalyticsManager.instance?.LogPrivacy();
        Etcetera.OpenExternalWebURL(Platform.PrivacyAddress);
    }

    public void OnEULAClicked() => Etcetera.OpenExternalWebURL(Platform.TermsAddress);

    public void OnAcceptClicked()
    {
        // Stored before LeadOn, so whatever follows already finds the flag set. Nothing here
        // closes the window; that too is left to LeadOn.
        Preferences.Set(ACCEPT_KEY, 1);
        TQAnalyticsManager.instance?.LogTermsOfServiceAccepted();
        LeadOn();
    }

    /// <summary>The player has accepted.</summary>
    protected abstract void LeadOn();
}
