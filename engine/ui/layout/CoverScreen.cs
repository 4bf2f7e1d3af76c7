namespace Engine;

/// <summary>Makes the widget on its node large enough to cover every screen without changing its proportions; what sticks out is cut off around its pivot.</summary>
public sealed class CoverScreen : Component
{
    /// <summary>So wide a part in its middle is seen whole in high windows, as far as there is something <see cref="Above"/> it.</summary>
    public float Middle { get; init; }

    /// <summary>How much height there is over the widget itself.</summary>
    public float Above { get; init; }

    protected override void Listen() => Hear(ref Screen.Resized, Fit);

    protected override void OnEnable() => Fit();

    void Fit()
    {
        if (Node.Get<Widget>() is not { Size: { X: > 0, Y: > 0 } size }) return;
        var high = Screen.UnitsHigh / size.Y;
        if (Middle > 0) high = Math.Max(Math.Min(high, Screen.UnitsWide / Middle), Screen.UnitsHigh / (size.Y + Above));
        var share = Math.Max(Screen.UnitsWide / size.X, high);
        Node.Scale = new(share, share, 1);
    }
}
