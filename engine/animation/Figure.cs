namespace Engine;

/// <summary>A moving picture, in the world or in a panel. Its node's place is the point it stands on.</summary>
public sealed class Figure : Visual, IUpdate
{
    public Figure() => (Animator, Snaps) = (new(Changed), false);

    public Figure(string name) : this() => Animator.Controller = AnimatorController.Named(name);

    public Animator Animator { get; }

    protected override float Reach => 480;

    protected override void Paint(Painter painter, Color tint) => Animator.Controller?.Paint(painter, Animator, tint);

    void IUpdate.Update() => Animator.Advance(Time.Delta);
}
