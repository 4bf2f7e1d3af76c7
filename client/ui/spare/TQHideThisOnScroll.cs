/*
 * Compares the list's position with the one it had at creation, and fades the widgets out or back
 * in.
 */
using Engine;

namespace Brindlecove;

/// <summary>Fades widgets out when a list is scrolled away from its start.</summary>
public sealed class TQHideThisOnScroll : Component
{
    public required ScrollView scrollView { get; init; }
    public List<Widget> HideThese = [];
    public float offset;

    float startPosY;

    protected override void OnCreate()
    {
        startPosY = scrollView.Node.Position.Y;
        // Checked on release and again at rest, because a flicked list may go on moving after the
        // finger lifts.
        scrollView.OnDragFinished += Check;
        scrollView.OnStoppedMoving += Check;
    }

    void Check()
    {
        var isAway = scrollView.Node.Position.Y > startPosY + offset;
        foreach (var widget in HideThese) widget.Node.FadeTo(isAway ? 0 : 1, 0.2f);
    }
}
