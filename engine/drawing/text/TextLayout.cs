using System.Globalization;
using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>A text broken into lines and made ready to draw. Its owner keeps it, and writes it anew when text, style or room change.</summary>
public sealed class TextLayout : IPrintable
{
    /// <summary>No word is longer than this; what is, such as an address, may be cut anywhere.</summary>
    const int LongestWord = 24;

    /// <summary>Frames in a row after which it counts as resting.</summary>
    const int Rest = 3;

    /// <summary>How large a picture among letters is, compared with their size.</summary>
    const float PictureSize = 1.3f;

    readonly record struct Line(int Start, int End, float Width);

    /// <summary>Letters that were shaped together, or one picture, without a typeface. Their signs are those from First to Last.</summary>
    readonly record struct Part(SKTypeface? Face, int Start, int Length, int First, int Last);

    /// <summary>A letter where it is drawn; the colour, if it has one of its own.</summary>
    readonly record struct Letter(SKTextBlob Shape, float X, float Y, Color? Color);

    readonly List<(int Start, Color? Color)> colors = [];
    readonly List<Line> lines = [];
    readonly List<(Art Art, Vector2 At, float Scale)> pictures = [];
    readonly List<Part> parts = [];
    readonly List<Glyph> glyphs = [];
    readonly List<Letter> letters = [];
    TextStyle style;
    TextAlign align;
    string text = "";
    SKTypeface face = SKTypeface.Default;
    byte[]? levels;

    /// <summary>How far the text has come before each of its letters.</summary>
    float[] before = [];
    SKShader? fading;
    Color fadingInk;
    Vector2 restScale;
    Color restInk;
    int restFrames;
    bool hasRested;

    TextLayout() { }

    public Vector2 Size { get; private set; }

    /// <summary>Lays a text out; a width above 0 breaks it into lines no wider than that.</summary>
    public static TextLayout Make(string text, in TextStyle style, float width, TextAlign align, bool hasMarkup = true) =>
        new TextLayout().Write(text, style, width, align, hasMarkup);

    /// <summary>Lays another text out in place of this one. What has rested may still be printed, so it stays as it is, and a new layout is made.</summary>
    public TextLayout Write(string text, in TextStyle style, float width, TextAlign align, bool hasMarkup = true)
    {
        if (hasRested) return Make(text, style, width, align, hasMarkup);
        if (style != this.style) fading = null;
        (this.style, this.align, face) = (style, align, Typefaces.Find(style.Font));
        colors.Clear();
        text = TextPictures.Clean(text);
        this.text = hasMarkup ? Markup.Read(TextPictures.Read(text), colors) : text;
        Shape();
        Break(width);
        var widest = 0f;
        foreach (var line in lines) widest = Math.Max(widest, line.Width);
        Size = new Vector2(widest, style.LineHeight * lines.Count);
        Place();
        restFrames = 0;
        return this;
    }

    /// <summary>How far a text goes to the right, without codes; it makes nothing that has to be kept.</summary>
    public static float WidthOf(ReadOnlySpan<char> text, in TextStyle style)
    {
        var (parts, glyphs) = scratch ??= ([], []);
        parts.Clear();
        glyphs.Clear();
        Shape(text, null, Typefaces.Find(style.Font), style.Size, parts, glyphs);
        var width = 0f;
        foreach (var glyph in glyphs) width += glyph.Advance;
        return width;
    }

    [ThreadStatic] static (List<Part>, List<Glyph>)? scratch;

    /// <summary>Makes what others have written safe to be put into a text with codes.</summary>
    public static string Escape(string text) => Markup.Escape(text);

    /// <summary>How far outline and shadow reach over the letters' own room.</summary>
    internal Vector2 Rim => new Vector2(style.Outline + style.Size * 0.25f) + Vector2.Abs(style.Shadow);

    Vector2 IPrintable.Extent => Size + 2 * Rim;

    void IPrintable.Draw(SKCanvas canvas, int width, int height)
    {
        canvas.Scale(restScale.X, restScale.Y);
        canvas.Translate(Rim.X, Rim.Y);
        using var paint = new SKPaint { IsAntialias = true, StrokeJoin = SKStrokeJoin.Round };
        Draw(canvas, paint, restInk);
    }

    /// <summary>Whether it has looked the same for some frames, so that it may be drawn as one picture. One that fades has to be.</summary>
    internal bool Rests(Vector2 scale, Color ink, bool fades)
    {
        if (scale == restScale && ink == restInk) restFrames++;
        else
        {
            (restScale, restInk, restFrames) = (scale, ink, 0);
            Atlas.Forget(this);
        }
        var rests = Background.HoldsFrames ? fades : restFrames >= (fades ? 1 : Rest);
        hasRested |= rests;
        return rests;
    }

    /// <summary>Draws the letters; the first line starts at the origin.</summary>
    internal void Draw(SKCanvas canvas, SKPaint paint, Color ink)
    {
        if (style.Outline > 0) paint.StrokeWidth = style.Outline * 2;
        if (style.Shadow != Vector2.Zero)
        {
            paint.Style = style.Outline > 0 ? SKPaintStyle.StrokeAndFill : SKPaintStyle.Fill;
            Draw(canvas, paint, style.Shadow, style.ShadowColor.WithAlpha(style.ShadowColor.A * ink.A));
        }
        if (style.Outline > 0)
        {
            paint.Style = SKPaintStyle.Stroke;
            Draw(canvas, paint, Vector2.Zero, style.OutlineColor.WithAlpha(style.OutlineColor.A * ink.A));
        }
        paint.Style = SKPaintStyle.Fill;
        foreach (var letter in letters)
        {
            paint.Color = Painter.Skia(letter.Color is { } own ? own.WithAlpha(own.A * ink.A) : ink);
            paint.Shader = letter.Color is null && style.Foot is { } foot ? Fading(ink, foot) : null;
            canvas.DrawText(letter.Shape, letter.X, letter.Y, paint);
        }
        paint.Shader = null;
        foreach (var (art, at, scale) in pictures)
        {
            canvas.Save();
            canvas.Translate(at.X, at.Y);
            canvas.Scale(scale);
            canvas.DrawPicture(art.Picture);
            canvas.Restore();
        }
    }

    // From the middle of the capitals on to their feet, in each line anew.
    SKShader Fading(Color ink, Color foot)
    {
        ink = ink.WithAlpha(1);
        if (fading is not null && fadingInk == ink) return fading;
        Typefaces.Font(face, style.Size).GetFontMetrics(out var metrics);
        var share = metrics.CapHeight / style.LineHeight;
        var top = (1 - share) / 2;
        fadingInk = ink;
        return fading = SKShader.CreateLinearGradient(default, new SKPoint(0, style.LineHeight),
            [Painter.Skia(ink), Painter.Skia(foot), Painter.Skia(foot)], [top + share * 0.35f, top + share * 0.9f, 1], SKShaderTileMode.Repeat);
    }

    void Draw(SKCanvas canvas, SKPaint paint, Vector2 at, Color color)
    {
        paint.Color = Painter.Skia(color);
        foreach (var letter in letters) canvas.DrawText(letter.Shape, at.X + letter.X, at.Y + letter.Y, paint);
    }

    void Break(float width)
    {
        lines.Clear();
        for (var start = 0; ;)
        {
            var end = text.IndexOf('\n', start);
            BreakLine(start, end < 0 ? text.Length : end, width);
            if (end < 0) return;
            start = end + 1;
        }
    }

    void BreakLine(int start, int end, float width)
    {
        if (width > 0)
        {
            for (var fits = start; fits < end;)
            {
                var next = NextBreak(fits, end);
                if (fits > start && Measure(start, next) > width)
                {
                    Add(start, fits);
                    start = fits;
                }
                fits = next;
            }
        }
        Add(start, end);
    }

    void Add(int start, int end)
    {
        // Blanks at the end of a line are not seen, and must not move it.
        while (end > start && text[end - 1] == ' ' && end < text.Length) end--;
        lines.Add(new Line(start, end, Measure(start, end)));
    }

    /// <summary>The next place where a line may end: behind a word, or anywhere in one that is too long to be one.</summary>
    int NextBreak(int from, int end)
    {
        var stop = from + 1;
        while (stop < end && !EndsWord(stop)) stop++;
        return stop - text.AsSpan(0, from).LastIndexOfAny(' ', '\n') > LongestWord + 1 ? from + StringInfo.GetNextTextElementLength(text, from) : stop;
    }

    // Scripts without blanks may be broken between any two letters.
    bool EndsWord(int at)
    {
        var before = text[at - 1];
        return before == ' ' ? text[at] != ' ' : before == '-' ? char.IsLetter(text[at]) : before >= '\u2e80' && !char.IsSurrogate(before);
    }

    float Measure(int start, int end)
    {
        // A blank at the end may stand out of the room.
        while (end > start && text[end - 1] == ' ' && end < text.Length) end--;
        return before[end] - before[start];
    }

    /// <summary>Cuts the text where typeface or direction change, and finds the signs of each piece.</summary>
    void Shape()
    {
        parts.Clear();
        glyphs.Clear();
        glyphs.EnsureCapacity(text.Length);
        levels = Directions.Of(text);
        Shape(text, levels, face, style.Size, parts, glyphs);
        if (before.Length <= text.Length) before = new float[text.Length + 1];
        else Array.Clear(before);
        foreach (var glyph in glyphs) before[glyph.Letter + 1] += glyph.Advance;
        for (var i = 0; i < text.Length; i++) before[i + 1] += before[i];
    }

    static void Shape(ReadOnlySpan<char> text, byte[]? levels, SKTypeface face, float size, List<Part> parts, List<Glyph> glyphs)
    {
        for (int at = 0, length; at < text.Length; at += length)
        {
            var first = glyphs.Count;
            var rest = text[at..];
            if (rest[0] == '\n' || TextPictures.LettersOf(rest) == 0)
            {
                length = 1;
                if (rest[0] != '\n') glyphs.Add(new Glyph(0, at, size * PictureSize, default));
                parts.Add(new Part(null, at, 1, first, glyphs.Count));
                continue;
            }
            rest = rest[..TextPictures.LettersOf(rest)];
            if (rest.IndexOf('\n') is > 0 and var end) rest = rest[..end];
            if (levels is not null && levels.AsSpan(at, rest.Length).IndexOfAnyExcept(levels[at]) is > 0 and var turn) rest = rest[..turn];
            var used = Typefaces.Run(rest, face, out length);
            Shaper.Shape(text, at, length, used, size, levels?[at] % 2 == 1, glyphs);
            parts.Add(new Part(used, at, length, first, glyphs.Count));
        }
    }

    /// <summary>Gives each letter and picture its place, line by line.</summary>
    void Place()
    {
        letters.Clear();
        letters.EnsureCapacity(glyphs.Count);
        pictures.Clear();
        Typefaces.Font(face, style.Size).GetFontMetrics(out var metrics);
        // The middle of the capitals lies in the middle of the line.
        var y = (style.LineHeight + metrics.CapHeight) / 2;
        foreach (var line in lines)
        {
            var x = (Size.X - line.Width) * align switch { TextAlign.Left => 0, TextAlign.Center => 0.5f, _ => 1 };
            foreach (var part in levels is null ? parts : Seen(line, levels))
                for (var i = part.First; i < part.Last; i++)
                {
                    var glyph = glyphs[i];
                    if (glyph.Letter < line.Start || glyph.Letter >= line.End) continue;
                    if (part.Face is { } used) letters.Add(new Letter(Typefaces.Letter(used, style.Size, glyph.Id), x + glyph.Shift.X, y + glyph.Shift.Y, ColorAt(glyph.Letter)));
                    else AddPicture(TextPictures.Find(text[glyph.Letter]), new Vector2(x, y - metrics.CapHeight / 2));
                    x += glyph.Advance;
                }
            y += style.LineHeight;
        }
    }

    /// <summary>The parts of a line in the order in which they are seen.</summary>
    List<Part> Seen(Line line, byte[] levels)
    {
        var seen = parts.FindAll(part => part.Start < line.End && part.Start + part.Length > line.Start);
        Directions.Arrange(seen, part => levels[part.Start]);
        return seen;
    }

    // Letters go on from x, and a picture fills a square there, around the middle of the capitals.
    void AddPicture(Art art, Vector2 middle)
    {
        var (room, scale) = (style.Size * PictureSize, style.Size * PictureSize / Math.Max(art.Size.X, art.Size.Y));
        pictures.Add((art, middle + new Vector2((room - art.Size.X * scale) / 2, -art.Size.Y * scale / 2), scale));
    }

    Color? ColorAt(int letter)
    {
        var last = colors.Count - 1;
        while (last >= 0 && colors[last].Start > letter) last--;
        return last < 0 ? null : colors[last].Color;
    }
}
