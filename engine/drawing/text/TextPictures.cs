namespace Engine;

/// <summary>Small pictures that stand in a text like letters, each written as a code of the game's choice, such as "(g)".</summary>
public static class TextPictures
{
    /// <summary>Characters that no typeface gives a meaning stand for them.</summary>
    const char First = '\ue000', Last = '\ue0ff';

    static readonly List<(string Code, string Art)> known = [];

    public static void Add(string code, string art)
    {
        if (!known.Contains((code, art))) known.Add((code, art));
    }

    /// <summary>A text without such characters, which somebody may have written themselves. The others keep their places.</summary>
    internal static string Clean(string text) =>
        LettersOf(text) == text.Length ? text : string.Create(text.Length, text, static (clean, text) =>
        {
            for (var i = 0; i < clean.Length; i++) clean[i] = text[i] is >= First and <= Last ? Markup.Joiner : text[i];
        });

    internal static string Read(string text)
    {
        if (!text.Contains('(')) return text;
        for (var i = 0; i < known.Count; i++) text = text.Replace(known[i].Code, ((char)(First + i)).ToString());
        return text;
    }

    /// <summary>How many letters come before the next picture.</summary>
    internal static int LettersOf(ReadOnlySpan<char> text) => text.IndexOfAnyInRange(First, Last) is >= 0 and var next ? next : text.Length;

    internal static Art Find(char letter) => Art.Find(known[letter - First].Art);
}
