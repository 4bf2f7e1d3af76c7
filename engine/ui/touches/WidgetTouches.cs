using System.Numerics;

namespace Engine;

public partial class Widget
{
    /// <summary>Takes touches even when nothing on its node listens, so that they do not reach what lies behind.</summary>
    public bool Solid { get; set; }

    /// <summary>Whether the listeners on its node can be touched here at all.</summary>
    public bool Touchable { get; set; } = true;

    /// <summary>How far around its rectangle a touch still counts.</summary>
    public float TouchMargin { get; set; }

    /// <summary>What sticks out of it and is a part of it, such as the badge on the corner of a button: a touch there counts as well.</summary>
    public Widget? Annex { get; set; }

    /// <summary>Stays as it is under the pointer, though it can be clicked: see <see cref="Answers"/>.</summary>
    public bool Still { get; set; }

    /// <summary>From the screen, in interface units around its middle, to this widget's own coordinates.</summary>
    public Vector2 FromScreen(Vector2 point) => Sight.Local(Node, point);

    /// <summary>From this widget's own coordinates to the screen, in interface units around its middle.</summary>
    public Vector2 ToScreen(Vector2 place) => Vector2.Transform(place, Sight.Of(Node));

    Sight Sight
    {
        get
        {
            var panel = this as Panel ?? Panel;
            while (panel?.Panel is { } outer) panel = outer;
            return new Sight(panel);
        }
    }

    internal bool IsTouchedAt(Vector2 point) => IsTouchedAt(point, Sight);

    internal bool IsTouchedAt(Vector2 point, in Sight sight)
    {
        if (!Touchable || !(Covers(point, sight) || Annex is { Node.IsLive: true } annex && annex.SeenAlpha >= Ui.Unseen && annex.Covers(point, sight))) return false;
        return (Solid || HasListener()) && SeenAlpha >= Ui.Unseen;
    }

    bool Covers(Vector2 point, in Sight sight) => TouchArea.Grow(TouchMargin).Contains(AtRest(sight.Local(Node, point)));

    private protected virtual Box TouchArea => Area;

    // What gives way under a finger at its edge must not escape it.
    Vector2 AtRest(Vector2 place) => Node.Swell is { Size: not 1 } swell ? swell.Around + (place - swell.Around) * swell.Size : place;

    bool HasListener()
    {
        foreach (var component in Node.Components)
            if (component is ITouched && component.IsRunning) return true;
        return false;
    }
}
