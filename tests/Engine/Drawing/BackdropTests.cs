/*
 * Compares a Backdrop, which is kept from view to view, with the same land painted anew. Both
 * canvases get the same view, and each pixel must be equal.
 */
using System.Numerics;
using Engine;

namespace Brindlecove.Tests.Engine.Drawing;

public class BackdropTests : GameTest
{
    static readonly Art[] pictures = [Art.Find("grass1"), Art.Find("road5"), Art.Find("tree")];

    static void Land(Painter painter)
    {
        // Twenty pictures in a row, 37 units apart, and twenty rows, 31 apart, so neighbours can
        // overlap and their order matters.
        for (var i = 0; i < 400; i++) painter.Draw(pictures[i % 3], new Vector2(i % 20 * 37, i / 20 * 31), Color.White);
    }

    [Fact]
    public void What_is_kept_looks_like_what_is_painted_anew()
    {
        var backdrop = new Backdrop(Land);
        using Canvas kept = new(160, 100), anew = new(160, 100);
        // The order counts, as one backdrop goes through all the views: the same view twice, short
        // moves in several directions, a far jump, another scale, and a move at that scale.
        foreach (var (x, y, scale) in ((int, int, float)[])[
            (-100, -100, 1), (-100, -100, 1), (-103, -100, 1), (-90, -120, 1), (-130, -60, 1), (-400, -300, 1), (-400, -300, 0.5f), (-410, -290, 0.5f)])
        {
            var view = Matrix3x2.CreateScale(scale) * Matrix3x2.CreateTranslation(x, y);
            kept.Paint(1, painter => { painter.Matrix = view; painter.Draw(backdrop); });
            anew.Paint(1, painter => { painter.Matrix = view; Land(painter); });
            for (var row = 0; row < 100; row++)
                for (var column = 0; column < 160; column++) Assert.Equal(anew[column, row], kept[column, row]);
        }
        backdrop.Dispose();
    }
}
