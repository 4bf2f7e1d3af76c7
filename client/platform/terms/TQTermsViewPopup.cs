using Engine;

namespace Brindlecove;

/// <summary>The terms on the loading screen. The game does not load on before they are accepted; so far each start passes them by.</summary>
public sealed class TQTermsViewPopup : TermsWindow
{
    readonly Widget loadingParent;

    /// <param name="loadingParent">What tells that the game loads; it makes room for them.</param>
    public TQTermsViewPopup(Widget loadingParent) => (Instance, this.loadingParent, Active) = (this, loadingParent, false);

    public static TQTermsViewPopup? Instance { get; private set; }

    public bool isTermsOpen
    {
        get => Active;
        set => (Active, loadingParent.Active) = (value, !value);
    }

    public void ShowTermsPopup() => isTermsOpen = false;

    protected override void LeadOn() => isTermsOpen = false;

    protected override void OnDestroy()
    {
        if (Instance == this) Instance = null;
    }
}
