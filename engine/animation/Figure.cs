using System.Numerics;

namespace Engine;

/// <summary>A moving picture in the interface; its node's place is the point it stands on.</summary>
public sealed class Figure : Widget, IUpdate
{
    public Figure() => Pivot = new Vector2(0.5f, 0);

    public Figure(string name) : this() => Animator.Controller = AnimatorController.Named(name);

    public Animator Animator { get; } = new();

    /// <summary>Size against the picture's own.</summary>
    public float Zoom { get; set; } = 1;

    void IUpdate.Update() => Animator.Advance(Time.Delta);

    protected internal override void Paint(Painter painter, in Box box, Color tint)
    {
        if (Animator.Controller is not { } controller) return;
        var outer = painter.Matrix;
        painter.Matrix = Matrix3x2.CreateScale(Zoom) * Matrix3x2.CreateTranslation(box.X + Pivot.X * box.Width, box.Top - Pivot.Y * box.Height) * outer;
        painter.Snaps = false;
        controller.Paint(painter, Animator, tint);
        (painter.Matrix, painter.Snaps) = (outer, true);
    }
}
