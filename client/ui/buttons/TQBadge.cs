using Engine;

namespace Brindlecove;

/// <summary>How many things wait behind a button; without any it is not seen.</summary>
public sealed class TQBadge : Sprite
{
    public readonly Label label;

    /// <summary>Shakes the number to draw the eye.</summary>
    public readonly TweenRotation labelTween;

    int _nots;

    public TQBadge(int count = 0) : base("badgeicon")
    {
        labelTween = new TweenRotation { From = new(0, 0, -14), To = new(0, 0, 14), Duration = 0.12f, Repeat = Repeat.PingPong };
        label = new Label("0", Styles.Number with { Size = 18 }) { Place = new(0, 1), Components = { labelTween } };
        Children.Add(label);
        notifications = count;
    }

    public Sprite sprite => this;

    public int notifications
    {
        get => _nots;
        set
        {
            _nots = Math.Max(value, 0);
            Alpha = value >= 1 ? 1 : 0;
            label.Text = $"{_nots}";
        }
    }
}
