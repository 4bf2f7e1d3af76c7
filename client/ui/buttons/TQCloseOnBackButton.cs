using Engine;

namespace Brindlecove;

/// <summary>Lets the back key close the popup it is on, when that is the top one and waits for nothing.</summary>
public sealed class TQCloseOnBackButton : Component
{
    /// <summary>Goes back inside the popup instead, and tells whether there was a step to go.</summary>
    public Func<bool>? StepBack { get; init; }

    public void CloseThisPopup()
    {
        if (TQTutorialManager.instance is { inTutorial: true } or { currUi: not null } || Node.Get<TQLoadLock>() is { locked: true }) return;
        var popup = Node.Get<TQPopup>();
        if (TQPopupManager.instance.IsThisTopLayer(popup) && StepBack?.Invoke() != true) TQPopupManager.instance.ClosePopupIfTop(popup);
    }

    protected override void Listen() => Hear(ref TQActionManager.Controls.OnBackButton, CloseThisPopup);
}
