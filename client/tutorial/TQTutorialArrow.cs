using System.Numerics;
using Engine;
using Direction = Brindlecove.TQValues.Direction;

namespace Brindlecove;

/// <summary>
/// The one arrow that shows the player where to go on. It stands beside its target, nods at it, and goes wherever that goes. The next tap takes it away.
/// </summary>
public sealed class TQTutorialArrow : Component
{
    /// <summary>How far it stands on a card, which has neighbours that are not meant.</summary>
    public const float OnCard = 56;

    const float tweenDistance = 15, Nearer = 46, Seconds = 0.45f, BesideIt = 56, OverRoof = 56, SignHeight = 102;

    static TQTutorialArrow? arrow;

    readonly TweenPosition nod = new() { Duration = Seconds, Curve = Ease.InOutSine, Repeat = Repeat.PingPong };
    readonly TweenScale squash = new() { From = Vector3.One, To = new(1, 0.9f, 1), Duration = Seconds, Curve = Ease.InOutSine, Repeat = Repeat.PingPong };
    readonly Panel panel;
    double since;

    TQTutorialArrow() => panel = new Panel
    {
        Name = "TutorialArrow", Depth = 1, Touchable = false, Components = { this },
        Children = { new Sprite("arrow-pointer") { Width = 56, Pivot = Pivots.Bottom, Components = { nod, squash } } },
    };

    /// <summary>Made when it is first needed, and again when a target has taken it along for good.</summary>
    public static TQTutorialArrow instance => arrow is { Node.IsDestroyed: false } ? arrow : arrow = new TQTutorialArrow().panel.Node.Get<TQTutorialArrow>()!;

    /// <summary>It can be seen.</summary>
    public static bool IsOn => arrow is { Node.IsLive: true };

    public Node? currentParent { get; private set; }

    /// <summary>It stands above something of this group.</summary>
    public static bool IsAbove(Node group) => IsOn && arrow!.Node.Angles == default && arrow.currentParent!.IsBelow(group);

    /// <summary>Stands at the edge of a widget.</summary>
    /// <param name="onIt">How far it reaches over that edge.</param>
    public void PointAt(Node widget, Direction side, float onIt = 0)
    {
        var area = widget.Get<Widget>()!.Area;
        var edge = side switch { Direction.NORTH => area.Top, Direction.SOUTH => -area.Y, Direction.WEST => -area.X, _ => area.Right };
        Show(widget, edge + BesideIt - onIt, side, 1, null);
    }

    /// <summary>Stands over a building's roof, and over the sign that may be there.</summary>
    public void PointAt(TQBuilding building)
    {
        if (building.bubbleIcon.Node.IsLive || building.hoverIcon.Node.IsLive) PointAtRoof(building.sprite.Node, building.SignFoot, SignHeight);
        else PointAtRoof(building.sprite.Node, building.Height);
    }

    public void PointAtRoof(Node picture, float height, float over = 0)
    {
        // In the town it has the size of the signs there.
        var scale = TQTownCamera.instance?.SignScale ?? 1;
        Show(picture, (height + OverRoof) / scale + over, Direction.NORTH, scale, TQGridManager.instance?.cityCamera);
    }

    void Show(Node target, float distance, Direction side, float scale, Camera? camera)
    {
        panel.Camera = camera;
        distance -= Nearer;
        (nod.From, nod.To) = (new(0, distance + tweenDistance, 0), new(0, distance - tweenDistance, 0));
        since = Time.Now;
        Node.Parent = currentParent = target;
        Node.Active = true;
        (Node.Position, Node.Scale) = (default, new(scale));
        Node.Angles = new(0, 0, side switch { Direction.SOUTH => 180, Direction.WEST => 90, Direction.EAST => -90, _ => 0 });
        foreach (var tween in (ReadOnlySpan<Tween>)[nod, squash])
        {
            tween.ResetToBeginning();
            tween.PlayForward();
        }
    }

    public void Deactivate() => Node.Active = false;

    protected override void Listen() => Hear(ref TQActionManager.Controls.OnAnyTap[0], OnAnyTap);

    // What it hangs on may serve for something else when it comes back.
    protected override void OnDisable() => Deactivate();

    // Guides see to it themselves. The tap that has led here is not over yet.
    void OnAnyTap(TCKTouchData touch)
    {
        if (!TQTutorialManager.IsOn && Time.Now > since + 0.2f) Deactivate();
    }
}
