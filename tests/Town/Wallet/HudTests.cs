/*
 * Checks that the Hud fits the screens LayoutCheck tries and that each listed button opens the
 * popup of the given name, with a sample player in place of a server.
 */
using Brindlecove.App;
using Engine;

namespace Brindlecove.Tests;

public class HudTests : GameTest
{
    [Fact]
    public void It_fits_every_screen() => LayoutCheck.FitsEveryScreen(Show(TownHud.Make()));

    [Theory]
    [InlineData("Battle", "AttackMap")]
    [InlineData("Hatch", "Shop")]
    [InlineData("Goals", "Goals")]
    [InlineData("Team", "Zindles")]
    [InlineData("Build", "Shop")]
    [InlineData("Player", "Settings")]
    public void Its_buttons_open_their_screens(string button, string screen)
    {
        Show(SamplePlayer.Make());
        Show(TownHud.Make());
        Robot.Tap($"Hud/{button}");
        // Above 0, a popup is open and top can be read.
        Robot.Wait(() => TQPopupManager.instance.topLayer > 0, screen);
        Assert.Equal(screen, TQPopupManager.instance.top!.Node.Name);
    }
}
