/*
 * Advances its animator by the frame's time step in each update; painting goes to the animator's
 * current controller, if any.
 */
namespace Engine;

/// <summary>A moving picture in the world.</summary>
public sealed class WorldFigure : Visual, IUpdate
{
    public WorldFigure() => Snaps = false;

    public Animator Animator { get; } = new();

    protected override float Reach => 480;

    protected override void Paint(Painter painter, Color tint) => Animator.Controller?.Paint(painter, Animator, tint);

    void IUpdate.Update() => Animator.Advance(Time.Delta);
}
