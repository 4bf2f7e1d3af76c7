using System.Numerics;
using Engine;
using Direction = Brindlecove.TQValues.Direction;

namespace Brindlecove;

/// <summary>The one arrow that shows the player where to go on. It stands beside its target, nods at it, and goes wherever that goes.</summary>
public sealed class TQTutorialArrow : Component
{
    const float tweenDistance = 15, Nearer = 46, Seconds = 0.45f;

    static TQTutorialArrow? arrow;

    readonly TweenPosition nod = new() { Duration = Seconds, Curve = Ease.InOutSine, Repeat = Repeat.PingPong };
    readonly TweenScale squash = new() { From = Vector3.One, To = new(1, 0.9f, 1), Duration = Seconds, Curve = Ease.InOutSine, Repeat = Repeat.PingPong };
    readonly Panel panel;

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

    /// <summary>Points at a widget, or at the picture of a building.</summary>
    /// <param name="baseDistance">From the target's middle, or a building's foot.</param>
    /// <param name="direction">The side on which it stands.</param>
    public void Init(Node parent, float baseDistance, Direction direction, float scale, bool isBuilding)
    {
        panel.Camera = isBuilding ? TQGridManager.instance?.cityCamera : null;
        // In the town it has the size of the signs there.
        if (isBuilding) scale = TQTownCamera.instance?.SignScale ?? 1;
        var distance = (isBuilding ? baseDistance / scale : baseDistance) - Nearer;
        (nod.From, nod.To) = (new(0, distance + tweenDistance, 0), new(0, distance - tweenDistance, 0));
        Node.Active = true;
        Node.Parent = currentParent = parent;
        (Node.Position, Node.Scale) = (default, new(scale));
        Node.Angles = new(0, 0, direction switch { Direction.SOUTH => 180, Direction.WEST => 90, Direction.EAST => -90, _ => 0 });
        foreach (var tween in (ReadOnlySpan<Tween>)[nod, squash])
        {
            tween.ResetToBeginning();
            tween.PlayForward();
        }
    }

    public void Deactivate() => Node.Active = false;
}
