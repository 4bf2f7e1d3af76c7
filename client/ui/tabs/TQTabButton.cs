/*
 * A tap reaches OnClick, which raises the shared ClickTab so that listening tabs go idle, and then
 * shows its own tab. Show is where the state, panel, sprites, colours and depth change together,
 * for selecting as for deselecting. OnEnable can open a tab without a tap, and OnDisable puts it
 * back to idle.
 */
using Engine;

namespace Brindlecove;

/// <summary>A tab of the menu that shows a panel of its own; selecting one deselects all others that are seen.</summary>
public sealed class TQTabButton : Component, IClick
{
    public enum Tab { BUILDING, FUNDS, MOBSTERS }

    public const string TAB_PRESSED = "menuinactivetabpressed", TAB_INACTIVE = "menuinactivetab", TAB_ACTIVE = "menuactivetab";

    static Action? ClickTab;

    /// <summary>The icon's picture while idle, and while selected.</summary>
    public string iconWhite = "", iconBlue = "";
    public Sprite? icon;
    public Label? label;
    public Color textBlue = Styles.Ink;

    /// <summary>The panel that this tab shows.</summary>
    public TQPopup? popup;
    public TQBadge? badge, secondaryBadge;
    public Tab buttonType;

    Button? button;
    int startingDepth;

    static TQTabButton() => GameState.Resetting += static () => ClickTab = null;

    public bool IsSelected { get; private set; }

    public void OnClick()
    {
        Init();
        // Must come before Show(true): this tab listens too, so the other order would deselect it
        // again.
        ClickTab?.Invoke();
        Show(true);
    }

    public void Deselect() => Show(false);

    public void ChangeDepthTo(int depth)
    {
        button?.Depth = depth;
        label?.Depth = depth + 1;
        icon?.Depth = depth + 1;
    }

    protected override void OnCreate() => Init();

    protected override void Listen() => Hear(ref ClickTab, Deselect);

    protected override void OnEnable()
    {
        // A building tab opens itself when its badge counts something, a mobsters tab when
        // capacity is 0 or less; a funds tab waits for a tap.
        if (buttonType == Tab.BUILDING && badge is { notifications: > 0 }
            || buttonType == Tab.MOBSTERS && TQBuildingManager.instance is { CapacityForBuildings: <= 0 }) OnClick();
    }

    protected override void OnDisable() => Deselect();

    void Init()
    {
        // The depth is read once, before Show raises it; reading it again while selected would
        // make it creep upwards.
        if (button is not null) return;
        Node.Active = true;
        button = Node.Get<Button>();
        startingDepth = button?.Depth ?? 0;
    }

    void Show(bool selected)
    {
        IsSelected = selected;
        popup?.Node.Active = selected;
        button?.NormalSprite = selected ? TAB_ACTIVE : TAB_INACTIVE;
        button?.PressedSprite = selected ? TAB_ACTIVE : TAB_PRESSED;
        icon?.SpriteName = selected ? iconBlue : iconWhite;
        label?.Color = selected ? textBlue : Color.White;
        // Counted from the starting depth, so repeated selecting adds nothing: from 10, the button
        // goes to 12 and its label and icon to 13.
        ChangeDepthTo(startingDepth + (selected ? 2 : 0));
    }
}
