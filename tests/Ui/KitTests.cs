/*
 * Paints the kit page into a picture that can be looked at, and has LayoutCheck fit two screens to
 * different sizes.
 */
using Brindlecove.App;
using Engine;

namespace Brindlecove.Tests;

public class KitTests : GameTest
{
    [Fact]
    public void Every_piece_is_on_one_picture()
    {
        Screen.Resize(2272, 1280);
        Show(KitPage.Make());
        // Nothing is asserted about the picture; the test fails only if something throws.
        Robot.Run(0.3f);
        Robot.Save(Path.Combine(AppContext.BaseDirectory, "pictures", "kit.png"));
    }

    [Theory]
    [InlineData("KitShop")]
    [InlineData("KitUpgrade")]
    public void Screens_hold_from_narrow_to_wide(string page) => LayoutCheck.FitsEveryScreen(Show(Pages.Make(page)));
}
