/*
 * Checks where the message banner of TQSwapableErrorPopup comes to lie and when it may appear.
 * Messages are sent through the DisplayRedError and DisplayGreenError actions, the robot lets time
 * pass until the banner has settled, and Left and Right then measure it by its end caps. The
 * window size is set before the interface is first built, except where a later resize is the very
 * thing being tested.
 */
using Brindlecove.App;
using Engine;

namespace Brindlecove.Tests;

public class BannerTests : GameTest
{
    [Theory]
    [InlineData(1024, 768)]
    [InlineData(1280, 720)]
    [InlineData(2560, 1080)]
    public void A_long_message_stays_on_the_screen_and_off_the_timers(int width, int height)
    {
        Screen.Resize(width, height);
        Show(SampleTown.Make()).Children.Add(BuildersCorner.Make());
        Show(TQSwapableErrorPopup.Make());
        TQActionManager.Popup.DisplayRedError!("Defeat Single Player Level 6 \"The Private and the Hat\" to unlock the Laboratory");
        Robot.Run(0.6f);
        // The left cap must begin after the bar with the timers and before the right cap, which in
        // turn must end within the screen.
        Assert.InRange(Left("notendcapred"), Right("topbarbg"), Right("notendcapred#2"));
        Assert.InRange(Right("notendcapred#2"), 0, Ui.Screen.Right);
    }

    [Fact]
    public void An_open_window_keeps_its_tabs_in_sight()
    {
        Screen.Resize(1280, 800);
        new SheetWindow("Squads") { Children = { new TabRow { Tabs = { "Browse", "Create" } } } }.Open();
        Robot.Run(0.5f);
        TQActionManager.Popup.DisplayRedError!("Your squad needs a name that can be read from afar.");
        Robot.Run(0.6f);
        Assert.InRange(Left("notendcapred"), Right("Create"), Ui.Screen.Right);
        Assert.InRange(Right("notendcapred#2"), 0, Left("closebutton"));
    }

    [Fact]
    public void It_gives_way_to_the_tabs_of_a_window_that_opens_below_it()
    {
        Screen.Resize(1280, 800);
        _ = UiRoot.Instance;
        TQActionManager.Popup.DisplayRedError!("No room!");
        Robot.Run(0.6f);
        // Here the message is already showing when the window opens, so the banner has to move
        // aside by itself.
        new SheetWindow("Squads") { Children = { new TabRow { Tabs = { "Browse", "Create" } } } }.Open();
        Robot.Run(0.6f);
        Assert.InRange(Left("notendcapred"), Right("Create"), Ui.Screen.Right);
    }

    [Fact]
    public void In_a_window_that_has_grown_it_comes_and_goes_at_the_upper_edge()
    {
        Screen.Resize(1280, 720);
        _ = UiRoot.Instance;
        // The interface was built for 1280 by 720, so a banner that kept the old upper edge would
        // now appear well below the new one.
        Screen.Resize(960, 1080);
        TQActionManager.Popup.DisplayRedError!("No room!");
        Robot.Wait("No room!");
        Robot.Run(0.5f);
        Assert.InRange(Robot.Wait("No room!").Get<Widget>()!.WorldCorners[1].Y, Ui.Screen.Top - 100, Ui.Screen.Top);
        Robot.Run(4);
        Assert.False(Robot.Sees("No room!"));
    }

    [Fact]
    public void Whoever_fights_hears_the_news_of_the_town_afterwards()
    {
        Show(TQSwapableErrorPopup.Make());
        TQWhiteboard.currSceneType = SceneType.PUZZLE;
        TQActionManager.Popup.DisplayGreenError!("Plip has finished healing!");
        TQActionManager.Popup.DisplayRedError!("There is no hole in the board.");
        Robot.Wait("There is no hole in the board.");
        Robot.Run(4);
        // The town's message was sent first, yet it neither shows during the fight nor holds up
        // the one about the board. It is kept until the scene type is CITY again.
        Assert.False(Robot.Sees("Plip has finished healing!"));
        TQWhiteboard.currSceneType = SceneType.CITY;
        Robot.Wait("Plip has finished healing!");
    }

    /// <summary>
    /// Corner 0 lies on the left edge and corner 2 on the right; both are in world coordinates, as
    /// is Ui.Screen.
    /// </summary>
    static float Left(string picture) => Robot.Wait(picture).Get<Widget>()!.WorldCorners[0].X;

    static float Right(string picture) => Robot.Wait(picture).Get<Widget>()!.WorldCorners[2].X;
}
