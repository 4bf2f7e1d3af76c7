using System.Buffers;
using System.Collections.Concurrent;
using System.Globalization;
using System.Text;
using SkiaSharp;

namespace Engine;

/// <summary>The game's own typefaces, and the system's for letters that ours do not have.</summary>
static class Typefaces
{
    static readonly ConcurrentDictionary<string, SKTypeface> own = new();
    static readonly ConcurrentDictionary<int, SKTypeface?> others = new();
    static readonly ConcurrentDictionary<(nint Face, float Size), SKFont> fonts = new();
    static readonly ConcurrentDictionary<(nint Face, float Size, ushort Sign), SKTextBlob> letters = new();

    /// <summary>The typeface of a name such as "Baloo 2", in its heaviest weight.</summary>
    public static SKTypeface Find(string name) => own.GetOrAdd(name, static name =>
    {
        var file = Path.Combine(Resources.Folder, "fonts", name.Replace(" ", "") + "-ExtraBold.ttf");
        if (SKTypeface.FromFile(file) is { } face) return face;
        Log.Error($"There is no typeface called {name}");
        return SKTypeface.Default;
    });

    /// <summary>The typeface for the start of a text, the wanted one if it can, and how many characters it is good for.</summary>
    public static SKTypeface Run(ReadOnlySpan<char> text, SKTypeface wanted, out int length)
    {
        var chosen = For(text, wanted, null, out length);
        while (length < text.Length && For(text[length..], wanted, chosen, out var next) == chosen) length += next;
        return chosen;
    }

    /// <param name="last">The typeface of the letter before: what belongs together, such as the letters of an Arabic word, must not be parted.</param>
    static SKTypeface For(ReadOnlySpan<char> text, SKTypeface wanted, SKTypeface? last, out int length)
    {
        if (Rune.DecodeFromUtf16(text, out var letter, out length) != OperationStatus.Done) return wanted;
        if (letter.Value < 0x80) return wanted;
        if (last is not null && Rune.GetUnicodeCategory(letter) is UnicodeCategory.NonSpacingMark or UnicodeCategory.EnclosingMark or UnicodeCategory.Format) return last;
        if (Has(wanted, letter.Value)) return wanted;
        return last is not null && last != wanted && Has(last, letter.Value) ? last : others.GetOrAdd(letter.Value, FindOther) ?? wanted;
    }

    /// <summary>Letters keep their proportions at every size, so a text has the same shape on every screen.</summary>
    public static SKFont Font(SKTypeface face, float size) => fonts.GetOrAdd((face.Handle, size), static (key, face) => new SKFont(face, key.Size)
    {
        Subpixel = true, LinearMetrics = true, Hinting = SKFontHinting.None, Edging = SKFontEdging.Antialias,
    }, face);

    /// <summary>One sign of a typeface, ready to be drawn.</summary>
    public static SKTextBlob Letter(SKTypeface face, float size, ushort sign) => letters.GetOrAdd((face.Handle, size, sign), static (key, face) =>
    {
        using var builder = new SKTextBlobBuilder();
        builder.AddRun([key.Sign], Font(face, key.Size));
        return builder.Build()!;
    }, face);

    static bool Has(SKTypeface face, int letter) => Font(face, 16).ContainsGlyph(letter);

    static SKTypeface? FindOther(int letter)
    {
        var system = SKFontManager.Default;
        if (system.MatchCharacter(null, SKFontStyle.Bold, null, letter) is { } match) return match;
        // Not every system can be asked for a letter; then its typefaces are tried one by one.
        for (var i = 0; i < system.FontFamilyCount; i++)
            if (system.MatchFamily(system.GetFamilyName(i), SKFontStyle.Bold) is { } face && Has(face, letter)) return face;
        return null;
    }
}
