using Engine;

namespace Brindlecove;

/// <summary>A coloured ribbon with one line, that waits above the edge of the screen.</summary>
public sealed class Banner : Widget
{
    readonly Sprite left = new(), middle = new(), right = new() { Mirrored = true };
    readonly Label label = new("", Styles.Button) { Place = new(0, 2) };

    public Banner()
    {
        (Top, Height, Width) = (-64, 56, 300);
        Children.Add(new Stack { Gap = 0, Children = { left, middle, right } });
        Children.Add(label);
    }

    public void Show(ScheduledMessage message)
    {
        label.Text = message.text;
        label.MakePixelPerfect();
        if (label.Width > Ui.Screen.Width - 160) label.Width = Ui.Screen.Width - 160;
        left.SpriteName = right.SpriteName = message.capName;
        middle.SpriteName = message.middleName;
        middle.Width = label.PrintedSize.X + 16;
    }
}
