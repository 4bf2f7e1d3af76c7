/*
 * Paints simple coloured pictures on a small canvas and compares rows or columns of pixels,
 * written as letters, with what the painter should give. The pictures are recorded here from plain
 * rectangles, so each expected string can be worked out by hand: units times scale gives pixels.
 * The last test paints the game's own art and text instead, and counts the memory that a frame
 * takes.
 */
using System.Numerics;
using Engine;
using SkiaSharp;

namespace Brindlecove.Tests.Engine.Drawing;

public class PainterTests : GameTest
{
    static readonly Art red = Plain(8, 8, SKColors.Red);

    // Blue corners of two units round a red cross.
    static readonly Art frame = new()
    {
        Name = "frame", Size = new(6, 6), Slice = new(2, 2, 2, 2),
        Picture = Art.Record(new(6, 6), canvas =>
        {
            canvas.Clear(SKColors.Blue);
            using var paint = new SKPaint { Color = SKColors.Red };
            canvas.DrawRect(2, 0, 2, 6, paint);
            canvas.DrawRect(0, 2, 6, 2, paint);
        }),
    };

    static Art Plain(float width, float height, SKColor color) => new()
    {
        Name = "plain", Size = new(width, height), Picture = Art.Record(new(width, height), canvas => canvas.Clear(color)),
    };

    /// <summary>
    /// The left edge goes to the nearest pixel: 0.4 becomes 0 and 0.6 becomes 1. At scale 1.5 the
    /// edge at 0.15 becomes 0, and 8 units make 12 pixels.
    /// </summary>
    [Theory]
    [InlineData(1, 0.4f, "rrrrrrrr........")]
    [InlineData(1, 0.6f, ".rrrrrrrr.......")]
    [InlineData(1.5f, 0.1f, "rrrrrrrrrrrr....")]
    public void A_picture_lies_on_whole_pixels(float scale, float x, string row)
    {
        using var canvas = new Canvas(16, 16);
        canvas.Paint(scale, painter => painter.Draw(red, new Box(x, 0, 8, 8), Color.White));
        Assert.Equal(row, canvas.Row(4));
    }

    [Fact]
    public void Neighbours_leave_no_gap_at_any_scale()
    {
        using var canvas = new Canvas(200, 16);
        for (var scale = 0.9f; scale < 2.4f; scale += 0.0371f)
        {
            canvas.Paint(scale, painter =>
            {
                // Forty pictures reach 332 units, more than 200 pixels even at the smallest scale.
                // Neighbours must round their common edge alike: at 0.9 the first one lies at 7.47
                // and the next at 14.94.
                for (var i = 0; i < 40; i++) painter.Draw(red, new Box(i * 8.3f, 0, 8.3f, 8), Color.White);
            });
            Assert.Equal(new string('r', 200), canvas.Row(3));
        }
    }

    /// <summary>
    /// Only the middle stretches. At scale 1 the 12 units are 2 blue, 8 red and 2 blue; at 1.5 a
    /// corner has 3 pixels, and the canvas ends after the first pixel of the right one.
    /// </summary>
    [Theory]
    [InlineData(1, "bbrrrrrrrrbb....")]
    [InlineData(1.5f, "bbbrrrrrrrrrrrrb")]
    public void Corners_of_a_frame_keep_their_size(float scale, string row)
    {
        using var canvas = new Canvas(16, 32);
        canvas.Paint(scale, painter => painter.DrawSliced(frame, new Box(0, 0, 12, 20), Color.White));
        Assert.Equal(row, canvas.Row(1));
        // The height is 20 units: 2 + 16 + 2 pixels, or 3 + 24 + 3 at scale 1.5.
        Assert.Equal(scale == 1 ? "bbrrrrrrrrrrrrrrrrbb" : "bbbrrrrrrrrrrrrrrrrrrrrrrrrbbb", canvas.Column(1).TrimEnd('.'));
    }

    [Fact]
    public void Tiles_repeat_and_are_cut_at_the_end()
    {
        using var canvas = new Canvas(16, 8);
        canvas.Paint(1, painter => painter.DrawTiled(frame, new Box(1, 0, 14, 8), Color.White));
        // The box is 14 units wide and a tile 6, so two whole tiles are followed by the first 2
        // units of a third.
        Assert.Equal(".bbrrbbbbrrbbbb.", canvas.Row(0));
    }

    [Fact]
    public void A_part_shows_just_that_part()
    {
        using var canvas = new Canvas(16, 8);
        // The first box is in fractions of the picture, the second in units on the canvas. The
        // left half is two blue units and one red, each two pixels wide here.
        canvas.Paint(2, painter => painter.DrawPart(frame, new Box(0, 0, 0.5f, 1), new Box(0, 0, 3, 6), Color.White));
        Assert.Equal("bbbbrr..........", canvas.Row(0));
    }

    [Fact]
    public void Clips_lie_inside_each_other_and_end()
    {
        using var canvas = new Canvas(16, 8);
        canvas.Paint(2, painter =>
        {
            painter.PushClip(new Box(1, 0, 5, 4));
            // Inside the first clip, from 1 to 6, this one leaves only 1 to 3, which are the
            // pixels 2 to 5 at scale 2.
            painter.PushClip(new Box(0, 0, 3, 4));
            painter.Fill(new Box(0, 0, 8, 4), Color.Hex(0xff0000));
            painter.PopClip();
            // The outer clip holds again and cuts the green at 6, pixel 12. After the second
            // PopClip the blue at 7 is no longer cut.
            painter.Fill(new Box(4, 0, 4, 4), Color.Hex(0x00ff00));
            painter.PopClip();
            painter.Fill(new Box(7, 0, 1, 4), Color.Hex(0x0000ff));
        });
        Assert.Equal("..rrrr..gggg..bb", canvas.Row(4));
    }

    [Fact]
    public void A_mirrored_picture_stays_in_its_box()
    {
        var half = new Art
        {
            Name = "half", Size = new(8, 8),
            Picture = Art.Record(new(8, 8), canvas =>
            {
                canvas.Clear(SKColors.Red);
                // Clear keeps to the clip, so only the two units on the left turn blue.
                canvas.ClipRect(new SKRect(0, 0, 2, 8));
                canvas.Clear(SKColors.Blue);
            }),
        };
        using var canvas = new Canvas(16, 8);
        canvas.Paint(1, painter =>
        {
            var box = new Box(4, 0, 8, 8);
            // The mirror stands on the left of the product and so works first, in units, about the
            // middle of the box. The blue side moves from 4 to 6 over to 10 to 12.
            painter.Matrix = Matrix3x2.CreateScale(-1, 1, box.Center) * painter.Matrix;
            painter.Draw(half, box, Color.White);
        });
        Assert.Equal("....rrrrrrbb....", canvas.Row(4));
    }

    [Fact]
    public void A_tint_multiplies_and_opacity_lets_through()
    {
        var white = Plain(8, 8, SKColors.White);
        using var canvas = new Canvas(24, 8);
        canvas.Paint(1, painter =>
        {
            painter.Draw(white, new Box(0, 0, 8, 8), Color.Hex(0x336699));
            painter.Alpha = 0.5f;
            painter.Draw(white, new Box(8, 0, 8, 8), Color.White.WithAlpha(0.5f));
            // Alpha holds for whatever is drawn after it, so it has to be set back before the last
            // picture.
            painter.Alpha = 1;
            painter.Draw(white, new Box(16, 0, 8, 8), Color.White);
        });
        Assert.Equal(new SKColor(0x33, 0x66, 0x99), canvas[4, 4]);
        // Both opacities multiply: 0.5 * 0.5 of 255 is 63.75, with one step allowed for rounding.
        Assert.InRange(canvas[12, 4].Red, 63, 65);
        Assert.Equal(SKColors.White, canvas[20, 4]);
    }

    [Fact]
    public void A_frame_leaves_no_garbage()
    {
        using var canvas = new Canvas(640, 360);
        // The text, the pictures and the delegate are made once, outside the frame, so that only
        // the painting itself is measured.
        var text = TextLayout.Make("Level [ff0000]12[-]", new TextStyle("Baloo 2", 24) { Outline = 3 }, 0, TextAlign.Left);
        var (orb, button) = (Art.Find("fireorb"), Art.Find("greenmenuoption"));
        Action<Painter> paint = painter =>
        {
            painter.PushClip(new Box(0, 0, 300, 300));
            painter.DrawSliced(button, new Box(10, 10, 200, 64), Color.White);
            painter.Draw(orb, new Vector2(60, 60), Color.Hex(0x808080));
            painter.Draw(text, new Vector2(20, 20), Color.White);
            painter.Fill(new Box(0, 200, 50, 50), Color.White, 4);
            painter.PopClip();
        };
        // Lets the work that only the first frames need, such as compiling methods, be done before
        // the count starts.
        for (var i = 0; i < 50; i++) canvas.Paint(1.5f, paint);

        // Less than a byte a frame: whoever has to wait long for another core makes a lock for it, once.
        Assert.InRange(Garbage.Of(() =>
        {
            for (var i = 0; i < 100; i++) canvas.Paint(1.5f, paint);
        }), 0, 99);
    }
}
