using Engine;

namespace Brindlecove;

/// <summary>A tab with an active and an inactive look.</summary>
public class TQTab : Component
{
    public Button? button;
    public Label? label;
    public Sprite? icon;

    /// <summary>The icon's name without "active" or "inactive".</summary>
    public string spriteRoot = "";

    public string inactiveTab = "menuinactivetab", activeTab = "menuactivetab";
    public Color inactiveTabTitleColor = TQColors.inactiveTabTextColor, activeTabTitleColor = TQColors.activeTabTextColor;
    public bool active;

    public virtual void InitActive() => Show(true);

    public virtual void InitInactive() => Show(false);

    void Show(bool isActive)
    {
        active = isActive;
        button?.NormalSprite = isActive ? activeTab : inactiveTab;
        label?.Color = isActive ? activeTabTitleColor : inactiveTabTitleColor;
    }
}
