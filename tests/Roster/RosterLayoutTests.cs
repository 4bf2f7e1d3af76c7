using Brindlecove.App;

namespace Brindlecove.Tests;

public class RosterLayoutTests : GameTest
{
    [Theory]
    [InlineData("Team")]
    [InlineData("TeamWithGuest")]
    [InlineData("Sell")]
    [InlineData("Heal")]
    [InlineData("Enhancing")]
    [InlineData("Evolve")]
    [InlineData("MiniJobs")]
    [InlineData("MiniJobsDone")]
    [InlineData("Research")]
    public void The_zindle_screen_holds_from_narrow_to_wide(string page)
    {
        Show(Pages.Make(page));
        Robot.Run(0.5f);
        LayoutCheck.FitsEveryScreen(TQGoonScreen.instance!.Node);
    }
}
