/*
 * Turns a string into placed, coloured runs and paints them. Make breaks the text into lines,
 * measures them without their colour marks, aligns them to the widest and splits each at its marks
 * into runs. Paint then goes over the runs once for each layer: shadow, outline, letters.
 * Typefaces are shared by all layouts through a locked dictionary.
 */
using System.Numerics;
using System.Text.RegularExpressions;
using SkiaSharp;

namespace Engine;

public enum TextAlign { Left, Center, Right }

/// <summary>How a text looks. Sizes in interface units.</summary>
public readonly record struct TextStyle(string Font, float Size)
{
    public Color Color { get; init; } = Color.White;

    /// <summary>Thickness of the outline round the letters; 0 for none.</summary>
    public float Outline { get; init; }
    public Color OutlineColor { get; init; } = Color.Black;
    public Vector2 Shadow { get; init; }
    public Color ShadowColor { get; init; } = Color.Black;
    /// <summary>
    /// A default(TextStyle) skips these initial values and has 0 here, which puts all lines at one
    /// height; the constructor and Default give 1.
    /// </summary>
    public float LineSpacing { get; init; } = 1;

    public static TextStyle Default => new("Nunito", 20);
}

/// <summary>A text broken into lines and made ready to draw; kept until text, style or room change.</summary>
public sealed partial class TextLayout
{
    static readonly Dictionary<string, SKTypeface> faces = [];

    /// <summary>
    /// Place is the left end of the baseline, counted from the text's top left corner. A null
    /// colour takes the tint when painted.
    /// </summary>
    readonly List<(string Text, Vector2 Place, Color? Color)> runs = [];
    readonly TextStyle style;
    readonly SKFont font;
    bool hasMarkup;

    TextLayout(in TextStyle style)
    {
        this.style = style;
        font = new SKFont(Face(style.Font), style.Size) { Subpixel = true, Edging = SKFontEdging.Antialias };
    }

    /// <summary>
    /// Covers widths and line heights only; outline and shadow may reach beyond it.
    /// </summary>
    public Vector2 Size { get; private set; }

    /// <summary>Lays a text out; a width above 0 breaks it into lines no wider than that. Without markup, colour marks are text like any other.</summary>
    public static TextLayout Make(string text, in TextStyle style, float width, TextAlign align, bool hasMarkup = true)
    {
        var made = new TextLayout(style) { hasMarkup = hasMarkup };
        var lines = made.Break(text, width).Select(line => (Text: line, Width: made.Measure(line))).ToList();
        var (widest, lineHeight) = (lines.Max(line => line.Width), style.Size * 1.3f * style.LineSpacing);
        // Lives outside the loop, so a colour goes on over line breaks until the next mark.
        Color? color = null;
        for (var i = 0; i < lines.Count; i++)
        {
            // Aligned within the widest line, not the width asked for: a line of 60 under one of
            // 100 starts at 20 when centred and at 40 on the right.
            var x = (widest - lines[i].Width) * align switch { TextAlign.Left => 0, TextAlign.Center => 0.5f, _ => 1 };
            foreach (var part in hasMarkup ? Marks().Split(lines[i].Text) : [lines[i].Text])
            {
                if (hasMarkup && part == "[-]") color = null;
                else if (hasMarkup && Marks().IsMatch(part)) color = Color.TryParse("#" + part[1..7], out var marked) ? marked : null;
                else
                {
                    made.runs.Add((part, new Vector2(x, lineHeight * i + style.Size), color));
                    x += made.font.MeasureText(part);
                }
            }
        }
        made.Size = new Vector2(widest, lineHeight * lines.Count);
        return made;
    }

    internal void Paint(SKCanvas canvas, Vector2 at, Color tint)
    {
        // A stroke lies half inside the letters, where the fill covers it, so twice the thickness
        // leaves the wanted outline visible.
        using var paint = new SKPaint { IsAntialias = true, StrokeJoin = SKStrokeJoin.Round, StrokeWidth = style.Outline * 2 };
        if (style.Shadow != Vector2.Zero) Write(at + style.Shadow, style.ShadowColor);
        if (style.Outline > 0)
        {
            paint.Style = SKPaintStyle.Stroke;
            Write(at, style.OutlineColor);
            paint.Style = SKPaintStyle.Fill;
        }
        Write(at, null);

        void Write(Vector2 from, Color? all)
        {
            foreach (var (text, place, color) in runs)
            {
                // Shadow and outline multiply their own opacity by the tint's; marked letters keep
                // their colour but take the tint's opacity.
                paint.Color = Painter.Skia(all is { } one ? one.WithAlpha(one.A * tint.A) : (color ?? tint).WithAlpha(tint.A));
                canvas.DrawText(text, from.X + place.X, from.Y + place.Y, SKTextAlign.Left, font, paint);
            }
        }
    }

    IEnumerable<string> Break(string text, float width)
    {
        foreach (var line in text.Split('\n'))
        {
            var fitting = "";
            foreach (var word in line.Split(' '))
            {
                var longer = fitting.Length == 0 ? word : $"{fitting} {word}";
                // A word that is too wide alone is not broken and sticks out of the width.
                if (width > 0 && fitting.Length > 0 && Measure(longer) > width)
                {
                    yield return fitting;
                    longer = word;
                }
                fitting = longer;
            }
            yield return fitting;
        }
    }

    float Measure(string text) => font.MeasureText(hasMarkup ? Marks().Replace(text, "") : text);

    static SKTypeface Face(string name)
    {
        lock (faces)
        {
            if (faces.TryGetValue(name, out var face)) return face;
            var file = Path.Combine(Resources.Folder, "fonts", name.Replace(" ", "") + "-ExtraBold.ttf");
            // The fallback is kept under the name too, so a font that fails to load is not tried
            // again.
            return faces[name] = SKTypeface.FromFile(file) ?? SKTypeface.Default;
        }
    }

    /// <summary>
    /// The outer group makes Split return the marks along with the text between them. [ff8800] is a
    /// mark, while [fff] stays text.
    /// </summary>
    [GeneratedRegex(@"(\[-\]|\[[0-9a-fA-F]{6}\])")]
    private static partial Regex Marks();
}
