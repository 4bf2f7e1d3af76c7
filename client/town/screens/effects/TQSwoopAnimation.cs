/*
 * Slides a widget in while it fades in, or out while it fades out. Enabling it hides the widget
 * and, if swoopOnEnable is set, starts SwoopIn; the two static delegates start the same routines
 * for listeners whose swoopId matches. Both routines go through Begin, work out the offset, then
 * hand over to a move and a fade of equal length and delay.
 */
using System.Numerics;
using Engine;

namespace Brindlecove;

/// <summary>Lets a widget slide in from one side while it appears, by itself or together with the others of its group.</summary>
public sealed class TQSwoopAnimation : Component
{
    public enum SwoopIDs { NONE = -1, PVPMENU = 1 }

    public enum Direction { RIGHT, LEFT, UP, DOWN, CENTER }

    /// <summary>Brings in, or takes out, everything of a group that is shown.</summary>
    public static Action<SwoopIDs>? SwoopGroup, SwoopGroupOut;

    public bool swoopOnEnable = true;
    public SwoopIDs swoopId = SwoopIDs.NONE;
    public float swoopDistance = 20, delay, duration = 0.5f;
    public Direction swoopFrom = Direction.LEFT;

    Widget? widget;
    Vector3 startPosition, offset;
    Routine? swooping;

    /// <summary>
    /// Static delegates outlive the widgets, so a reset drops the listeners they still hold.
    /// </summary>
    static TQSwoopAnimation() => GameState.Resetting += static () => SwoopGroup = SwoopGroupOut = null;

    protected override void OnCreate()
    {
        widget = Node.Get<Widget>();
        startPosition = Node.Position - new Vector3(0, 50, 0);
    }

    protected override void Listen()
    {
        Hear(ref SwoopGroup, OnSwoopGroup);
        Hear(ref SwoopGroupOut, OnSwoopGroupOut);
    }

    protected override void OnEnable()
    {
        // This happens even with swoopOnEnable off: such a widget stays unseen until its group is
        // called.
        widget?.Alpha = 0;
        if (swoopOnEnable) Begin(SwoopIn());
    }

    void OnSwoopGroup(SwoopIDs id)
    {
        // NONE is the default id, so without the first test a call with NONE would start every
        // ungrouped listener.
        if (id != SwoopIDs.NONE && id == swoopId) Begin(SwoopIn());
    }

    void OnSwoopGroupOut(SwoopIDs id)
    {
        if (id != SwoopIDs.NONE && id == swoopId) Begin(SwoopOut());
    }

    void Begin(IEnumerator<Wait> steps)
    {
        // A routine still waiting would otherwise wake later and move the widget against the new
        // one.
        swooping?.Stop();
        swooping = Run(steps);
    }

    IEnumerator<Wait> SwoopIn()
    {
        yield return Wait.Seconds(duration);
        FindOffset();
        Node.Position = startPosition + offset;
        var end = swoopFrom == Direction.CENTER ? new Vector3(0, startPosition.Y + offset.Y, startPosition.Z + offset.Z) : startPosition;
        Move(swoopFrom == Direction.CENTER ? startPosition : startPosition + offset, end);
        Node.FadeTo(1, duration).With(Ease.Linear, delay);
    }

    IEnumerator<Wait> SwoopOut()
    {
        yield return Wait.Seconds(duration);
        FindOffset();
        Move(startPosition, startPosition + offset);
        Node.FadeTo(0, duration).With(Ease.Linear, delay).Then(() => Node.Position = startPosition);
    }

    void Move(Vector3 from, Vector3 to)
    {
        Node.Position = from;
        Node.MoveTo(to, duration).With(Ease.OutQuad, delay);
    }

    /// <summary>
    /// From the LEFT with distance 20 the offset is (-20, 0, 0): the widget comes in from 20 to the
    /// left, and goes out to that same side.
    /// </summary>
    void FindOffset() => offset = swoopFrom switch
    {
        Direction.RIGHT => new(swoopDistance, 0, 0),
        Direction.LEFT => new(-swoopDistance, 0, 0),
        Direction.UP => new(0, swoopDistance, 0),
        Direction.DOWN => new(0, -swoopDistance, 0),
        _ => -Node.WorldPosition,
    };
}
