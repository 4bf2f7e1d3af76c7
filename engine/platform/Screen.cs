namespace Engine;

/// <summary>The picture's size. The interface counts 640 units to its height, whatever the window.</summary>
public static class Screen
{
    public const float UnitsHigh = 640;

    public static int Width { get; private set; } = 1136;
    public static int Height { get; private set; } = 640;

    /// <summary>Pixels in one unit of the interface.</summary>
    public static float Scale => Height / UnitsHigh;

    public static float UnitsWide => Width / Scale;

    public static Action? Resized;

    public static void Resize(int width, int height)
    {
        if ((width, height) == (Width, Height)) return;
        (Width, Height) = (Math.Max(1, width), Math.Max(1, height));
        Frame.Changed();
        Resized?.Invoke();
    }
}
