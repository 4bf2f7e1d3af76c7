using System.Text;

namespace Engine;

/// <summary>
/// Which way each letter of a text runs. Texts of one direction are the rule; where Arabic or Hebrew stands in another text, or the other way
/// round, each keeps its own, and numbers always run to the right.
/// </summary>
static class Directions
{
    /// <summary>All letters before it run to the right.</summary>
    const char FirstLeftwards = '\u0590';

    enum Kind : byte { Neutral, Rightwards, Leftwards, Digit }

    /// <summary>
    /// How deep each letter lies in text of the other direction: even ones run to the right, odd ones to the left. Nothing when all run to the right.
    /// </summary>
    public static byte[]? Of(string text)
    {
        if (!text.AsSpan().ContainsAnyExceptInRange('\0', (char)(FirstLeftwards - 1))) return null;
        var kinds = new Kind[text.Length];
        var any = false;
        for (var i = 0; i < text.Length;)
        {
            Rune.DecodeFromUtf16(text.AsSpan(i), out var letter, out var length);
            var kind = KindOf(letter);
            any |= kind == Kind.Leftwards;
            kinds.AsSpan(i, length).Fill(kind);
            i += length;
        }
        if (!any) return null;
        var levels = new byte[text.Length];
        for (var start = 0; start < text.Length;)
        {
            var end = text.IndexOf('\n', start);
            if (end < 0) end = text.Length;
            Settle(text.AsSpan(start, end - start), kinds.AsSpan(start, end - start), levels.AsSpan(start, end - start));
            start = end + 1;
        }
        return levels;
    }

    /// <summary>Puts pieces of a line into the order in which they are seen.</summary>
    public static void Arrange<T>(List<T> pieces, Func<T, byte> levelOf)
    {
        byte deepest = 0;
        foreach (var piece in pieces) deepest = Math.Max(deepest, levelOf(piece));
        for (var level = deepest; level > 0; level--)
            for (var i = 0; i < pieces.Count; i++)
            {
                var start = i;
                while (i < pieces.Count && levelOf(pieces[i]) >= level) i++;
                if (i > start) pieces.Reverse(start, i - start);
            }
    }

    // The first letter that has a direction gives it to the whole line.
    static void Settle(ReadOnlySpan<char> text, Span<Kind> kinds, Span<byte> levels)
    {
        var first = kinds.IndexOfAny(Kind.Rightwards, Kind.Leftwards);
        var main = first < 0 ? Kind.Rightwards : kinds[first];
        var outer = (byte)(main == Kind.Leftwards ? 1 : 0);
        var before = main;
        for (var i = 0; i < kinds.Length; i++)
        {
            if (kinds[i] == Kind.Neutral)
            {
                var end = i;
                while (end < kinds.Length && kinds[end] == Kind.Neutral) end++;
                if (IsInNumber(text, kinds, i, end)) kinds[i] = Kind.Digit;
                else
                {
                    // What has no direction goes with its neighbours when they agree. A number goes with the word before it.
                    var after = end == kinds.Length ? main : kinds[end] == Kind.Digit ? before : kinds[end];
                    for (; i < end; i++) levels[i] = LevelOf(before == after ? before : main, outer);
                    i--;
                    continue;
                }
            }
            if (kinds[i] == Kind.Digit) levels[i] = (byte)(before == Kind.Leftwards ? 2 : outer == 0 ? 0 : 2);
            else levels[i] = LevelOf(before = kinds[i], outer);
        }
        // A bracket at the end belongs to what it closes.
        for (var i = 0; i < text.Length; i++)
            if (")]}".IndexOf(text[i]) is >= 0 and var form && text[..i].LastIndexOf("([{"[form]) is >= 0 and var opening) levels[i] = levels[opening];
    }

    static byte LevelOf(Kind kind, byte outer) => (byte)(kind == Kind.Leftwards ? 1 : outer == 0 ? 0 : 2);

    static bool IsInNumber(ReadOnlySpan<char> text, Span<Kind> kinds, int at, int end) =>
        end == at + 1 && at > 0 && end < kinds.Length && kinds[at - 1] == Kind.Digit && kinds[end] == Kind.Digit && text[at] is '.' or ',' or ':' or '/';

    static Kind KindOf(Rune letter) => letter.Value switch
    {
        < 0x80 => Rune.IsDigit(letter) ? Kind.Digit : Rune.IsLetter(letter) ? Kind.Rightwards : Kind.Neutral,
        >= 0x660 and <= 0x669 or >= 0x6f0 and <= 0x6f9 => Kind.Digit,
        >= FirstLeftwards and <= 0x8ff or >= 0xfb1d and <= 0xfdff or >= 0xfe70 and <= 0xfefc or >= 0x10800 and <= 0x10fff or >= 0x1e800 and <= 0x1efff or 0x200f => Kind.Leftwards,
        _ => Rune.IsLetter(letter) ? Kind.Rightwards : Kind.Neutral,
    };
}
