namespace Brindlecove;

/// <summary>The terms over the game.</summary>
public sealed class TQTermsPopup : TermsWindow
{
    protected override void LeadOn()
    {
        TQActionManager.Terms.OnTermsAccepted?.Invoke();
        TQPopupManager.instance.ClosePopupIfTop(Popup);
    }
}
