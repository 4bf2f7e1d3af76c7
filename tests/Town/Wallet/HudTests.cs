using Brindlecove.App;
using Engine;

namespace Brindlecove.Tests;

public class HudTests : GameTest
{
    [Fact]
    public void It_fits_every_screen() => LayoutCheck.FitsEveryScreen(Show(TownHud.Make()));

    [Fact]
    public void Its_buttons_open_the_screens_that_are_there()
    {
        Show(TownHud.Make());
        Robot.Tap("Team");
        Robot.Wait("Coming soon");
        TQPopupManager.instance.popups.goonScreen = new Page("All the Zindles").Node;
        Robot.Tap("Team");
        Robot.Wait("All the Zindles");
        Assert.Same(TQPopupManager.instance.popups.goonScreen.Get<TQPopup>(), TQPopupManager.instance.top);
    }
}
