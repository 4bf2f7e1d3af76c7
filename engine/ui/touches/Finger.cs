using System.Numerics;

namespace Engine;

/// <summary>A finger on the screen, or the pressed mouse, and what it is doing to the interface.</summary>
sealed class Finger
{
    /// <summary>How far a finger may stray before it drags; a mouse is steadier.</summary>
    const float FingerSlack = 12, MouseSlack = 5;

    const float DoubleClickSeconds = 0.3f;

    /// <summary>What was clicked last; no widget where it was the world behind them.</summary>
    static (Widget? Widget, ScrollView? List, Vector2 Point, double Time) clicked = Nothing;

    public static void Reset() => clicked = Nothing;

    Vector2 start, last;
    ScrollView? scrolling;
    bool isPressing, isDragging, isKept, isClick;

    public int Id { get; private set; }

    /// <summary>The widget it landed on, whether or not that heard of it.</summary>
    public Widget? Touched { get; private set; }

    /// <summary>It means what was there a moment ago, and so nothing that is there now.</summary>
    public bool IsOvershoot { get; private set; }

    public bool IsLifted { get; private set; }

    /// <summary>Where it is, in interface units around the middle of the screen.</summary>
    public Vector2 Point { get; private set; }

    /// <summary>The way from where it landed.</summary>
    public Vector2 Way => Point - start;

    /// <summary>Whether it presses this widget at the moment.</summary>
    public bool Holds(Widget widget) => isPressing && Touched == widget && scrolling is null && (widget as Button)?.IsDown != false;

    public void Land(int id, Vector2 point)
    {
        (Id, Point, start, last) = (id, point, point, point);
        isDragging = isKept = IsLifted = false;
        scrolling = null;
        Touched = Ui.TouchedAt(point);
        if (UiInput.Focus != Touched) UiInput.Focus = null;
        IsOvershoot = Overshoots(Touched, point);
        isPressing = Touched is not null && !UiInput.IsGateClosed && !IsOvershoot;
        if (!isPressing) return;
        var node = Touched!.Node;
        Answers.To(Touched);
        isClick = ScrollAround(node, null) is not { } view || !view.Hold();
        UiInput.Tell<IPress, bool>(node, true, static (listener, down) => listener.OnPress(down));
    }

    public void Move(Vector2 point)
    {
        Point = point;
        if (point == last || Listening is not { } node) return;
        if (!isDragging && !StartDrag(node)) return;
        var delta = point - last;
        last = point;
        UiInput.Tell<IDrag, Vector2>(node, delta, static (listener, way) => listener.OnDrag(way));
        if (isKept) return;
        if (scrolling is not null) scrolling.Drag(delta);
        else if (ScrollAround(node, Way) is { } view) StartScrolling(view);
        else if (Touched is Button button) button.SlideOver(button.IsTouchedAt(point));
    }

    public void Lift(Vector2 point, bool canceled)
    {
        Point = point;
        IsLifted = true;
        if (scrolling is { IsDragging: true }) scrolling.EndDrag();
        if (Touched is null && Way.Length() <= FingerSlack) clicked = (null, null, point, Time.RealNow);
        if (Listening is not { } node) return;
        isClick &= !canceled && !(isDragging && isKept) && scrolling is null && Ui.TouchedAt(point) == Touched;
        isPressing = false;
        UiInput.Tell<IPress, bool>(node, false, static (listener, down) => listener.OnPress(down));
        if (isDragging) UiInput.Tell<IDrag, int>(node, 0, static (listener, _) => listener.OnDragEnd());
        if (!isClick || UiInput.IsGateClosed) return;
        clicked = (Touched, ScrollAround(node, null), point, Time.RealNow);
        if (UiInput.Gate is { } gate) gate.RouteClick(node);
        else UiInput.Click(node);
    }

    // The second half of a double click must not hit what the first one has brought, or uncovered. In a list the next entry moves up, which is meant.
    static bool Overshoots(Widget? touched, Vector2 point) =>
        touched != clicked.Widget && Time.RealNow - clicked.Time < DoubleClickSeconds && Vector2.Distance(point, clicked.Point) <= FingerSlack
        && (clicked.List is null || touched is null || clicked.List != ScrollAround(touched.Node, null));

    static (Widget?, ScrollView?, Vector2, double) Nothing => (null, null, default, double.NegativeInfinity);

    /// <summary>The node that follows this finger, as long as it is there.</summary>
    Node? Listening => isPressing && Touched is { IsRunning: true } ? Touched.Node : null;

    bool StartDrag(Node node)
    {
        if (Way.Length() <= (Id == Input.MouseId ? MouseSlack : FingerSlack)) return false;
        isDragging = true;
        last = start;
        isKept = KeepsDrag(node);
        UiInput.Tell<IDrag, int>(node, 0, static (listener, _) => listener.OnDragStart());
        return true;
    }

    // The content sets off from where the finger is now; a jump by the slack would be felt.
    void StartScrolling(ScrollView view)
    {
        scrolling = view;
        (Touched as Button)?.SlideOver(false);
        view.StartDrag();
    }

    /// <summary>The scroll view that drags on a node move: one that can go this way, or the nearest of all without a way.</summary>
    internal static ScrollView? ScrollAround(Node start, Vector2? way)
    {
        for (var node = start; node is not null; node = node.Parent)
        {
            var view = node.Get<DragScrollView>() is { IsRunning: true, Target: { } named } ? named : node.Get<ScrollView>();
            if (view is { IsRunning: true } && (way is not { } wanted || view.TakesDrag(wanted))) return view;
        }
        return null;
    }

    static bool KeepsDrag(Node node)
    {
        foreach (var component in node.Components)
            if (component is IDrag { KeepsDrag: true } && component.IsRunning) return true;
        return false;
    }
}
