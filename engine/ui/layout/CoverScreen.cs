namespace Engine;

/// <summary>Makes the widget on its node large enough to cover every screen without changing its proportions; what sticks out is cut off around its pivot.</summary>
public sealed class CoverScreen : Component
{
    protected override void Listen() => Hear(ref Screen.Resized, Fit);

    protected override void OnEnable() => Fit();

    void Fit()
    {
        if (Node.Get<Widget>() is not { Size: { X: > 0, Y: > 0 } size }) return;
        var share = Math.Max(Screen.UnitsWide / size.X, Screen.UnitsHigh / size.Y);
        Node.Scale = new(share, share, 1);
    }
}
