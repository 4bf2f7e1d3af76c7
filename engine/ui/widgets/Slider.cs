using System.Numerics;

namespace Engine;

/// <summary>A progress bar that a finger can set.</summary>
public class Slider : ProgressBar, IPress, IDrag
{
    public Slider(string track = "", string bar = "") : base(track, bar) { }

    /// <summary>Called whenever the value has changed.</summary>
    public Action<float>? OnChange { get; set; }

    /// <summary>How many values it can take; 0 for any.</summary>
    public int Steps { get; set; }

    /// <summary>A handle that stands where the bar ends.</summary>
    public Widget? Thumb
    {
        get;
        set
        {
            field = value;
            if (value is not null) Children.Add(value);
        }
    }

    bool IDrag.KeepsDrag => true;

    void IPress.OnPress(bool pressed)
    {
        if (pressed) Follow();
    }

    void IDrag.OnDrag(Vector2 delta) => Follow();

    protected override void ValueChanged()
    {
        PlaceThumb();
        OnChange?.Invoke(Value);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        PlaceThumb();
    }

    protected override void OnResize()
    {
        base.OnResize();
        PlaceThumb();
    }

    void Follow()
    {
        var share = Math.Clamp(ShareUnderFinger, 0, 1);
        Value = Steps > 1 ? MathF.Round(share * (Steps - 1)) / (Steps - 1) : share;
    }

    void PlaceThumb()
    {
        if (Thumb is not { } thumb) return;
        var way = (FillFrom is Side.Right or Side.Top ? 0.5f - Value : Value - 0.5f) * Length;
        thumb.Place = Area.Center + (IsUpright ? new Vector2(0, way) : new Vector2(way, 0));
    }
}
