using Engine;

namespace Brindlecove;

/// <summary>A coloured ribbon with a line or two, that waits above the edge of the screen. It leaves the corner free where the town's timers are.</summary>
public sealed class Banner : Widget
{
    const float Edge = 8, Cap = 48, Low = 56, High = 80;

    /// <summary>How far it comes down. Above, not even one with two lines can be seen.</summary>
    public const float Way = 144;

    readonly Sprite left = new(), middle = new(), right = new() { Mirrored = true };
    readonly Label label = new("", Styles.Button) { Place = new(0, 2), Wraps = true };
    readonly Widget ribbon;

    public Banner()
    {
        (Top, Height, Width) = (64 - Way, Low, 300);
        Children.Add(ribbon = new Widget { Children = { new Stack { Gap = 0, Children = { left, middle, right } }, label } });
    }

    public void Show(ScheduledMessage message)
    {
        var (screen, taken) = (Ui.Screen.Width, TQAllRunningTimersList.Reach);
        var needed = label.WidthOf(message.text) + 1;
        var isLong = taken + needed + 2 * (Cap + Edge) > screen;
        var height = isLong ? High : Low;
        var ends = 2 * Cap * height / Low;
        (label.Text, label.Width, label.Height) = (message.text, isLong ? Math.Min(needed * 0.56f, screen - taken - ends - 2 * Edge) : needed, height - 24);
        left.SpriteName = right.SpriteName = message.capName;
        middle.SpriteName = message.middleName;
        left.Height = middle.Height = right.Height = height;
        middle.Width = label.PrintedSize.X;
        // In the middle of the screen, or as far beside it as the corner needs.
        ribbon.Place = new(Math.Max(0, taken + Edge + (middle.Width + ends) / 2 - screen / 2), 0);
    }
}
