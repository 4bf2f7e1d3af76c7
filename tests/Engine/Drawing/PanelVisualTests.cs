/*
 * Shows visuals, particles and trails inside a panel and reads single pixels from a capture of the
 * stage. Places are given from the middle of the screen with y upwards, as in the game, and At
 * turns them into pixels of the picture.
 */
using System.Numerics;
using Brindlecove.App;
using Engine;
using SkiaSharp;

namespace Brindlecove.Tests.Engine.Drawing;

/// <summary>What can stand in the world stands in a panel as well.</summary>
public class PanelVisualTests : GameTest
{
    sealed class Mark(Color color) : Visual
    {
        protected override float Reach => 10;
        /// <summary>
        /// Takes only the opacity from the tint and keeps its own colour, so a fading panel can be
        /// told from a recoloured one.
        /// </summary>
        protected override void Paint(Painter painter, Color tint) => painter.Fill(Box.Around(Vector2.Zero, new(20, 20)), color.WithAlpha(tint.A));
    }

    static readonly Color red = Color.Hex(0xff0000), green = Color.Hex(0x00ff00), blue = Color.Hex(0x0000ff);

    [Theory]
    [InlineData(0, 1, 0x0000ff)]
    [InlineData(1, 1, 0x00ff00)]
    [InlineData(-1, 1, 0x0000ff)]
    [InlineData(1, 0, 0x000000)]
    public void It_is_drawn_among_the_widgets_and_fades_with_them(int order, float alpha, int seen)
    {
        Show(new Panel
        {
            Alpha = alpha,
            Children = { new ColorBox(red) { Size = new(40, 40) }, new Mark(green) { Order = order }, new ColorBox(blue) { Size = new(10, 10) } },
        }.Node);
        // All three lie on the middle: blue reaches 5 units, green 10 and red 20. So (0, 0) shows
        // which one is on top, and (8, 8) misses blue and shows whether green lies over red.
        Assert.Equal(seen, At(0, 0));
        Assert.Equal(alpha == 0 ? 0 : order < 0 ? 0xff0000 : 0x00ff00, At(8, 8));
    }

    [Fact]
    public void A_burst_comes_out_of_the_node_it_is_asked_for_and_a_trail_follows_its_own()
    {
        // One particle without speed, gravity or spin stays where it came out, so a single pixel
        // can find it.
        var still = new Effect("fireorb") { Count = 1, Speed = default, Gravity = 0, Spin = 0, Bearing = Bearing.Upright, Sizes = Vector2.One };
        Particles over;
        Node gem, comet;
        Show(new Panel
        {
            Children =
            {
                new Node("Board") { Place = new(100, 0), Scale = new(2, 2, 1), Children = { (gem = new Node("Gem") { Place = new(50, 60) }), (over = new Particles()) } },
                (comet = new Node("Comet") { Place = new(-200, 0), Components = { new Trail { Art = Art.Find("fireorb") } } }),
            },
        }.Node);
        // The gem lies at 100 + 2 * 50 and 2 * 60. Both points must be empty first, or the checks
        // below would prove nothing.
        Assert.Equal((0, 0), (At(200, 120), At(-200, 100)));
        over.Burst(still, gem);
        for (var i = 0; i < 5; i++)
        {
            Robot.Frames(1);
            // Five steps of 40 take the comet up to 200. It was at 160 one step earlier, where the
            // trail must show; it never came to -100.
            comet.Place += new Vector2(0, 40);
        }
        Robot.Frames(1);
        Assert.NotEqual(0, At(200, 120));
        Assert.NotEqual(0, At(-200, 160));
        Assert.Equal(0, At(-200, -100));
    }

    static int At(int x, int y)
    {
        using var picture = SKBitmap.FromImage(Robot.Stage.Capture());
        var color = picture.GetPixel(Screen.Width / 2 + x, Screen.Height / 2 - y);
        return color.Red << 16 | color.Green << 8 | color.Blue;
    }
}
