/*
 * Builds four shop pages by name and, once each has run a while, checks the topmost popup's node
 * with LayoutCheck.
 */
using Brindlecove.App;

namespace Brindlecove.Tests.Shop;

public class ShopLayoutTests : GameTest
{
    [Theory]
    [InlineData("Claw")]
    [InlineData("RevealMany")]
    [InlineData("ShopFunds")]
    [InlineData("ShopGrabs")]
    public void It_fits_every_screen(string page)
    {
        Show(Pages.Make(page));
        Robot.Run(4);
        LayoutCheck.FitsEveryScreen(TQPopupManager.instance.top!.Node);
    }
}
