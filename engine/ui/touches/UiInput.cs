using System.Numerics;

namespace Engine;

/// <summary>Stands before all widgets: may keep touches from them and decide where clicks go.</summary>
public interface ITouchGate
{
    /// <summary>While it holds, no widget hears of a press or a release.</summary>
    bool DropsPresses { get; }

    /// <summary>A click was completed on this node. It arrives only if the gate passes it on with <see cref="UiInput.Click"/>.</summary>
    void RouteClick(Node pressed);
}

/// <summary>
/// The one place that decides who gets a touch. It runs before all updates of a frame, so whoever reads the touches
/// afterwards can ask which of them the interface has taken.
/// </summary>
public static class UiInput
{
    static readonly List<Finger> fingers = [], spare = [];
    static Finger? current;
    static Widget? hovered;
    static Vector2 pointer;
    static int shape;

    public static ITouchGate? Gate { get; set; }

    /// <summary>The field that gets what is typed, and the keys that mean something to it.</summary>
    public static InputField? Focus
    {
        get;
        set
        {
            if (field == value) return;
            var before = field;
            field = value;
            TextInput.Field = null;
            before?.FocusChanged();
            value?.FocusChanged();
        }
    }

    /// <summary>Called with the node of every click that was delivered, before its listeners.</summary>
    public static Action<Node>? Clicked;

    /// <summary>Whether this finger landed on the interface, or on what it has just uncovered; for the mouse without its button, whether it is over it now.</summary>
    public static bool IsOverInterface(int fingerId)
    {
        if (Find(fingerId) is { } finger) return finger.Touched is not null || finger.IsOvershoot;
        return fingerId == Input.MouseId && Ui.Touched(Input.Pointer) is not null;
    }

    /// <summary>Where the finger is whose touch is being told, in interface units around the middle of the screen.</summary>
    public static Vector2 CurrentPoint => current?.Point ?? Ui.FromPixels(Input.Pointer);

    /// <summary>How far that finger has come since it landed; none without a touch.</summary>
    public static Vector2? TotalDrag => current?.Way;

    /// <summary>Whether something happens when it is clicked.</summary>
    public static bool IsClickable(Node node) => Answers.IsClickable(node) && node.Get<Button>() is not { Usable: false };

    /// <summary>Whether a finger holds this very widget down, and has not slid off to scroll a list.</summary>
    internal static bool IsHeld(Widget widget)
    {
        foreach (var finger in fingers)
            if (finger.Holds(widget)) return true;
        return false;
    }

    /// <summary>Whether the mouse is over it and could press it.</summary>
    internal static bool IsUnderPointer(Widget widget) => widget == hovered && fingers.Count == 0;

    /// <summary>To call when something else may lie under the resting pointer.</summary>
    internal static void LookAgain() => shape = -1;

    /// <summary>Clicks a node as a finger would, past the gate.</summary>
    public static void Click(Node node)
    {
        Clicked?.Invoke(node);
        Tell<IClick, int>(node, 0, static (listener, _) => listener.OnClick());
    }

    internal static bool IsGateClosed => Gate is { DropsPresses: true };

    internal static void Step()
    {
        ForgetLifted();
        for (var i = 0; i < Input.Touches.Count; i++) Follow(Input.Touches[i]);
        current = null;
        Focus?.Type();
        Hover();
        Answers.Step();
        if (Input.Wheel != 0 && !IsGateClosed) TurnWheel();
    }

    internal static void Reset()
    {
        fingers.Clear();
        Finger.Reset();
        Answers.Reset();
        hovered = null;
        current = null;
        Focus = null;
        Gate = null;
        Clicked = null;
    }

    /// <summary>Tells every listener of one kind on a node; one that fails does not keep the others from hearing.</summary>
    internal static void Tell<TListener, TWord>(Node node, TWord word, Action<TListener, TWord> call) where TListener : class, ITouched
    {
        for (var i = 0; i < node.Components.Count; i++)
        {
            if (node.Components[i] is not { IsRunning: true } component || component is not TListener listener) continue;
            try { call(listener, word); }
            catch (Exception error) { Log.Error($"{component.GetType().Name} on {node} failed at a touch", error); }
        }
    }

    static void Follow(in Touch touch)
    {
        var point = Ui.FromPixels(touch.Position);
        if (touch.Phase == TouchPhase.Began)
        {
            var landed = spare.Count > 0 ? spare[^1] : new Finger();
            spare.Remove(landed);
            fingers.Add(landed);
            current = landed;
            landed.Land(touch.FingerId, point);
            return;
        }
        if (Find(touch.FingerId) is not { } finger) return;
        current = finger;
        finger.Move(point);
        if (touch.Phase is TouchPhase.Ended or TouchPhase.Canceled) finger.Lift(point, touch.Phase == TouchPhase.Canceled);
    }

    static Finger? Find(int id)
    {
        foreach (var finger in fingers)
            if (finger.Id == id) return finger;
        return null;
    }

    // A lifted finger is remembered until the next frame, for those who read the touches later in its last one.
    static void ForgetLifted()
    {
        for (var i = fingers.Count - 1; i >= 0; i--)
        {
            if (!fingers[i].IsLifted) continue;
            spare.Add(fingers[i]);
            fingers.RemoveAt(i);
        }
    }

    static void Hover()
    {
        if (pointer == Input.Pointer && shape == Game.Root.Shape) return;
        pointer = Input.Pointer;
        shape = Game.Root.Shape;
        var now = Ui.Touched(pointer);
        if (now == hovered) return;
        var before = hovered;
        hovered = now;
        if (before is { IsRunning: true }) Tell<IHover, bool>(before.Node, false, static (listener, over) => listener.OnHover(over));
        if (now is null) return;
        Answers.To(now);
        Tell<IHover, bool>(now.Node, true, static (listener, over) => listener.OnHover(over));
    }

    static void TurnWheel()
    {
        if (Ui.Touched(Input.Pointer) is not { } widget) return;
        if (widget.Node.Get<IWheel>() is not null)
            Tell<IWheel, float>(widget.Node, Input.Wheel, static (listener, steps) => listener.OnWheel(steps));
        else
            (Finger.ScrollAround(widget.Node, Vector2.UnitY) ?? Finger.ScrollAround(widget.Node, Vector2.UnitX))?.TurnWheel(Input.Wheel);
    }
}
