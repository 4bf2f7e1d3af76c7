using Engine;

namespace Brindlecove;

/// <summary>Makes a widget as wide as a share of the screen, until it is told that it is done.</summary>
public sealed class AdjustForResolution : Component
{
    public float WidthPercentage = 1;

    /// <summary>The widget's node; its own without one.</summary>
    public Node? gameObj;

    public bool IsAdjusted { get; private set; }

    public void Adjusted() => IsAdjusted = true;

    protected override void Listen() => Hear(ref Screen.Resized, Fit);

    protected override void OnEnable() => Fit();

    void Fit()
    {
        if (IsAdjusted || (gameObj ?? Node) is not { } target) return;
        target.Get<Widget>()?.Width = MathF.Round(Screen.UnitsWide * WidthPercentage);
        target.GetBelow<TQFillBar>()?.AdjustWidth();
    }
}
