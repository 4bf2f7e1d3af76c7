using Engine;
using Popup = Brindlecove.TQActionManager.Popup;

namespace Brindlecove;

/// <summary>Covers the game while something is fetched. It closes by itself, or when whoever opened it says so.</summary>
public sealed class TQLoadingScreen : Component
{
    const string Plain = "Loading";

    bool manualWait;

    /// <summary>The popup it is shown as.</summary>
    public TQPopup? selfPopup;

    public Label? loadingMessage;

    /// <summary>Seconds between two looks at a download.</summary>
    public float CheckAfterTime = 1;

    /// <summary>Stays until <see cref="StopManualWaitScreen"/>.</summary>
    public Routine Init()
    {
        if (selfPopup is not null) Popup.OnPopup?.Invoke(selfPopup);
        manualWait = true;
        Node.Active = true;
        return Run(Steps());

        IEnumerator<Wait> Steps()
        {
            yield return Wait.Until(() => !manualWait);
            DeactivateObject();
        }
    }

    public void StopManualWaitScreen() => manualWait = false;

    public void SetLoadingMessage(string message)
    {
        if (loadingMessage is not null) loadingMessage.Text = message;
    }

    public void DeactivateObject()
    {
        if (selfPopup is not null) Popup.CloseTopPopupLayer?.Invoke();
        SetLoadingMessage(Plain);
        Node.Active = false;
    }
}
