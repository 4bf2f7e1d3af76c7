using System.Numerics;

namespace Engine;

/// <summary>A finger on the screen, or the pressed mouse, and what it is doing to the interface.</summary>
sealed class Finger
{
    /// <summary>How far a finger may stray before it drags; a mouse is steadier.</summary>
    const float FingerSlack = 12, MouseSlack = 5;

    Vector2 start, last;
    bool isPressing, isDragging, isKept;

    public int Id { get; private set; }

    /// <summary>The widget it landed on, whether or not that heard of it.</summary>
    public Widget? Touched { get; private set; }

    public bool IsLifted { get; private set; }

    public void Land(int id, Vector2 point)
    {
        (Id, start, last) = (id, point, point);
        isDragging = isKept = IsLifted = false;
        Touched = Ui.TouchedAt(point);
        isPressing = Touched is not null && !UiInput.IsGateClosed;
        if (isPressing) TellPress(true);
    }

    public void Move(Vector2 point)
    {
        if (point == last || Listening is not { } node) return;
        if (!isDragging)
        {
            if (Vector2.Distance(point, start) <= (Id == Input.MouseId ? MouseSlack : FingerSlack)) return;
            isDragging = true;
            last = start;
            isKept = KeepsDrag(node);
            UiInput.Tell<IDrag, int>(node, 0, static (listener, _) => listener.OnDragStart());
        }
        var delta = point - last;
        last = point;
        UiInput.Tell<IDrag, Vector2>(node, delta, static (listener, way) => listener.OnDrag(way));
    }

    public void Lift(Vector2 point, bool canceled)
    {
        IsLifted = true;
        if (Listening is not { } node) return;
        var clicks = isPressing && !canceled && !(isDragging && isKept) && Ui.TouchedAt(point) == Touched;
        if (isPressing) TellPress(false);
        if (isDragging) UiInput.Tell<IDrag, int>(node, 0, static (listener, _) => listener.OnDragEnd());
        if (!clicks || UiInput.IsGateClosed) return;
        if (UiInput.Gate is { } gate) gate.RouteClick(node);
        else UiInput.Click(node);
    }

    /// <summary>The node that follows this finger, as long as it is there.</summary>
    Node? Listening => isPressing && Touched is { IsRunning: true } ? Touched.Node : null;

    void TellPress(bool pressed)
    {
        isPressing = pressed;
        UiInput.Tell<IPress, bool>(Touched!.Node, pressed, static (listener, down) => listener.OnPress(down));
    }

    static bool KeepsDrag(Node node)
    {
        foreach (var component in node.Components)
            if (component is IDrag { KeepsDrag: true } && component.IsRunning) return true;
        return false;
    }
}
