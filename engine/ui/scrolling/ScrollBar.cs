using System.Numerics;

namespace Engine;

/// <summary>
/// Shows which part of a scroll view's content is seen, and moves it. It belongs to the view that names it as its
/// <see cref="ScrollView.VerticalBar"/> or <see cref="ScrollView.HorizontalBar"/>.
/// </summary>
public class ScrollBar : ProgressBar, IPress, IDrag
{
    /// <summary>However long the content is, the thumb stays large enough for a finger.</summary>
    const float LeastThumb = 48;

    ScrollView? view;
    float seen = 1;
    bool isShowing;

    public ScrollBar(string track = "", string bar = "") : base(track, bar) { }

    /// <summary>Stays visible when there is nothing to scroll.</summary>
    public bool StaysVisible { get; set; }

    bool IDrag.KeepsDrag => true;

    protected override (float From, float To) Span => (Value * (1 - Thumb), Value * (1 - Thumb) + Thumb);

    float Thumb => Math.Min(1, Math.Max(seen, LeastThumb / Length));

    /// <summary>Makes it the bar of a view.</summary>
    internal void Steer(ScrollView target, Side start) => (view, FillFrom) = (target, start);

    /// <summary>Shows that this much of the content lies before what is seen of it.</summary>
    internal void Show(float before, float visible, float all)
    {
        isShowing = true;
        seen = all > visible ? visible / all : 1;
        Value = seen < 1 ? before / (all - visible) : 0;
        isShowing = false;
        PlaceBar();
        if (!StaysVisible) Alpha = seen < 1 ? 1 : 0;
    }

    void IPress.OnPress(bool pressed)
    {
        var (from, to) = Span;
        var share = ShareUnderFinger;
        if (!pressed || share >= from && share <= to || seen >= 1) return;
        Value = (share - Thumb / 2) / (1 - Thumb);
    }

    void IDrag.OnDrag(Vector2 delta)
    {
        if (seen < 1 && Thumb < 1) Value += (IsUpright ? -delta.Y : delta.X) / Length / (1 - Thumb);
    }

    protected override void ValueChanged()
    {
        if (!isShowing) view?.SetDragAmount(IsUpright ? new Vector2(0, Value) : new Vector2(Value, 0));
    }
}
