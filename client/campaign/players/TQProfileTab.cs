/*
 * Builds a tab as a button that carries the tab as its component, and switches its look between
 * open and closed. It does not know of other tabs: the owner has to call InitActive on the one and
 * InitInactive on the other.
 */
using Engine;

namespace Brindlecove;

/// <summary>A tab with a picture and a bar below it while it is open.</summary>
public sealed class TQProfileTab : TQTab
{
    readonly ColorBox bar = new(TQColors.activeTabTextColor) { Left = 8, Right = 8, Bottom = -1, Height = 6, Radius = 3 };

    /// <summary>
    /// The caller adds the returned button to its children, but steers the look through the tab it
    /// gets by the out parameter.
    /// </summary>
    public static Button Make(string root, string name, float left, Action open, out TQProfileTab tab)
    {
        tab = new() { spriteRoot = root, icon = new Sprite { Size = new(36, 36) }, label = new Label(name, Styles.Dark(24)) };
        return new Button { Name = name, Left = left, Top = 110, Size = new(170, 48), OnClick = open, Components = { tab }, Children = { new Stack { Children = { tab.icon, tab.label } }, tab.bar } };
    }

    public override void InitActive()
    {
        base.InitActive();
        Show("active", 1);
    }

    public override void InitInactive()
    {
        base.InitInactive();
        Show("inactive", 0);
    }

    /// <summary>
    /// The sprite's name is the root followed by the look: stats and active give statsactive.
    /// </summary>
    void Show(string look, float alpha) => (icon!.SpriteName, bar.Alpha) = (spriteRoot + look, alpha);
}
