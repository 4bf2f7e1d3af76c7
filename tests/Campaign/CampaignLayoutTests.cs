/*
 * Opens the campaign's pages and its map, lets them settle, and checks that they fit each screen
 * shape LayoutCheck tries. The last test moves the player's progress on and opens the map again to
 * see the road, the mist and the avatar follow.
 */
using Brindlecove.App;
using Engine;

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

    [Fact]
    public void Where_the_road_leads_now_the_mist_has_gone()
    {
        Show(Pages.Make("Map"));
        Robot.Wait("LEVEL 15");
        Assert.Equal(3, Clear());
        Robot.Press(Key.Escape);
        Robot.Run(1);
        // Tasks go up in twos: LEVEL 15 is task 30, so with 30 to 36 done the next one is task 38,
        // LEVEL 19.
        foreach (var task in new[] { 30, 32, 34, 36 }) TQQuestManager.instance!.taskDict[task] = true;
        TQPopupManager.Open(TQTaskMap.instance!.Node.Get<TQPopup>()!);
        Robot.Wait("LEVEL 19");
        Robot.Run(2);
        Assert.Equal(4, Clear());
        Assert.InRange((TQTaskMap.instance.taskButtons[38].Stand - TQMapAvatar.Instance!.Place).Length(), 0, 1); // the player's face has walked there

        // Counts the cities without mist anew on each call, hidden ones included if they are below
        // the map.
        static int Clear()
        {
            List<MapCity> cities = [];
            TQTaskMap.instance!.Node.GetAllBelow(cities);
            return cities.Count(city => city.IsOpen);
        }
    }
}
