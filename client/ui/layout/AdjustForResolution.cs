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

    protected override void OnEnable()
    {
        Screen.Resized += Fit;
        Fit();
    }

    protected override void OnDisable() => Screen.Resized -= Fit;

    void Fit()
    {
        if (IsAdjusted || (gameObj ?? Node) is not { } target) return;
        target.Get<Widget>()?.Width = MathF.Round(Screen.UnitsWide * WidthPercentage);
        target.GetBelow<TQFillBar>()?.AdjustWidth();
    }
}
