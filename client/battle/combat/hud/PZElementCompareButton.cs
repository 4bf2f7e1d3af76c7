/*
 * Opens and closes a chart of the elements from a button in the battle display. The button toggles
 * it, ForceOpenElementalInfo opens it, and a tap anywhere closes it again. Both ways check isOpen
 * first, so a repeated call does nothing. The chart is not a child of the button; whoever holds
 * the button places it through Chart.
 */
using System.Numerics;
using Engine;

namespace Brindlecove;

/// <summary>Shows which element beats which, until the next tap anywhere.</summary>
public sealed class PZElementCompareButton : Button
{
    const float Opens = 0.2f;

    readonly Sprite element = new("elementchart") { Scale = 0.01f, Alpha = 0, Children = { new Ribbon("Strong against") { Top = -24 } } };
    float openSince;

    public PZElementCompareButton() : base("greyitemsbutton")
    {
        Size = new(50, 52);
        PressedSprite = "greyitemsbuttonpressed";
        PressedShift = new(0, -3);
        Children.Add(new Sprite("element-fire") { Size = new(34, 34), Place = new(0, 3) });
        OnClick = Toggle;
    }

    /// <summary>The chart itself, for the place where it is to be seen.</summary>
    public Sprite Chart => element;

    public bool isOpen { get; private set; }

    void Toggle()
    {
        if (isOpen) CloseImage();
        else OpenImage();
    }

    public void OpenImage()
    {
        if (isOpen) return;
        (isOpen, openSince) = (true, (float)Time.RealNow);
        element.Node.ScaleTo(1, Opens).With(Ease.OutBack);
        element.Node.FadeTo(1, Opens);
    }

    public void CloseImage()
    {
        if (!isOpen) return;
        isOpen = false;
        element.Node.ScaleTo(0.01f, Opens);
        element.Node.FadeTo(0, Opens);
    }

    protected override void Listen()
    {
        base.Listen();
        Hear(ref TQActionManager.Puzzle.ForceOpenElementalInfo, OpenImage);
        Hear(ref TQActionManager.Controls.OnAnyTap[0], GlobalOnClick);
    }

    void GlobalOnClick(TCKTouchData touch)
    {
        // The tap that opens the chart may be heard here too, so taps within the opening time do
        // not count: opened at 10.0, it ignores one at 10.1 and closes at 10.3.
        if (isOpen && Time.RealNow - openSince > Opens) CloseImage();
    }
}
