using Engine;

namespace Brindlecove;

/// <summary>Goes back to the page below, and says which one that is.</summary>
public sealed class TQBackSlideButton : Component, IClick
{
    public Label? label;
    Button? button;

    public void OnClick()
    {
        if (button is { Usable: true }) TQActionManager.Popup.CloseTopPopupLayer?.Invoke();
    }

    protected override void OnCreate() => button = Node.Get<Button>();

    protected override void OnEnable()
    {
        var back = TQPopupManager.instance.backPop;
        button?.Usable = back is not null;
        if (back is not null) label?.Text = back.Node.Name;
    }
}
