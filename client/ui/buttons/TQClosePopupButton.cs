using Engine;

namespace Brindlecove;

/// <summary>Closes the top popup, or all of them, when it is tapped.</summary>
public sealed class TQClosePopupButton : Component, IClick
{
    public bool all = true;

    /// <summary>Set while the popup must stay open.</summary>
    public bool disableTap;

    public void OnClick()
    {
        if (disableTap) return;
        if (all) TQActionManager.Popup.CloseAllPopups?.Invoke();
        else TQActionManager.Popup.CloseTopPopupLayer?.Invoke();
    }
}
