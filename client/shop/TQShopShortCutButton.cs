using Engine;
using Tab = Brindlecove.TQTriggerShopPopupButton.Button;

namespace Brindlecove;

/// <summary>Leads from anywhere to one tab of the shop.</summary>
public sealed class TQShopShortCutButton : Component, IClick
{
    public required Tab shortcutTo { get; init; }

    /// <summary>The one in the town that leads to the buildings.</summary>
    public static TQShopShortCutButton? ToBuildings { get; private set; }

    public void OnClick() => OnThisClicked();

    public void OnThisClicked()
    {
        TQActionManager.Popup.CloseAllPopups?.Invoke();
        TQTriggerShopPopupButton.GotoShortCut(shortcutTo);
    }

    protected override void OnCreate()
    {
        if (shortcutTo == Tab.BUILDING) ToBuildings = this;
    }
}
