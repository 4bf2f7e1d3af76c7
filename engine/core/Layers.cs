namespace Engine;

/// <summary>Layer numbers (0 to 31) and masks of them. The game names its own from 8 on.</summary>
public static class Layers
{
    public const int Default = 0;

    public const int All = ~0;
}
