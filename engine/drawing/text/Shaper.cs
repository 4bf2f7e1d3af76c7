using System.Collections.Concurrent;
using System.Numerics;
using HarfBuzzSharp;
using SkiaSharp;
using SkiaSharp.HarfBuzz;
using Buffer = HarfBuzzSharp.Buffer;

namespace Engine;

/// <summary>A sign of a typeface, in the order in which signs are seen.</summary>
/// <param name="Letter">The first letter of the text that it stands for.</param>
/// <param name="Shift">Out of the line: marks over and under letters.</param>
readonly record struct Glyph(ushort Id, int Letter, float Advance, Vector2 Shift);

/// <summary>Finds the signs for letters: those of one word may join, change their places, or become one.</summary>
static class Shaper
{
    /// <summary>A typed letter must stay one that a caret can stand beside.</summary>
    static readonly Feature[] features = [Feature.Parse("-liga")];
    static readonly ConcurrentDictionary<nint, (Font Font, float Units)> fonts = new();

    [ThreadStatic] static Buffer? buffer;

    /// <summary>Adds the signs for a part of a text that has one typeface and one direction.</summary>
    public static void Shape(ReadOnlySpan<char> text, int start, int length, SKTypeface face, float size, bool leftwards, List<Glyph> glyphs)
    {
        var (font, units) = fonts.GetOrAdd(face.Handle, static (_, face) => Open(face), face);
        var letters = buffer ??= new Buffer();
        letters.ClearContents();
        letters.AddUtf16(text, start, length);
        letters.GuessSegmentProperties();
        letters.Direction = leftwards ? Direction.RightToLeft : Direction.LeftToRight;
        font.Shape(letters, features);
        var signs = letters.GetGlyphInfoSpan();
        var places = letters.GetGlyphPositionSpan();
        var scale = size / units;
        for (var i = 0; i < signs.Length; i++)
            glyphs.Add(new Glyph((ushort)signs[i].Codepoint, (int)signs[i].Cluster, places[i].XAdvance * scale, new Vector2(places[i].XOffset, -places[i].YOffset) * scale));
    }

    static (Font, float) Open(SKTypeface face)
    {
        using var blob = face.OpenStream(out var index).ToHarfBuzzBlob();
        using var opened = new Face(blob, index);
        var font = new Font(opened);
        font.SetFunctionsOpenType();
        font.SetScale(opened.UnitsPerEm, opened.UnitsPerEm);
        return (font, opened.UnitsPerEm);
    }
}
