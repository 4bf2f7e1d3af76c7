using System.Numerics;

namespace Engine;

/// <summary>
/// A track with a bar on it that covers a share of its length, from the side <see cref="Sprite.FillFrom"/> on. However small
/// the share, the bar keeps its rounded ends; without any it is gone.
/// </summary>
public class ProgressBar : Sprite
{
    float value;

    public ProgressBar(string track = "", string bar = "") : base(track) => Bar = new Sprite(bar);

    public Widget Bar
    {
        get;
        set
        {
            if (field == value) return;
            field?.Node.Destroy();
            field = value;
            Children.Add(value);
            PlaceBar();
        }
    }

    /// <summary>The room between the track's edge and the bar.</summary>
    public float Padding { get; set { field = value; PlaceBar(); } }

    /// <summary>From 0 to 1.</summary>
    public float Value
    {
        get => value;
        set
        {
            value = float.IsNaN(value) ? 0 : Math.Clamp(value, 0, 1);
            if (this.value == value) return;
            this.value = value;
            PlaceBar();
            ValueChanged();
        }
    }

    protected virtual void ValueChanged() { }

    /// <summary>Where the bar starts and ends, as shares of the track.</summary>
    protected virtual (float From, float To) Span => (0, value);

    protected bool IsUpright => FillFrom is Side.Bottom or Side.Top;

    /// <summary>The length of the way the bar can cover.</summary>
    protected float Length => Math.Max(1, (IsUpright ? Height : Width) - 2 * Padding);

    /// <summary>Where on the track a finger is, as a share from the side where it starts.</summary>
    protected float ShareUnderFinger
    {
        get
        {
            var at = FromScreen(UiInput.CurrentPoint) - Area.Center;
            var share = (IsUpright ? at.Y : at.X) / Length + 0.5f;
            return FillFrom is Side.Right or Side.Top ? 1 - share : share;
        }
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        PlaceBar();
    }

    protected override void OnResize() => PlaceBar();

    protected void PlaceBar()
    {
        // Before the tree is live the track's size may still be unknown.
        if (!Node.IsLive || Bar is not { } bar) return;
        var (from, to) = Span;
        bar.Active = to > from;
        if (!bar.Active) return;
        var slice = (bar as Sprite)?.Art?.Slice ?? Vector4.Zero;
        var ends = IsUpright ? slice.Y + slice.W : slice.X + slice.Z;
        var length = Math.Min(Length, Math.Max((to - from) * Length, ends));
        var start = Math.Min(from * Length, Length - length);
        if (FillFrom is Side.Right or Side.Top) start = Length - length - start;
        var room = Area.Grow(-Padding);
        bar.Pivot = Pivots.BottomLeft;
        bar.Size = IsUpright ? new Vector2(room.Width, length) : new Vector2(length, room.Height);
        bar.Place = new Vector2(room.X, room.Y) + (IsUpright ? new Vector2(0, start) : new Vector2(start, 0));
    }
}
