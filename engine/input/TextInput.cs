using System.Numerics;

namespace Engine;

/// <summary>What typing asks of the platform. The window reads it, feeds <see cref="Input.FeedText"/> and replaces the clipboard by its own.</summary>
public static class TextInput
{
    static string clipboard = "";

    /// <summary>Where text is being typed, in pixels from the lower left corner; none when nobody types.</summary>
    public static Box? Field { get; set; }

    /// <summary>What an input method is still putting together; it is shown but not yet part of the text.</summary>
    public static string Composition { get; set; } = "";

    public static Func<string> ReadClipboard { get; set; } = () => clipboard;

    public static Action<string> WriteClipboard { get; set; } = text => clipboard = text;
}
