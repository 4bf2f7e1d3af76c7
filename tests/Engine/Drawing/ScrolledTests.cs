/*
 * Scrolls a list by fractions of a pixel and checks that the boxes and gaps in a column of the
 * screen keep their heights.
 */
using System.Numerics;
using Brindlecove.App;
using Engine;
using SkiaSharp;

namespace Brindlecove.Tests.Engine.Drawing;

public class ScrolledTests : GameTest
{
    [Fact]
    public void A_list_that_scrolls_does_not_tremble()
    {
        Screen.Resize(1278, 720);
        var list = new Panel { Clips = true, Size = new(100, 400) };
        // Neither 20.3 nor 31.7 is whole, so heights would change during scrolling if each edge
        // were rounded by itself.
        for (var i = 0; i < 6; i++) list.Children.Add(new ColorBox { Size = new(80, 20.3f), Place = new(0, 90 - i * 31.7f), Color = Color.White });
        Show(new Panel { Children = { list } }.Node);

        var first = Edges();
        for (var i = 0; i < 20; i++)
        {
            list.Node.Position += new Vector3(0, 0.37f, 0);
            Assert.Equal(first, Edges());
        }

        // How high the boxes and the gaps between them are.
        string Edges()
        {
            using var picture = SKBitmap.FromImage(Robot.Stage.Capture());
            // Column 639 is the middle of 1278. Trimming takes away how far the list has moved and
            // leaves only its heights.
            var column = string.Concat(Enumerable.Range(0, 720).Select(y => picture.GetPixel(639, y).Red > 127 ? 'w' : '.')).Trim('.');
            // "wwww..www" becomes "4+2 3+0"; the empty string gives the last box a gap, as there
            // is one gap fewer than boxes.
            return string.Join(" ", column.Split('.', StringSplitOptions.RemoveEmptyEntries).Zip(column.Split('w', StringSplitOptions.RemoveEmptyEntries).Append(""), (box, gap) => $"{box.Length}+{gap.Length}"));
        }
    }
}
