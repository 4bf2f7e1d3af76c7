/*
 * Shows one booster pack as a tab button and opens that pack on the screen when tapped. Make
 * builds label and button and has to run before Init and OnNewBoosterActive, which use both
 * without a check. Init then ties the tab to its pack.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>The tab of one claw machine.</summary>
public sealed class TQGachaTab : TQTab, IClick
{
    public required TQGachaScreen screen { get; init; }

    public readonly TQBadge badge = new() { Right = -6, Top = -8 };

    public BoosterPackProto? booster { get; private set; }

    public Widget Make(float left)
    {
        label = new Label("", Styles.White(22)) { Place = new(0, -5), Width = 156 };
        return button = new Button(inactiveTab) { Left = left, Bottom = 0, Width = 184, Components = { this }, Children = { label, badge } };
    }

    public void Init(BoosterPackProto pack)
    {
        booster = pack;
        button!.Node.Name = label!.Text = pack.BoosterPackName;
    }

    public void OnClick()
    {
        // A tap on the open tab, or one before Init has set a pack, does nothing.
        if (!active && booster is { } pack) screen.Init(pack);
    }

    /// <summary>Looks open or closed, by the machine that is shown now.</summary>
    public void OnNewBoosterActive(BoosterPackProto pack)
    {
        // Compared by reference: a copy of the pack with equal content would not count as open.
        var isOpen = pack == booster;
        label!.Style = isOpen ? Styles.Dark(22) : Styles.White(22);
        if (isOpen) InitActive();
        else InitInactive();
        label.Color = isOpen ? Styles.Ink : Color.White;
        button!.PressedSprite = isOpen ? activeTab : "menuinactivetabpressed";
        button.Height = isOpen ? 62 : 56;
    }
}
