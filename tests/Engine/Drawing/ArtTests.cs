/*
 * Looks up pictures by name and checks what comes back: an equal size under another name, the
 * marks that belong to a picture, and what is given for a name that has none.
 */
using Engine;

namespace Brindlecove.Tests.Engine.Drawing;

public class ArtTests : GameTest
{
    /// <summary>
    /// Only sizes are compared: the first name must give a picture as large as the second one does.
    /// </summary>
    [Theory]
    [InlineData("fireorb", "fireorb")]                              // a file
    [InlineData("onjobiconsock librarian", "onjobiconsock librarian")]
    [InlineData("diamond", "gemicon")]                              // another name of it
    [InlineData("dust", "dust1")]                                   // a moving picture at rest
    [InlineData("dustController", "dust1")]
    [InlineData("fireorbController", "fireorb")]
    public void A_name_finds_its_picture(string name, string same) => Assert.Equal(Art.Find(same).Size, Art.Find(name).Size);

    [Fact]
    public void Marks_come_with_the_picture()
    {
        var button = Art.Find("button-red");
        Assert.Equal(new(24, 31, 24, 20), button.Slice);
        Assert.Equal(button.Size / 2, button.Anchor);
        Assert.Equal(new(46, 71), Art.Find("bench").Anchor);
        Assert.Equal(new(18.2f, 1.4f), Art.Find("boat").Cell);
        Assert.Equal(new Box(38, 34, 196, 38), Art.Find("labelbay").Lettering);
    }

    [Fact]
    public void Nothing_is_an_empty_picture() => Assert.Equal(default, Art.Find("nothing").Size);

    [Fact]
    public void A_picture_that_is_missing_is_reported_once_and_seen()
    {
        // The name differs from "fireorb" only in its capitals, so this also shows that case
        // counts.
        var missing = Art.Find("FireOrb");
        Expect("FireOrb");
        // The second search gives the same object, so the substitute is kept, while Has still
        // denies the name.
        Assert.Same(missing, Art.Find("FireOrb"));
        Assert.False(Art.Has("FireOrb"));
        using var canvas = new Canvas(24, 24);
        canvas.Paint(1, painter => painter.Draw(missing, missing.Anchor, Color.White));
        Assert.NotEqual(0, canvas[12, 5].Red);
    }
}
