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
}
