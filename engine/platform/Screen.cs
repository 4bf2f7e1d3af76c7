namespace Engine;

/// <summary>
/// The picture's size. The interface counts 640 units to its height, whatever the window; one that is narrower than 4:3 has as many
/// to its width as that, and more to its height.
/// </summary>
public static class Screen
{
    const float LeastHigh = 640, LeastWide = 853;

    public static int Width { get; private set; } = 1136;
    public static int Height { get; private set; } = 640;

    /// <summary>Pixels in one unit of the interface.</summary>
    public static float Scale => Math.Min(Height / LeastHigh, Width / LeastWide);

    public static float UnitsWide => Width / Scale;
    public static float UnitsHigh => Height / Scale;

    public static Action? Resized;

    public static void Resize(int width, int height)
    {
        if ((width, height) == (Width, Height)) return;
        (Width, Height) = (Math.Max(1, width), Math.Max(1, height));
        Frame.Changed();
        Resized?.Invoke();
    }
}
