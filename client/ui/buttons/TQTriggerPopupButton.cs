using Engine;

namespace Brindlecove;

/// <summary>Opens a popup when it is tapped, after closing others if wanted.</summary>
public class TQTriggerPopupButton : Component, IClick
{
    public Node? popup;
    public bool closeTop, closeAll;

    public virtual void OnClick()
    {
        if (closeTop) TQActionManager.Popup.CloseTopPopupLayer?.Invoke();
        if (closeAll) TQActionManager.Popup.CloseAllPopups?.Invoke();
        if (popup is null) return;
        popup.Active = true;
        if (popup.Get<TQPopup>() is { } opened) TQActionManager.Popup.OnPopup?.Invoke(opened);
    }
}
