using Brindlecove.App;

namespace Brindlecove.Tests.Campaign;

public class CampaignLayoutTests : GameTest
{
    [Theory, InlineData("Attacked"), InlineData("Events"), InlineData("EventsScientist")]
    public void Screens_hold_from_narrow_to_wide(string page)
    {
        Show(Pages.Make(page));
        Robot.Run(1);
        LayoutCheck.FitsEveryScreen(TQPopupManager.instance.top!.Node);
    }

    [Fact]
    public void Beside_the_road_there_is_room_for_a_level_on_every_screen()
    {
        Show(Pages.Make("Map"));
        Robot.Wait("Fight!");
        Robot.Run(1);
        LayoutCheck.FitsEveryScreen(TQTaskMap.instance!.switcher.Node);
    }
}
