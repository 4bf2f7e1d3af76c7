using Engine;

namespace Brindlecove;

/// <summary>Lets the back key close the popup it is on, when that is the top one and waits for nothing.</summary>
public sealed class TQCloseOnBackButton : Component
{
    public void CloseThisPopup()
    {
        if (TQTutorialManager.instance is { inTutorial: true } or { currUi: not null } || Node.Get<TQLoadLock>() is { locked: true }) return;
        TQPopupManager.instance.ClosePopupIfTop(Node.Get<TQPopup>());
    }

    protected override void Listen() => Hear(ref TQActionManager.Controls.OnBackButton, CloseThisPopup);
}
