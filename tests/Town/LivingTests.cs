/*
 * Compares each drawing that has a ".still" entry in the art pack with the picture put together
 * from its moving layers. Print draws both into bitmaps of the same size, so their pixels can be
 * paired one to one. A small share of differing pixels is allowed.
 */
using Engine;
using SkiaSharp;

namespace Brindlecove.Tests;

/// <summary>Drawings that say how their parts move are taken apart for the pack.</summary>
public class LivingTests
{
    [Fact]
    public void What_lives_looks_at_rest_as_it_was_drawn()
    {
        var names = new ArtPack(Path.Combine(AppContext.BaseDirectory, "art.pack")).Names.Where(name => name.EndsWith(".still", StringComparison.Ordinal)).Select(name => name[..^6]).ToArray();
        // With no names the loop would check nothing and still pass.
        Assert.NotEmpty(names);
        foreach (var name in names)
        {
            var layers = Art.Motion($"{name}.parts")!.Layers;
            // The first layer carries no motion; of the others, the word after the last dot must
            // name a known one.
            foreach (var part in layers.Skip(1)) Assert.NotNull(Motions.Named(part[(part.LastIndexOf('.') + 1)..]));
            var whole = Art.Find(name);
            using var drawn = Print(whole, [name]);
            // Layers that blink are left out, for the drawing at rest does not show them.
            using var together = Print(whole, layers.Where(layer => !layer.EndsWith("blinks", StringComparison.Ordinal)));
            var different = drawn.Pixels.Zip(together.Pixels).Count(pair => Math.Abs(pair.First.Red - pair.Second.Red) + Math.Abs(pair.First.Alpha - pair.Second.Alpha) > 90);
            // One pixel in 500 may differ: a picture of 200 by 200 must stay below 80.
            Assert.True(different < drawn.Width * drawn.Height / 500, $"{name} looks different when it lives: {different} pixels");
        }
    }

    static SKBitmap Print(Art whole, IEnumerable<string> layers)
    {
        var bitmap = new SKBitmap((int)whole.Size.X, (int)whole.Size.Y);
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear(SKColors.Transparent);
        // Shifts the layer so that its anchor falls on that of the whole: anchors at 50 and 10 put
        // it at 40.
        foreach (var layer in layers.Select(Art.Find)) canvas.DrawPicture(layer.Picture, whole.Anchor.X - layer.Anchor.X, whole.Anchor.Y - layer.Anchor.Y);
        return bitmap;
    }
}
