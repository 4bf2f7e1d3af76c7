using System.Globalization;
using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>A text broken into lines and made ready to draw; kept until text, style or room change.</summary>
public sealed class TextLayout : IPrintable
{
    /// <summary>No word is longer than this; what is, such as an address, may be cut anywhere.</summary>
    const int LongestWord = 24;

    /// <summary>Frames in a row after which it counts as resting.</summary>
    const int Rest = 3;

    /// <summary>How large a picture among letters is, compared with their size.</summary>
    const float PictureSize = 1.3f;

    readonly record struct Line(int Start, int End, float Width);

    readonly TextStyle style;
    readonly TextAlign align;
    readonly string text;
    readonly List<(int Start, Color? Color)> colors = [];
    readonly List<Line> lines = [];
    readonly List<(Art Art, Vector2 At, float Scale)> pictures = [];
    readonly SKTypeface face;
    List<(SKTextBlob Letters, Color? Color)>? runs;
    Vector2 restScale;
    Color restInk;
    int restFrames;

    TextLayout(string text, in TextStyle style, float width, TextAlign align, bool hasMarkup)
    {
        (this.style, this.align) = (style, align);
        this.text = hasMarkup ? Markup.Read(TextPictures.Read(text), colors) : text;
        face = Typefaces.Find(style.Font);
        Break(width);
        var widest = 0f;
        foreach (var line in lines) widest = Math.Max(widest, line.Width);
        Size = new Vector2(widest, style.LineHeight * lines.Count);
    }

    public Vector2 Size { get; }

    /// <summary>Lays a text out; a width above 0 breaks it into lines no wider than that.</summary>
    public static TextLayout Make(string text, in TextStyle style, float width, TextAlign align, bool hasMarkup = true) =>
        new(text, style, width, align, hasMarkup);

    /// <summary>How far a text goes to the right, without codes; it makes nothing that has to be kept.</summary>
    public static float WidthOf(ReadOnlySpan<char> text, in TextStyle style) => Measure(text, Typefaces.Find(style.Font), style.Size);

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
        return Background.HoldsFrames ? fades : restFrames >= (fades ? 1 : Rest);
    }

    /// <summary>Draws the letters; the first line starts at the origin.</summary>
    internal void Draw(SKCanvas canvas, SKPaint paint, Color ink)
    {
        runs ??= MakeRuns();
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
        foreach (var (letters, color) in runs)
        {
            paint.Color = Painter.Skia(color is { } own ? own.WithAlpha(own.A * ink.A) : ink);
            canvas.DrawText(letters, 0, 0, paint);
        }
        foreach (var (art, at, scale) in pictures)
        {
            canvas.Save();
            canvas.Translate(at.X, at.Y);
            canvas.Scale(scale);
            canvas.DrawPicture(art.Picture);
            canvas.Restore();
        }
    }

    void Draw(SKCanvas canvas, SKPaint paint, Vector2 at, Color color)
    {
        paint.Color = Painter.Skia(color);
        foreach (var (letters, _) in runs!) canvas.DrawText(letters, at.X, at.Y, paint);
    }

    void Break(float width)
    {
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
        return Measure(text.AsSpan(start, end - start), face, style.Size);
    }

    static float Measure(ReadOnlySpan<char> text, SKTypeface face, float size)
    {
        var width = 0f;
        while (text.Length > 0)
        {
            var letters = TextPictures.LettersOf(text);
            if (letters == 0)
            {
                width += size * PictureSize;
                text = text[1..];
                continue;
            }
            var used = Typefaces.Run(text[..letters], face, out var length);
            width += Typefaces.Font(used, size).MeasureText(text[..length]);
            text = text[length..];
        }
        return width;
    }

    List<(SKTextBlob, Color?)> MakeRuns()
    {
        var made = new List<(SKTextBlob, Color?)>();
        using var builder = new SKTextBlobBuilder();
        Color? color = null;
        var change = 0;
        Typefaces.Font(face, style.Size).GetFontMetrics(out var metrics);
        // The middle of the capitals lies in the middle of the line.
        var y = (style.LineHeight + metrics.CapHeight) / 2;
        foreach (var line in lines)
        {
            var x = (Size.X - line.Width) * align switch { TextAlign.Left => 0, TextAlign.Center => 0.5f, _ => 1 };
            for (var at = line.Start; at < line.End;)
            {
                while (change < colors.Count && colors[change].Start <= at)
                {
                    if (colors[change].Color != color) Finish();
                    color = colors[change++].Color;
                }
                var end = change < colors.Count ? Math.Min(line.End, colors[change].Start) : line.End;
                var run = text.AsSpan(at, end - at);
                run = run[..TextPictures.LettersOf(run)];
                if (run.IsEmpty)
                {
                    AddPicture(TextPictures.Find(text[at++]), new Vector2(x, y - metrics.CapHeight / 2));
                    x += style.Size * PictureSize;
                    continue;
                }
                var font = Typefaces.Font(Typefaces.Run(run, face, out var length), style.Size);
                builder.AddRun(font.GetGlyphs(run[..length]), font, new SKPoint(x, y));
                x += font.MeasureText(run[..length]);
                at += length;
            }
            y += style.LineHeight;
        }
        Finish();
        return made;

        // Letters go on from x, and a picture fills a square there, around the middle of the capitals.
        void AddPicture(Art art, Vector2 middle)
        {
            var (room, scale) = (style.Size * PictureSize, style.Size * PictureSize / Math.Max(art.Size.X, art.Size.Y));
            pictures.Add((art, middle + new Vector2((room - art.Size.X * scale) / 2, -art.Size.Y * scale / 2), scale));
        }

        void Finish()
        {
            if (builder.Build() is { } letters) made.Add((letters, color));
        }
    }
}
