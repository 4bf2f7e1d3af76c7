using System.Numerics;
using Engine;

namespace Brindlecove;

/// <summary>The looks of the skills that last on one Zindle, as many as there are at once. Each pops up when it comes, and bursts when it goes.</summary>
public sealed class SkillAura : Visual, IUpdate
{
    sealed record Shown(string Name, SkillPicture[] Pictures)
    {
        public float Age, Left;
        public bool Leaves;
    }

    const float InTime = 0.35f, OutTime = 0.3f;

    /// <summary>The height of a Zindle for which the pictures have their own size.</summary>
    const float PlainHeight = 190;

    readonly List<Shown> shown = [];

    /// <summary>Shows what goes behind the Zindle; another one shows the rest.</summary>
    public bool IsBehind { get; init; }

    /// <summary>Width and height of the Zindle.</summary>
    public Vector2 Room { get; set; } = new(170, 190);

    /// <summary>The Zindle looks to the left, so what is before it is there, too.</summary>
    public bool IsMirrored { get; set; }

    public void Show(string name)
    {
        if (shown.Find(one => one.Name == name) is { } same) same.Leaves = false;
        else if (SkillLook.Of(name) is { } pictures) shown.Add(new(name, pictures));
        Changed();
    }

    public void Hide(string name)
    {
        foreach (var one in shown)
            if (one.Name == name) one.Leaves = true;
    }

    public void HideAll()
    {
        foreach (var one in shown) one.Leaves = true;
    }

    public void Clear()
    {
        shown.Clear();
        Changed();
    }

    void IUpdate.Update()
    {
        if (shown.Count == 0) return;
        for (var i = shown.Count - 1; i >= 0; i--)
        {
            var one = shown[i];
            one.Age += Time.Delta;
            one.Left = one.Leaves ? one.Left + Time.Delta : 0;
            if (one.Left >= OutTime) shown.RemoveAt(i);
        }
        Changed();
    }

    protected override float Reach => 400;

    protected override void Paint(Painter painter, Color tint)
    {
        var outer = painter.Matrix;
        // Pictures grow more slowly than the Zindle, so that a large one's face stays free.
        var scale = MathF.Pow(Math.Max(Room.Y, Room.X * 0.85f) / PlainHeight, 0.7f);
        foreach (var one in shown)
        {
            var leaving = one.Left / OutTime;
            var size = Ease.OutBack(Math.Min(1, one.Age / InTime)) * (1 + 0.6f * leaving);
            foreach (var picture in one.Pictures)
                for (var number = 0; number < picture.Count; number++)
                {
                    var pose = picture.At(one.Age, number);
                    if (pose.IsBehind != IsBehind || pose.Alpha <= 0) continue;
                    // What goes flies apart.
                    var at = new Vector2(IsMirrored ? -pose.At.X : pose.At.X, -pose.At.Y) * Room * (1 + 0.5f * leaving);
                    var cover = picture.Covers ? Room * new Vector2(0.86f, 1) / picture.Art.Size : new(scale);
                    painter.Matrix = Matrix3x2.CreateScale(cover * size * pose.Size) * Matrix3x2.CreateRotation(pose.Angle * MathF.PI / 180) * Matrix3x2.CreateTranslation(at) * outer;
                    painter.Draw(picture.Art, Box.Around(Vector2.Zero, picture.Art.Size), tint.WithAlpha(tint.A * pose.Alpha * (1 - leaving)));
                }
        }
        painter.Matrix = outer;
    }
}
