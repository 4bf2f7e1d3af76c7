namespace Engine;

/// <summary>Makes its node smaller on screens where content of this size, with a margin, would not fit; never larger.</summary>
public sealed class ShrinkToScreen(float width, float height = 0) : Component
{
    public float Margin { get; set; } = 16;

    /// <summary>The content has another size now.</summary>
    public void Resize(float newWidth, float newHeight)
    {
        (width, height) = (newWidth, newHeight);
        if (IsRunning) Fit();
    }

    protected override void Listen() => Hear(ref Screen.Resized, Fit);

    protected override void OnEnable() => Fit();

    void Fit()
    {
        var share = Math.Min(1, Math.Min(
            (Screen.UnitsWide - 2 * Margin) / Math.Max(1, width),
            (Screen.UnitsHigh - 2 * Margin) / Math.Max(1, height)));
        Node.Scale = new(share, share, 1);
    }
}
