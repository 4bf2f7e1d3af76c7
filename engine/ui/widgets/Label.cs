using System.Numerics;

namespace Engine;

/// <summary>
/// A text. Without a size it takes the room it needs. In a given width it never runs over: it is broken into lines if it
/// may wrap, and drawn smaller where that is not enough. It stands in its room where the pivot is.
/// "[rrggbb]" in the text changes the colour, "[-]" goes back to the one before.
/// </summary>
public class Label : Widget
{
    string text;
    TextStyle style;
    TextAlign? align;
    bool wraps;
    TextLayout? layout;
    float shrink = 1;

    public Label(string text = "") : this(text, TextStyle.Default) { }

    public Label(string text, TextStyle style) => (this.text, this.style, Color) = (text, style, style.Color);

    public string Text
    {
        get => text;
        set
        {
            if (text == value) return;
            text = value;
            SizeChanged();
        }
    }

    /// <summary>Typeface, size, outline and shadow. The colour is that of the widget.</summary>
    public TextStyle Style
    {
        get => style;
        set
        {
            if (style == value) return;
            if (Color == style.Color) Color = value.Color;
            style = value;
            SizeChanged();
        }
    }

    /// <summary>Where lines start; by itself on the side where the pivot is.</summary>
    public TextAlign Align
    {
        get => align ?? (Pivot.X < 0.25f ? TextAlign.Left : Pivot.X > 0.75f ? TextAlign.Right : TextAlign.Center);
        set
        {
            align = value;
            SizeChanged();
        }
    }

    /// <summary>Breaks the text into lines that fit the width.</summary>
    public bool Wraps
    {
        get => wraps;
        set { if (wraps != value) { wraps = value; SizeChanged(); } }
    }

    /// <summary>Whether colours can be written into the text; not for what players type.</summary>
    public bool HasMarkup { get; set { field = value; SizeChanged(); } } = true;

    /// <summary>How wide a text would be in this style.</summary>
    public float WidthOf(string text) => HasMarkup ? TextLayout.Make(text, style, 0, Align).Size.X : TextLayout.WidthOf(text, style);

    /// <summary>How far apart the lines of a text in this style are.</summary>
    public float LineHeight => style.LineHeight;

    /// <summary>The size of the text as it is drawn.</summary>
    public Vector2 PrintedSize => Layout.Size * shrink;

    /// <summary>The size of the letters as they are drawn.</summary>
    public float PrintedLetters
    {
        get
        {
            _ = Size;
            return style.Size * shrink;
        }
    }

    // Measuring lays the text out.
    TextLayout Layout
    {
        get
        {
            _ = Size;
            return layout!;
        }
    }

    TextLayout Lay(float width) => layout = layout?.Write(text, style, width, Align, HasMarkup) ?? TextLayout.Make(text, style, width, Align, HasMarkup);

    protected override Vector2 Measure(float? fixedWidth, float? fixedHeight)
    {
        var room = new Vector2(fixedWidth ?? float.MaxValue, fixedHeight ?? float.MaxValue);
        shrink = 1;
        var laid = Lay(wraps && fixedWidth is { } width ? width : 0);
        if (wraps && fixedWidth is not null) laid = ShrinkLines(laid, room);
        else shrink = Share(room, laid.Size);
        return new Vector2(fixedWidth ?? laid.Size.X * shrink, fixedHeight ?? laid.Size.Y * shrink);
    }

    protected internal override void Paint(Painter painter, in Box box, Color tint)
    {
        if (text.Length == 0) return;
        var printed = PrintedSize;
        var at = new Vector2(
            box.X + (box.Width - printed.X) * (Align switch { TextAlign.Left => 0, TextAlign.Right => 1, _ => 0.5f }),
            box.Y + (box.Height - printed.Y) * (1 - Pivot.Y));
        if (shrink < 1) painter.Matrix = Matrix3x2.CreateScale(shrink, at) * painter.Matrix;
        painter.Draw(Layout, at, tint);
    }

    // Smaller letters make fewer lines, so the size that fits is found step by step.
    TextLayout ShrinkLines(TextLayout laid, Vector2 room)
    {
        while (Share(room, laid.Size * shrink) < 1 && shrink > 0.4f)
        {
            shrink *= 0.92f;
            laid = Lay(room.X / shrink);
        }
        return laid;
    }

    static float Share(Vector2 room, Vector2 needed) =>
        Math.Min(1, Math.Min(needed.X > 0 ? room.X / needed.X : 1, needed.Y > 0 ? room.Y / needed.Y : 1));
}
