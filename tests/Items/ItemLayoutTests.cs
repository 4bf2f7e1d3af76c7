/*
 * Shows each named page for a second, then checks that the node of the popup on top fits every
 * screen.
 */
using Brindlecove.App;

namespace Brindlecove.Tests.Items;

public class ItemLayoutTests : GameTest
{
    [Theory]
    [InlineData("SpeedUp")]
    [InlineData("MissingCash")]
    [InlineData("MoreTokens")]
    [InlineData("MyItems")]
    [InlineData("Prize")]
    [InlineData("Factory")]
    public void Items_are_seen_whole_on_every_screen(string page)
    {
        Show(Pages.Make(page));
        Robot.Run(1);
        LayoutCheck.FitsEveryScreen(TQPopupManager.instance.top!.Node);
    }
}
