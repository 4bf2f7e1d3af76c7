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
        Show(SamplePlayer.Make());
        Show(TownHud.Make());
        Robot.Tap("Goals");
        Robot.Wait("Popups/Goals");
        Assert.Equal("Goals", TQPopupManager.instance.top!.Node.Name);
    }
}
