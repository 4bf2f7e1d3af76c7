using Engine;

namespace Brindlecove;

/// <summary>
/// The terms on the loading screen, where the game does not load on before they are accepted. So far each start passes them by: then
/// they are not even made.
/// </summary>
public sealed class TQTermsViewPopup(LoadingView loading) : Component
{
    const string ACCEPT_KEY = "ACCEPTED";

    TQTermsPopup? MainPopup;

    public static TQTermsViewPopup? Instance { get; private set; }

    public bool isTermsOpen
    {
        get => MainPopup is { Active: true };
        set
        {
            if (isTermsOpen == value) return;
            if (MainPopup is null) loading.Children.Add(MainPopup = new());
            (MainPopup.Active, loading.Progress.Active) = (value, !value);
        }
    }

    public void ShowTermsPopup() => isTermsOpen = false;

    protected override void OnCreate() => Instance = this;

    protected override void Listen() => Hear(ref TQActionManager.Terms.OnTermsAccepted, OnAcceptClicked);

    protected override void OnDestroy()
    {
        if (Instance == this) Instance = null;
    }

    void OnAcceptClicked()
    {
        Preferences.Set(ACCEPT_KEY, 1);
        isTermsOpen = false;
    }
}
