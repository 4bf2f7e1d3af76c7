using System.Numerics;

namespace Engine;

/// <summary>Approaches a target the faster the further it is away, alike at every frame rate.</summary>
public static class Spring
{
    public static float Towards(float from, float to, float strength, float seconds) =>
        to + (from - to) * MathF.Exp(-strength * seconds);

    public static Vector3 Towards(Vector3 from, Vector3 to, float strength, float seconds) =>
        to + (from - to) * MathF.Exp(-strength * seconds);
}

/// <summary>Carries its node to a place. It switches itself off when it is there.</summary>
public class SpringPosition : Component, IUpdate
{
    public SpringPosition() => Enabled = false;

    public Vector3 Target { get; set; }
    public float Strength { get; set; } = 10;

    /// <summary>Runs on whatever the game's time does.</summary>
    public bool RealTime { get; set; } = true;

    /// <summary>Lets a scroll view around the node know that its content moves.</summary>
    public bool UpdateScrollView { get; set; }

    public Action? OnFinished { get; set; }

    public static SpringPosition Begin(Node node, Vector3 target, float strength)
    {
        var spring = node.GetOrAdd<SpringPosition>();
        (spring.Target, spring.Strength, spring.OnFinished, spring.Enabled) = (target, strength, null, true);
        return spring;
    }

    void IUpdate.Update()
    {
        Node.Position = Spring.Towards(Node.Position, Target, Strength, RealTime ? Time.RealDelta : Time.Delta);
        var isThere = Vector3.DistanceSquared(Node.Position, Target) < 0.01f;
        if (isThere) Node.Position = Target;
        if (UpdateScrollView && Node.GetAbove<ScrollView>() is { } view)
        {
            view.InvalidateBounds();
            view.UpdateBars();
        }
        if (!isThere) return;
        Enabled = false;
        OnFinished?.Invoke();
    }
}

/// <summary>Scrolls a panel to a place of its node while its visible region stays where it is on the screen.</summary>
public class SpringPanel : Component, IUpdate
{
    public SpringPanel() => Enabled = false;

    /// <summary>The spring whose <see cref="OnFinished"/> is running.</summary>
    public static SpringPanel? Current { get; private set; }

    public Vector3 Target { get; set; }
    public float Strength { get; set; } = 10;
    public Action? OnFinished { get; set; }

    public static SpringPanel Begin(Node node, Vector3 target, float strength)
    {
        var spring = node.GetOrAdd<SpringPanel>();
        (spring.Target, spring.Strength, spring.OnFinished, spring.Enabled) = (target, strength, null, true);
        return spring;
    }

    /// <summary>One frame's step.</summary>
    protected virtual void Advance()
    {
        var before = Node.Position;
        var after = Spring.Towards(before, Target, Strength, Time.RealDelta);
        var isThere = Vector3.DistanceSquared(after, Target) < 0.01f;
        if (isThere) after = Target;
        Node.Position = after;
        if (Node.Get<Panel>() is { } panel) panel.ClipOffset -= new Vector2(after.X - before.X, after.Y - before.Y);
        Node.Get<ScrollView>()?.UpdateBars();
        if (isThere) Finish();
    }

    /// <summary>Switches the spring off and tells.</summary>
    protected void Finish()
    {
        Enabled = false;
        Current = this;
        OnFinished?.Invoke();
        Current = null;
    }

    void IUpdate.Update() => Advance();
}
