/*
 * Draws one page of samples straight through the Painter: pictures at four sizes, sliced frames,
 * and texts in several styles and scripts. The samples stand in static tables, and each page lays
 * its texts out once when it is made. Paint then hands the left side to Pictures and Frames and
 * draws the texts down the right side itself.
 */
using System.Numerics;
using Engine;

namespace Brindlecove.App;

/// <summary>What the painter can do: pictures in several sizes, frames in odd ones, and every kind of text.</summary>
sealed class DrawingPage : Widget
{
    /// <summary>
    /// Static fields are filled from top to bottom: the styles need ink and the texts need the
    /// styles, so this order must be kept.
    /// </summary>
    static readonly Color ink = Color.Hex(0x2a1a3e);

    static readonly TextStyle
        title = new("Baloo 2", 30) { Outline = 3, OutlineColor = ink },
        raised = new("Baloo 2", 30) { Outline = 3, OutlineColor = ink, Shadow = new(0, 3), ShadowColor = ink },
        shaded = new("Baloo 2", 30) { Color = Color.Hex(0xffd440), Shadow = new(2, 2), ShadowColor = ink },
        plain = new("Nunito", 20) { Color = ink };

    static readonly (TextStyle Style, string Text, TextAlign Align)[] texts =
    [
        (title, "AVATAR To Way 1,234", TextAlign.Left),
        (raised, "Level up! 100%", TextAlign.Left),
        (shaded, "[b]Legendary[/b] [7fe3fa]water[-] & [b82438]fire[-]", TextAlign.Left),
        (plain, "Nunito 20: Wake 3 sleepy Zindles. Ça va? Größe, łódź, Жук, 漢字 ★ ♥", TextAlign.Left),
        (plain, "Centred lines that are\nnot equally long\nat all", TextAlign.Center),
        (plain, "مرحبا Joe, لدي 1,250 كرة (3)\nשלום Zindles! 34:15\nสวัสดี नमस्ते 你好 👨‍👩‍👧 🇧🇷", TextAlign.Left),
        (Styles.Word(52, Color.Hex(0xffd440), Color.Hex(0xee7a2a)), "COMBO [ff5a3c]x5[-]", TextAlign.Left),
        (Styles.Word(34, Color.White, Styles.Lilac), "-486", TextAlign.Left),
        (plain with { Size = 12 }, "Small print, 12 units high, should still be readable", TextAlign.Left),
    ];

    /// <summary>
    /// Found by name once, when the class is first used, and not again at each painting.
    /// </summary>
    static readonly Art[]
        pictures = [.. ((string[])["fireorb", "gemicon", "tree", "pipperCard", "hospital1", "marblewick"]).Select(Art.Find)],
        frames = [.. ((string[])["greenmenuoption", "button-red", "itemsquare", "bar-track", "bossbanner", "dialoguebubble", "activedividerline"]).Select(Art.Find)];

    /// <summary>
    /// One layout for each text, at the same index, which Paint relies on. The width given to each
    /// is 330.
    /// </summary>
    readonly TextLayout[] layouts = [.. texts.Select(text => TextLayout.Make(text.Text, text.Style, 330, text.Align))];

    [Page("Drawing")]
    public static Node Make() => new Panel
    {
        Name = "Drawing",
        Children = { new Sprite("pagebg") { Inset = 0, Mode = SpriteMode.Tiled }, new Sprite("itemsquare") { Inset = 8 }, new DrawingPage { Inset = 24 } },
    }.Node;

    protected override void Paint(Painter painter, in Box box, Color tint)
    {
        // Vectors are passed by value, so the steps Pictures and Frames take do not move this one,
        // and the texts begin at the top again.
        var at = new Vector2(box.X, box.Y);
        Pictures(painter, at);
        Frames(painter, at + new Vector2(0, 300));
        for (var i = 0; i < texts.Length; i++)
        {
            painter.Draw(layouts[i], at + new Vector2(720, 0), texts[i].Style.Color);
            // Each text pushes the next down by its own laid-out height and 12 more, so longer
            // samples do not run into each other.
            at.Y += layouts[i].Size.Y + 12;
        }
    }

    static void Pictures(Painter painter, Vector2 at)
    {
        // The four rows begin at 0, 28, 80 and 168 and end at 280, just above the frames that
        // Paint puts at 300. Another size here would need that offset moved.
        foreach (var size in (ReadOnlySpan<float>)[24, 48, 84, 108])
        {
            for (var i = 0; i < pictures.Length; i++)
            {
                // The longer side is brought to the row's size and the shape is kept: a picture
                // 200 by 100 in the row of 48 gets the scale 0.24 and becomes 48 by 24.
                var scale = size / Math.Max(pictures[i].Size.X, pictures[i].Size.Y);
                painter.Draw(pictures[i], new Box(at.X + i * (size + 4), at.Y, pictures[i].Size.X * scale, pictures[i].Size.Y * scale), Color.White);
            }
            at.Y += size + 4;
        }
    }

    static void Frames(Painter painter, Vector2 at)
    {
        var outer = painter.Matrix;
        for (var i = 0; i < frames.Length; i++)
        {
            var art = frames[i];
            // Broken positions and sizes on purpose of the sample: the edges of the slices fall
            // between whole units.
            painter.DrawSliced(art, new Box(at.X + i * 99.3f, at.Y, 93.7f, 70.5f), Color.White);
            // Turns about a point inside the box, by 0.15 radians or roughly 9 degrees.
            // Multiplying by outer last keeps whatever transform the painter already had.
            painter.Matrix = Matrix3x2.CreateRotation(0.15f, at + new Vector2(i * 99 + 40, 110)) * outer;
            painter.DrawSliced(art, new Box(at.X + i * 99, at.Y + 90, 80, 60), Color.White);
            // Put back before the next frames, which must stand straight, and so that the painter
            // leaves this method as it came.
            painter.Matrix = outer;
            painter.DrawSliced(art, new Box(at.X + i * 99, at.Y + 170, 40, 30), Color.White);
            painter.DrawSliced(art, new Box(at.X + i * 99 + 48, at.Y + 170, 48, 100), Color.White.WithAlpha(0.5f));
        }
    }
}
