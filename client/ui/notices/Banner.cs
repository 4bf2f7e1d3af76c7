using Engine;

namespace Brindlecove;

/// <summary>
/// A coloured ribbon with a line or two, that waits above the edge of the screen. It leaves the corner free where the town's timers are, and
/// the tabs of an open window.
/// </summary>
public sealed class Banner : Widget
{
    const float Edge = 8, Cap = 48, Low = 56, High = 80, Seen = 64;

    /// <summary>How much of a text's length its longer line takes, and how small its letters may become.</summary>
    const float LongerLine = 0.56f, Smallest = 0.75f;

    /// <summary>How far it comes down. Above, not even one with two lines can be seen.</summary>
    public const float Way = 200;

    readonly Sprite left = new(), middle = new(), right = new() { Mirrored = true };
    readonly Label label = new("", Styles.Button) { Place = new(0, 2), Wraps = true };
    readonly Widget ribbon, slide;
    ScheduledMessage? shown;

    public Banner()
    {
        (Top, Height, Width) = (Seen - Way, Low, 300);
        ribbon = new Widget { Children = { new Stack { Gap = 0, Children = { left, middle, right } }, label } };
        Children.Add(slide = new Widget { Children = { ribbon } });
    }

    /// <summary>Comes down and goes up. The banner itself stays with the edge of the screen, however high that becomes.</summary>
    public Node Slide => slide.Node;

    public void Show(ScheduledMessage message)
    {
        shown = message;
        Settle();
    }

    /// <summary>Finds the room that there is now: a window may have opened below it, or closed.</summary>
    public void Settle()
    {
        if (shown is not { } message) return;
        var needed = label.WidthOf(message.text) + 1;
        var (from, to, up) = BesideTabs(needed) ?? OverRoad(needed) ?? BesideTimers;
        var isLong = needed + 2 * (Cap + Edge) > to - from;
        var height = isLong ? High : Low;
        var ends = 2 * Cap * height / Low;
        (label.Text, label.Width, label.Height) = (message.text, isLong ? Math.Min(needed * LongerLine, to - from - ends - 2 * Edge) : needed, height - 24);
        left.SpriteName = right.SpriteName = message.capName;
        middle.SpriteName = message.middleName;
        left.Height = middle.Height = right.Height = height;
        middle.Width = label.PrintedSize.X;
        // In the middle of the screen, or as near to it as there is room.
        var half = Edge + (middle.Width + ends) / 2;
        ribbon.Place = new(Math.Max(from + half, Math.Min(0, to - half)), up);
    }

    static (float From, float To, float Up) BesideTimers =>
        (Ui.Screen.X + (TQPopupManager.instance.top is null ? TQAllRunningTimersList.Reach : 0), Ui.Screen.Right, 0);

    static bool HasRoom(float needed, float from, float to) => needed * LongerLine * Smallest + 2 * (Cap * High / Low + Edge) <= to - from;

    /// <summary>On the map, beside what is written there.</summary>
    static (float From, float To, float Up)? OverRoad(float needed)
    {
        var (from, to) = (Ui.Screen.X + TQTaskMap.Corner, Ui.Screen.X + TQTaskMap.PanelWidth);
        return TQPopupManager.instance.top?.Node.Get<TQTaskMap>() is not null && HasRoom(needed, from, to) ? (from, to, 0) : null;
    }

    /// <summary>The rest of the row in which the open window has its tabs: when they are in the way, and a text of this length has room there.</summary>
    static (float From, float To, float Up)? BesideTabs(float needed)
    {
        if (TQPopupManager.instance.top is not { } window || window.Node.GetBelow<TabRow>(alsoInactive: false) is not { } tabs) return null;
        // A window that is just opening still grows around the middle of the screen.
        var (corners, grown, foot) = (tabs.WorldCorners, window.defaultTarget?.Scale.X ?? 1, Ui.Screen.Top - Seen - Low);
        var (from, to) = (corners[3].X / grown, tabs.Node.GetAbove<SheetWindow>()?.FreeEdge / grown ?? Ui.Screen.Right);
        if (corners[1].Y / grown < foot || !HasRoom(needed, from, to)) return null;
        return (from, to, corners.Center.Y / grown - foot - Low / 2);
    }
}
