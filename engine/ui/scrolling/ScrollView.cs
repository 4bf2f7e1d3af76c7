using System.Numerics;

namespace Engine;

public enum Movement { Vertical, Horizontal, Both }

/// <summary>
/// A clipped panel whose content follows the finger, glides on and springs back at its ends. Content starts at the node's
/// place and runs right and down, so the pivot is the upper left corner. Scrolling moves the node one way and the visible
/// region the other.
/// </summary>
public class ScrollView : Panel, IUpdate
{
    /// <summary>How soon a glide fades, in shares per second: after a flick, and after the wheel.</summary>
    const float FlickFade = 3, WheelFade = 14;

    /// <summary>How hard the ends pull back, and the way left that a glide ends with.</summary>
    const float Pull = 16, Rest = 0.5f;

    Vector2 velocity, lastPlace;
    Box content;
    int shape = -1;
    float fade = FlickFade;
    bool isMoving, hasStarted;

    public ScrollView()
    {
        Clips = Solid = true;
        Pivot = Pivots.TopLeft;
    }

    public Movement Movement { get; set; }

    /// <summary>Whether the content must come back to its ends. A list that grows as it scrolls holds this back.</summary>
    public bool RestrictWithinPanel { get; set; } = true;

    /// <summary>Content that is shorter than the view stands in its middle.</summary>
    public bool CentersFew { get; set; }

    /// <summary>Free room around the content, which scrolls along with it.</summary>
    public float Margin { get; set { field = value; InvalidateBounds(); } }

    /// <summary>How much of a flick is kept; see <see cref="CurrentMomentum"/>.</summary>
    public float MomentumAmount { get; set; } = 35;

    /// <summary>How far one step of the wheel goes.</summary>
    public float WheelStep { get; set; } = 90;

    public ScrollBar? HorizontalBar { get; set { field = value; value?.Steer(this, Side.Left); } }
    public ScrollBar? VerticalBar { get; set { field = value; value?.Steer(this, Side.Top); } }

    public Action? OnDragStarted { get; set; }
    public Action? OnDragFinished { get; set; }

    /// <summary>Called when the content has come to rest after it was dragged, flicked or turned.</summary>
    public Action? OnStoppedMoving { get; set; }

    public bool IsDragging { get; private set; }

    public bool CanMoveHorizontally => Movement != Movement.Vertical;
    public bool CanMoveVertically => Movement != Movement.Horizontal;

    // Where nothing scrolls out of sight, an entry may grow over the edge a little.
    private protected override Box Window => Movement switch
    {
        Movement.Horizontal => View with { Y = View.Y - Ui.Overhang, Height = View.Height + 2 * Ui.Overhang },
        Movement.Vertical => View with { X = View.X - Ui.Overhang, Width = View.Width + 2 * Ui.Overhang },
        _ => View,
    };

    /// <summary>The speed left: this times <see cref="MomentumAmount"/> / 10 is how far the content would still glide.</summary>
    public Vector2 CurrentMomentum
    {
        get => MomentumAmount > 0 ? velocity / fade / (MomentumAmount * 0.1f) : Vector2.Zero;
        set
        {
            velocity = value * MomentumAmount * 0.1f * fade;
            isMoving |= value != Vector2.Zero;
        }
    }

    /// <summary>The room its content takes, around the node.</summary>
    public Box ContentBounds
    {
        get
        {
            Arrange();
            if (shape == Node.Shape) return content;
            shape = Node.Shape;
            return content = Node.BoundsOfChildren()?.Grow(Margin) ?? new Box(View.X, View.Top, 0, 0);
        }
    }

    /// <summary>To call when content has moved or grown; what comes and goes is noticed.</summary>
    public void InvalidateBounds() => shape = -1;

    /// <summary>Moves the content; nothing keeps it from leaving its ends.</summary>
    public void MoveBy(Vector2 way)
    {
        if (way == Vector2.Zero) return;
        Node.Place += way;
        ClipOffset -= way;
        UpdateBars();
    }

    /// <summary>Shows the content from its start.</summary>
    public void ResetPosition() => SetDragAmount(Vector2.Zero);

    /// <summary>Shows a share of the way: x from the left to the right end, y from the top to the bottom.</summary>
    public void SetDragAmount(Vector2 share)
    {
        StopMoving();
        InvalidateBounds();
        var (all, seen) = (ContentBounds, View);
        var spare = Vector2.Max(Vector2.Zero, all.Size - seen.Size);
        MoveBy(Allowed(new Vector2(seen.X - all.X - spare.X * share.X, seen.Top - all.Top + spare.Y * share.Y) + Aside));
        UpdateBars();
    }

    /// <summary>Brings content that left its ends back; at once, or springing.</summary>
    public void RestrictWithinBounds(bool instant)
    {
        if (Excess() is not { } way || way == Vector2.Zero) return;
        if (instant) MoveBy(way);
        else isMoving = true;
    }

    /// <summary>To call when the content has another size, and its reader stays where he is.</summary>
    public void FitContent()
    {
        InvalidateBounds();
        RestrictWithinBounds(instant: true);
        UpdateBars();
    }

    /// <summary>Ends any glide or spring.</summary>
    public void StopMoving()
    {
        velocity = Vector2.Zero;
        isMoving = false;
        if (Node.Get<SpringPanel>() is { Enabled: true } spring) spring.Enabled = false;
    }

    /// <summary>Shows in the scroll bars where the content stands.</summary>
    public void UpdateBars()
    {
        if (HorizontalBar is null && VerticalBar is null) return;
        var (all, seen) = (ContentBounds, View);
        HorizontalBar?.Show(seen.X - all.X, seen.Width, all.Width);
        VerticalBar?.Show(all.Top - seen.Top, seen.Height, all.Height);
    }

    /// <summary>Whether there is anything to scroll to along this way.</summary>
    internal bool TakesDrag(Vector2 way)
    {
        if (IsDragging) return false;
        var sideways = MathF.Abs(way.X) > MathF.Abs(way.Y);
        if (sideways ? !CanMoveHorizontally : !CanMoveVertically) return false;
        if (!RestrictWithinPanel) return true;
        InvalidateBounds();
        return sideways ? ContentBounds.Width > Width + 1 : ContentBounds.Height > Height + 1;
    }

    /// <summary>A finger holds the content. Tells whether that ended a glide, so that it was no tap on the content.</summary>
    internal bool Hold()
    {
        if (IsDragging) return false;
        var gliding = velocity.Length() > 60;
        StopMoving();
        return gliding;
    }

    internal void StartDrag()
    {
        StopMoving();
        InvalidateBounds();
        IsDragging = true;
        isMoving = true;
        lastPlace = Node.Place;
        fade = FlickFade;
        OnDragStarted?.Invoke();
    }

    internal void Drag(Vector2 way)
    {
        way = Allowed(way);
        if (Excess() is { } over)
        {
            // Content dragged over its end follows less and less.
            if (way.X * over.X < 0) way.X *= Slack(over.X, Width);
            if (way.Y * over.Y < 0) way.Y *= Slack(over.Y, Height);
        }
        MoveBy(way);
    }

    internal void EndDrag()
    {
        IsDragging = false;
        if (velocity.Length() < 30) velocity = Vector2.Zero;
        OnDragFinished?.Invoke();
    }

    internal void TurnWheel(float steps)
    {
        if (Node.Get<SpringPanel>() is { Enabled: true } spring) spring.Enabled = false;
        if (fade != WheelFade) velocity = Vector2.Zero;
        InvalidateBounds();
        fade = WheelFade;
        var way = new Vector2(steps, -steps) * WheelStep + velocity / fade;
        velocity = Reachable(Allowed(way)) * fade;
        isMoving = true;
    }

    void IUpdate.Update()
    {
        if (!hasStarted) ShowStart();
        if (!isMoving) return;
        var seconds = Math.Max(Time.RealDelta, 1e-4f);
        if (IsDragging) Measure(seconds);
        else Glide(seconds);
    }

    // By the first update the content has been laid out. A strip without ends has no start.
    void ShowStart()
    {
        hasStarted = true;
        if (RestrictWithinPanel && ClipOffset == Vector2.Zero) ResetPosition();
    }

    // The speed at which a finger lets go is that of its last few frames.
    void Measure(float seconds)
    {
        var now = (Node.Place - lastPlace) / seconds;
        lastPlace = Node.Place;
        velocity = Vector2.Lerp(velocity, now, 1 - MathF.Exp(-seconds * 30));
    }

    void Glide(float seconds)
    {
        var over = RestrictWithinPanel ? Excess() ?? Vector2.Zero : Vector2.Zero;
        var way = new Vector2(Glide(ref velocity.X, over.X, seconds), Glide(ref velocity.Y, over.Y, seconds));
        MoveBy(way);
        var left = over == Vector2.Zero ? velocity / fade : over - way;
        if (velocity.Length() >= Rest * fade || left.Length() >= Rest) return;
        MoveBy(left);
        velocity = Vector2.Zero;
        isMoving = false;
        OnStoppedMoving?.Invoke();
    }

    // One direction: free content slows down; content over its end swings back as a damped spring does, however long the frame.
    float Glide(ref float speed, float over, float seconds)
    {
        if (over == 0)
        {
            var way = speed / fade * (1 - MathF.Exp(-fade * seconds));
            speed *= MathF.Exp(-fade * seconds);
            return way;
        }
        var (left, drift) = (MathF.Exp(-Pull * seconds), speed - Pull * over);
        var now = (-over + drift * seconds) * left;
        speed = (speed - Pull * drift * seconds) * left;
        return now + over;
    }

    /// <summary>To the right and up, from the start to where short content stands.</summary>
    Vector2 Aside => CentersFew ? Vector2.Max(Vector2.Zero, View.Size - ContentBounds.Size) * new Vector2(0.5f, -0.5f) : Vector2.Zero;

    /// <summary>How far the content must move to stand within its ends again.</summary>
    Vector2? Excess()
    {
        if (!RestrictWithinPanel) return null;
        var (all, seen) = (ContentBounds, View);
        var x = all.Width <= seen.Width || all.X > seen.X ? seen.X - all.X + Aside.X : Math.Max(0, seen.Right - all.Right);
        var y = all.Height <= seen.Height || all.Top < seen.Top ? seen.Top - all.Top + Aside.Y : Math.Min(0, seen.Y - all.Y);
        return Allowed(new Vector2(x, y));
    }

    // The wheel stops at the ends instead of running over them.
    Vector2 Reachable(Vector2 way)
    {
        if (!RestrictWithinPanel) return way;
        var (all, seen) = (ContentBounds, View);
        return new Vector2(
            Math.Clamp(way.X, Math.Min(0, seen.Right - all.Right), Math.Max(0, seen.X - all.X)),
            Math.Clamp(way.Y, Math.Min(0, seen.Top - all.Top), Math.Max(0, seen.Y - all.Y)));
    }

    Vector2 Allowed(Vector2 way) => new(CanMoveHorizontally ? way.X : 0, CanMoveVertically ? way.Y : 0);

    static float Slack(float over, float room) => 0.5f * Math.Max(0, 1 - MathF.Abs(over) / Math.Max(1, room));

    protected override void OnResize()
    {
        base.OnResize();
        if (!hasStarted) return;
        if (!IsDragging) RestrictWithinBounds(instant: true);
        UpdateBars();
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        IsDragging = false;
        StopMoving();
    }
}
