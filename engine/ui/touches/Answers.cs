using System.Numerics;

namespace Engine;

/// <summary>
/// Whatever can be clicked answers the hand: it grows a little under the mouse, and gives way while it is held down, unless it has a pressed
/// picture to tell that. Only what is seen changes; nothing is laid out anew.
/// </summary>
static class Answers
{
    const float Grown = 0.04f, Pressed = -0.04f;

    /// <summary>Seconds from rest to all of it.</summary>
    const float Duration = 0.08f;

    static readonly List<Widget> answering = [];

    /// <summary>The mouse has come over a widget, or a finger has landed on it.</summary>
    public static void To(Widget widget)
    {
        if (!answering.Contains(widget) && IsClickable(widget.Node)) answering.Add(widget);
    }

    public static void Step()
    {
        for (var i = answering.Count - 1; i >= 0; i--)
        {
            var widget = answering[i];
            var node = widget.Node;
            var wanted = widget.IsRunning ? Wanted(widget) : 0;
            var now = node.Swell.Size - 1;
            var next = widget.IsRunning ? now + Math.Clamp(wanted - now, -Time.RealDelta * Grown / Duration, Time.RealDelta * Grown / Duration) : 0;
            node.Swell = (1 + next, widget.Area.Center);
            if (next == 0 && wanted == 0) answering.RemoveAt(i);
        }
    }

    public static void Reset() => answering.Clear();

    static float Wanted(Widget widget)
    {
        if (UiInput.IsGateClosed || widget is { Still: true } or Button { Usable: false }) return 0;
        if (UiInput.IsHeld(widget)) return widget is Button { PressedSprite: not null } ? 0 : Pressed;
        // Long ones grow only as far as there is always room around them.
        return UiInput.IsUnderPointer(widget) ? Math.Min(Grown, 2 * Ui.Overhang / Math.Max(widget.Width, widget.Height)) : 0;
    }

    // A button without anything to do is just a picture, and a panel only the place for others.
    internal static bool IsClickable(Node node)
    {
        if (node.Get<Panel>() is not null) return false;
        foreach (var component in node.Components)
            if (component.IsRunning && component switch { Button button => button.OnClick is not null, Listener listener => listener.Click is not null, _ => component is IClick }) return true;
        return false;
    }
}
