using System.Globalization;
using System.Text;

namespace Engine;

/// <summary>
/// Codes in a text: "[rrggbb]" or "[rrggbbaa]" changes the colour, "[-]" goes back to the one before; "[b]" and "[c]" with their ends
/// are known, but all our letters are bold, and a colour in a text is never tinted.
/// </summary>
static class Markup
{
    /// <summary>Takes no room and is not drawn; behind a bracket it keeps it from beginning a code, for a colour or for a picture.</summary>
    public const char Joiner = '\u2060';

    /// <summary>Makes a text that others have written safe to be put into one with codes.</summary>
    public static string Escape(string text) => text.Replace("[", "[" + Joiner).Replace("(", "(" + Joiner);

    /// <summary>The text as it is read, and where in it another colour begins; none for the text's own.</summary>
    public static string Read(string text, List<(int Start, Color? Color)> colors)
    {
        colors.Clear();
        if (!text.Contains('[') && !text.Contains(Joiner)) return text;
        var plain = new StringBuilder(text.Length);
        var open = new Stack<Color>();
        for (var i = 0; i < text.Length; i++)
        {
            if (text[i] == Joiner) continue;
            var end = text[i] == '[' ? text.IndexOf(']', i) : -1;
            if (end < 0 || !Apply(text.AsSpan(i + 1, end - i - 1), open))
            {
                plain.Append(text[i]);
                continue;
            }
            colors.Add((plain.Length, open.TryPeek(out var color) ? color : null));
            i = end;
        }
        return plain.ToString();
    }

    static bool Apply(ReadOnlySpan<char> code, Stack<Color> open)
    {
        if (code is "b" or "/b" or "c" or "/c") return true;
        if (code is "-")
        {
            open.TryPop(out _);
            return true;
        }
        if (code.Length is not (6 or 8) || !uint.TryParse(code, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var value)) return false;
        open.Push(code.Length == 6 ? Color.Hex(value) : Color.Hex(value >> 8, (value & 255) / 255f));
        return true;
    }
}
