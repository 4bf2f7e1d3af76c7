using System.Reflection;

namespace Engine;

/// <summary>What the program says of itself, and how fast it runs.</summary>
public static class Application
{
    /// <summary>The product's name: the window's title and the name of its folders.</summary>
    public static string Name { get; set; } = Assembly.GetEntryAssembly()?.GetName().Name ?? "Game";

    public static string Version { get; set; } = Assembly.GetEntryAssembly()?.GetName().Version?.ToString(3) ?? "1.0.0";

    /// <summary>How many frames a second the game wants; the window keeps to it.</summary>
    public static int FrameRate { get; set; } = 60;
}
