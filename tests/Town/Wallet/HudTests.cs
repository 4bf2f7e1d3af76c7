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
        Robot.Tap("Build");
        Robot.Wait("Coming soon");
        TQPopupManager.instance.popups.buildingMenu = new Page("All the buildings").Node;
        Robot.Tap("Build");
        Robot.Wait("All the buildings");
        Assert.Same(TQPopupManager.instance.popups.buildingMenu.Get<TQPopup>(), TQPopupManager.instance.top);
    }
}
