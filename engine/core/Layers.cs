namespace Engine;

/// <summary>Layer numbers (0 to 31) and masks of them. The game names its own from 8 on.</summary>
public static class Layers
{
    public const int Default = 0;
    public const int Interface = 5;

    public const int All = ~0;

    public static int Mask(params ReadOnlySpan<int> layers)
    {
        var mask = 0;
        foreach (var layer in layers) mask |= 1 << layer;
        return mask;
    }
}
