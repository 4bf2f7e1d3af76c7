using System.Numerics;

namespace Engine;

/// <summary>
/// Brings one of its node's children to the middle of the scroll view around it: the nearest to where a glide would end,
/// after each drag.
/// </summary>
public class CenterOnChild : Component
{
    public float SpringStrength { get; set; } = 8;

    /// <summary>How far a drag must go to turn to the next child even if the old one is still nearest; 0 for never.</summary>
    public float NextPageThreshold { get; set; }

    public Node? CenteredObject { get; private set; }

    public ScrollView? ScrollView { get; protected set; }

    /// <summary>Called with the child that is being centred.</summary>
    public Action<Node>? OnCenter { get; set; }

    /// <summary>Called when it is there.</summary>
    public Action? OnFinished { get; set; }

    protected override void OnStart() => Recenter();

    protected override void OnEnable()
    {
        if (ScrollView is not null) Recenter();
    }

    /// <summary>The place in the world where a child is centred.</summary>
    protected virtual Vector3 Middle => ScrollView!.WorldCorners.Center;

    /// <summary>Centres the child that is nearest to the middle.</summary>
    public virtual void Recenter()
    {
        if (ScrollView is null && !FindScrollView()) return;
        var view = ScrollView!;
        var center = Middle;
        var glide = view.CurrentMomentum * view.MomentumAmount * 0.1f;
        view.CurrentMomentum = Vector2.Zero;
        if (Nearest(center - new Vector3(glide, 0)) is { } nearest) CenterOn(Next(nearest, view), center);
    }

    public void CenterOn(Node? child)
    {
        if (ScrollView is null && !FindScrollView()) return;
        CenterOn(child, Middle);
    }

    /// <summary>Brings a child to a place in the world.</summary>
    protected void CenterOn(Node? child, Vector3 center)
    {
        CenteredObject = child;
        if (child is null || ScrollView is not { } view) return;
        var way = view.Node.ToLocal(center) - view.Node.ToLocal(child.WorldPosition);
        if (!view.CanMoveHorizontally) way.X = 0;
        if (!view.CanMoveVertically) way.Y = 0;
        view.StopMoving();
        SpringPanel.Begin(view.Node, view.Node.Position + new Vector3(way.X, way.Y, 0), SpringStrength).OnFinished = OnFinished;
        OnCenter?.Invoke(child);
    }

    /// <summary>Runs when a drag of the scroll view has ended.</summary>
    protected void OnDragFinished()
    {
        if (IsRunning) Recenter();
    }

    protected Node? Nearest(Vector3 place)
    {
        Node? nearest = null;
        var least = float.MaxValue;
        foreach (var child in Node.Children)
        {
            if (!child.Active) continue;
            var far = Vector3.DistanceSquared(child.WorldPosition, place);
            if (far < least) (least, nearest) = (far, child);
        }
        return nearest;
    }

    bool FindScrollView()
    {
        ScrollView = Node.GetAbove<ScrollView>();
        if (ScrollView is null)
        {
            Log.Warn($"{GetType().Name} requires {nameof(ScrollView)} on a parent object in order to work");
            Enabled = false;
            return false;
        }
        ScrollView.OnDragFinished += OnDragFinished;
        return true;
    }

    // A short but clear drag turns the page.
    Node Next(Node nearest, ScrollView view)
    {
        if (NextPageThreshold <= 0 || nearest != CenteredObject || UiInput.TotalDrag is not { } drag) return nearest;
        var way = view.Movement switch { Movement.Horizontal => drag.X, Movement.Vertical => -drag.Y, _ => drag.Length() };
        var index = Node.Children.IndexOf(nearest) + (way > NextPageThreshold ? -1 : way < -NextPageThreshold ? 1 : 0);
        return index >= 0 && index < Node.Children.Count ? Node.Children[index] : nearest;
    }
}
