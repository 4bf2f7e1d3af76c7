using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>A living Zindle that stands at the foot of its box, as large as there is room.</summary>
public sealed class Creature : Widget
{
    readonly Node place = new("Zindle");
    string shown = "";
    Routine? coming;

    public Creature(float width, float height)
    {
        Size = new(width, height);
        place.Add(Figure);
        Children.Add(place);
    }

    public Figure Figure { get; } = new();

    public void Show(MonsterProto kind)
    {
        var name = TQUtil.StripExtensions(kind.ImagePrefix);
        // Who stands there already would be gone for a moment.
        if (name == shown && Figure.Animator.Controller is not null) return;
        shown = name;
        Figure.Animator.Controller = null;
        // Whoever was wanted before may take longer to come.
        coming?.Stop();
        coming = TQSpriteUtil.instance?.SetAnimatorWithCallback(name, Figure.Animator, "Controller", Fit);
    }

    protected override void OnResize() => Fit();

    void Fit()
    {
        if (Figure.Animator.Controller is not CreatureController creature) return;
        var scale = Math.Min(Width / creature.Width, Height / creature.Height);
        // It stands in the middle, unless its snout would stick out.
        var aside = Math.Max(creature.Front * scale - Width / 2, Math.Min(0, Width / 2 - (creature.Width - creature.Front) * scale));
        (place.Place, place.Scale) = (new(aside, -Height / 2), new(scale, scale, 1));
    }
}
