/*
 * Lays out the box, tick and label, and leaves the state and the taps to a TQCheckBox component.
 */
using Engine;

namespace Brindlecove;

/// <summary>A box to tick, with what it stands for behind it.</summary>
public sealed class CheckBox : Widget
{
    public CheckBox(string text, bool isOn = false)
    {
        var tick = new Sprite("greencheck") { Left = 4, Size = new(40, 40) };
        // CheckMark has to be set first, because the setter of checkMarked switches the tick's
        // visibility through it.
        Box = new TQCheckBox { CheckMark = tick, checkMarked = isOn };
        var label = new Label(text, Styles.Body) { Left = 60, Pivot = Pivots.Left };
        Size = new(60 + label.Width, 48);
        Components.Add(Box);
        Children.Add(new Sprite("panel-inset") { Left = 0, Size = new(48, 48) });
        Children.Add(tick);
        Children.Add(label);
    }

    public TQCheckBox Box { get; }

    public bool On { get => Box.checkMarked; set => Box.checkMarked = value; }
}
