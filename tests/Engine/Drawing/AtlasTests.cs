/*
 * Checks how pictures are turned into prints for the screen and how room on a page is shared out.
 * Tests of the background work switch Background.HoldsFrames off, paint again and again until the
 * row of pixels changes, and then switch it on again. They read that row as letters, where "?"
 * means a blurred or mixed pixel. The test of Shelves needs no painting: it takes and returns
 * rectangles at random and keeps its own list of those in use.
 */
using System.Numerics;
using Engine;
using SkiaSharp;

namespace Brindlecove.Tests.Engine.Drawing;

public class AtlasTests : GameTest
{
    [Fact]
    public void A_picture_that_grows_is_sharp_again_when_it_rests()
    {
        var stripes = Stripes(16, 1);
        using var canvas = new Canvas(32, 32);
        // This must come after the canvas is made, because its constructor sets the value to true.
        Background.HoldsFrames = false;
        canvas.Paint(1.5f, Draw);
        // The print made at 1.5 is stretched at first. At scale 2 a stripe one unit wide covers
        // two whole pixels, hence "ww..".
        Assert.Equal("ww..ww..ww..ww..ww..ww..ww..ww..", BecomesSharp(canvas, 2, Draw));

        void Draw(Painter painter) => painter.Draw(stripes, new Box(0, 0, 16, 16), Color.White);
    }

    [Fact]
    public void No_frame_waits_for_a_large_picture()
    {
        var stripes = Stripes(1100, 4);
        using var canvas = new Canvas(1100, 8);
        Background.HoldsFrames = false;
        canvas.Paint(1, _ => { });
        Assert.StartsWith("wwww....wwww....", BecomesSharp(canvas, 1, painter => painter.Draw(stripes, new Box(0, 0, 1100, 1100), Color.White)));
    }

    [Fact]
    public void What_never_rests_is_not_drawn_from_a_print_far_too_large()
    {
        var stripes = Stripes(64, 2);
        using var canvas = new Canvas(64, 64);
        // Painted while frames are held, so that a print at full size exists before the small
        // drawing begins.
        canvas.Paint(1, painter => painter.Draw(stripes, new Box(0, 0, 64, 64), Color.White));
        Background.HoldsFrames = false;
        // Ends as soon as the row is grey, or after 600 frames. The first and last pixels are left
        // out because the edges of the picture lie there.
        for (var i = 0; i < 600 && (i == 0 || canvas.Row(5)[2..14] != "????????????"); i++)
        {
            // The first frames follow each other without a pause; later ones leave the background
            // some time to work.
            if (i > 45) Thread.Sleep(2);
            canvas.Paint(1, painter =>
            {
                painter.Snaps = false;
                // The width goes round 16, 16.02 and 16.04, so the picture never rests at one
                // size.
                painter.Draw(stripes, new Box(0.25f, 0, 16 + i % 3 * 0.02f, 16), Color.White);
            });
            if (i == 0) Assert.Equal("wwwwwwwwwwww", canvas.Row(5)[2..14]); // only every other stripe is hit
        }
        Background.HoldsFrames = true;
        // Drawn at a quarter of its size, a stripe and its gap, four units together, fall into one
        // pixel, which must be a mixture of both.
        Assert.Equal("????????????", canvas.Row(5)[2..14]);
    }

    [Fact]
    public void A_turned_picture_that_fills_its_room_has_a_soft_edge()
    {
        var square = new Art { Name = "square", Size = new(40, 40), Picture = Art.Record(new(40, 40), canvas => canvas.Clear(SKColors.Red)) };
        using var canvas = new Canvas(64, 64);
        canvas.Paint(1, painter =>
        {
            // Turns the square about its own centre and moves that centre to (32, 32), the middle
            // of the canvas.
            painter.Matrix = Matrix3x2.CreateRotation(0.3f, new(20, 20)) * Matrix3x2.CreateTranslation(12, 12);
            painter.Draw(square, new Box(0, 0, 40, 40), Color.White);
        });
        // A row through the turned square is 40 / cos 0.3, about 42 pixels long, so 30 full red
        // ones leave room for mixed pixels, which must be there on both sides.
        foreach (var y in (int[])[25, 32, 39]) Assert.Matches(@"^\.+\?+r{30,}\?+\.+$", canvas.Row(y));
    }

    /// <summary>Stripes that blur when they are stretched.</summary>
    static Art Stripes(int size, int width) => new()
    {
        Name = "stripes", Size = new(size, size),
        Picture = Art.Record(new(size, size), canvas =>
        {
            using var paint = new SKPaint { Color = SKColors.White, IsAntialias = true };
            // Each stripe is followed by an empty gap of the same width.
            for (var x = 0; x < size; x += 2 * width) canvas.DrawRect(x, 0, width, size, paint);
        }),
    };

    /// <summary>Paints until the background has done its part; tells what is seen then.</summary>
    static string BecomesSharp(Canvas canvas, float scale, Action<Painter> draw)
    {
        canvas.Paint(scale, draw);
        // The first frame has to be blurred, or the loop below would prove nothing.
        Assert.Contains('?', canvas.Row(5));
        for (var i = 0; i < 500 && canvas.Row(5).Contains('?'); i++)
        {
            Thread.Sleep(2);
            // As long as the picture is blurred, painting it must also ask for another frame;
            // otherwise a resting game would stay blurred.
            Assert.True(Frame.TakeChanged(), "nobody asks for the next frame");
            canvas.Paint(scale, draw);
        }
        Background.HoldsFrames = true;
        // If the rounds ran out, the row still holds "?" and the caller's comparison fails.
        return canvas.Row(5);
    }

    [Fact]
    public void Large_pictures_have_no_seams()
    {
        var large = new Art { Name = "large", Size = new(1500, 1100), Picture = Art.Record(new(1500, 1100), canvas => canvas.Clear(SKColors.Red)) };
        using var canvas = new Canvas(1500, 1100);
        canvas.Paint(1, painter => painter.Draw(large, new Box(0, 0, 1500, 1100), Color.White));
        // The row crosses the whole width and the column the whole height, so a gap or a mixed
        // pixel anywhere on them shows as another letter.
        Assert.Equal(new string('r', 1500), canvas.Row(600));
        Assert.Equal(new string('r', 1100), canvas.Column(700));
    }

    [Fact]
    public async Task Pictures_can_be_made_ready_before_they_are_shown()
    {
        string[] names = ["vault1", "greenmenuoption", "cloud1"];
        // The scale is the same as in the painting below, since a print made for another scale
        // would not be sharp there.
        await Atlas.Prepare(names, 1.3f);
        using var canvas = new Canvas(400, 400);
        // Read after the preparation, so that only what the painting adds can make a difference.
        var late = Atlas.Late;
        canvas.Paint(1.3f, painter =>
        {
            painter.Draw(Art.Find(names[0]), Art.Find(names[0]).Anchor + new Vector2(0.3f, 0.8f), Color.White);
            painter.DrawSliced(Art.Find(names[1]), new Box(10, 20, 180.7f, 70), Color.White);
            painter.Draw(Art.Find(names[2]), new Vector2(60, 60), Color.White);
        });
        Assert.Equal(late, Atlas.Late);
    }

    [Fact]
    public void Room_on_a_page_is_given_once_and_can_be_given_again()
    {
        // The fixed seed repeats the same order of taking and returning in each run.
        var (dice, shelves) = (new Random(5), new Shelves(512));
        var taken = new List<SKRectI>();
        for (var i = 0; i < 5000; i++)
        {
            if (taken.Count > 0 && dice.Next(2) == 0)
            {
                var old = taken[dice.Next(taken.Count)];
                // A place is given back by its corner and width alone; the height is not asked
                // for.
                shelves.Return(old.Location, old.Width);
                taken.Remove(old);
                continue;
            }
            var size = new SKSizeI(dice.Next(1, 200), dice.Next(1, 200));
            // No place means that the page has no room for this size at the moment, which is
            // allowed.
            if (shelves.Take(size.Width, size.Height) is not { } place) continue;
            var room = SKRectI.Create(place, size);
            Assert.True(room is { Left: >= 0, Top: >= 0, Right: <= 512, Bottom: <= 512 });
            // Rectangles that merely touch do not intersect, so neighbours may share an edge.
            Assert.DoesNotContain(taken, room.IntersectsWith);
            taken.Add(room);
        }
        foreach (var old in taken) shelves.Return(old.Location, old.Width);
        // The whole page can be had again only if all the returned pieces have grown together into
        // one.
        Assert.NotNull(shelves.Take(512, 512));
    }
}
