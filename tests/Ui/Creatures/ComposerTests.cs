/*
 * Paints each creature twice, once from its reference SVG and once from CreatureArt, and counts
 * the pixels that do not match. Drawings supplies one test case for each SVG in the reference
 * folder, so a new drawing is tested as soon as it is put there. Paint gives both pictures the
 * same white canvas, and Matches decides pixel by pixel with some tolerance.
 */
using Engine;
using SkiaSharp;
using Svg.Skia;

namespace Brindlecove.Tests;

/// <summary>Creatures come out as the reference drawings show them; only rounding on edge pixels may differ.</summary>
public class ComposerTests
{
    static string References => Path.Combine(Path.GetDirectoryName(Resources.Folder)!, "art-direction", "creatures");

    public static TheoryData<string> Drawings() => [.. Directory.GetFiles(References, "*.svg").Select(file => Path.GetFileNameWithoutExtension(file)!)];

    [Theory, MemberData(nameof(Drawings))]
    public void Looks_like_its_drawing(string drawing)
    {
        // The name is split at its last hyphen, so an id may contain hyphens itself: "a-b-far"
        // gives "a-b" and "far".
        var (id, view) = (drawing[..drawing.LastIndexOf('-')], drawing[(drawing.LastIndexOf('-') + 1)..]);
        var creature = CreatureArt.Seen(id, far: view == "far")!;
        using var expected = new SKSvg();
        expected.Load(Path.Combine(References, drawing + ".svg"));

        using var theirs = Paint(canvas => canvas.DrawPicture(expected.Picture));
        // Shifts the creature so that its anchor falls on (270, 440), the middle of the 540 wide
        // canvas and 30 above its lower edge.
        using var ours = Paint(canvas => canvas.DrawPicture(creature.Picture, 270 - creature.Anchor.X, 440 - creature.Anchor.Y));
        var different = 0;
        for (var y = 0; y < theirs.Height; y++)
            for (var x = 0; x < theirs.Width; x++)
                if (!Matches(theirs.GetPixel(x, y), ours, x, y)) different++;

        // When the test is about to fail and PICTURES names a folder, our picture is saved there
        // for a look; the folder must already exist.
        if (different > 4 && Environment.GetEnvironmentVariable("PICTURES") is { } folder)
            using (var file = File.Create(Path.Combine(folder, drawing + ".png")))
                ours.Encode(file, SKEncodedImageFormat.Png, 100);
        Assert.True(different < 5, $"{different} pixels differ");
    }

    // The drawings round their numbers, so an edge may lie a fraction of a pixel further on.
    static bool Matches(SKColor color, SKBitmap picture, int x, int y)
    {
        // Looks for a similar colour in the 3 by 3 pixels around the spot, clamped at the borders.
        // Similar means a summed channel difference below 200 out of a possible 4 * 255 = 1020.
        for (var dx = -1; dx <= 1; dx++)
            for (var dy = -1; dy <= 1; dy++)
                if (Distance(color, picture.GetPixel(Math.Clamp(x + dx, 0, picture.Width - 1), Math.Clamp(y + dy, 0, picture.Height - 1))) < 200) return true;
        return false;
    }

    static int Distance(SKColor a, SKColor b) => Math.Abs(a.Red - b.Red) + Math.Abs(a.Green - b.Green) + Math.Abs(a.Blue - b.Blue) + Math.Abs(a.Alpha - b.Alpha);

    static SKBitmap Paint(Action<SKCanvas> draw)
    {
        var bitmap = new SKBitmap(540, 470);
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear(SKColors.White);
        draw(canvas);
        return bitmap;
    }
}
