/*
 * Checks what the game tells the server when it is paused, resumed or closed, and how it reacts to
 * messages the server sends unasked. The constructor brings the game into town against a peer that
 * records requests. The tests then count the logouts and startups in that record, or push a
 * message and look at the screen.
 */
using Brindlecove.App;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove.Tests.Connection;

public class LifeTests : PeerTest
{
    int Logouts => peer.Requests.OfType<LogoutRequestProto>().Count();

    int Starts => peer.Requests.OfType<StartupRequestProto>().Count();

    /// <summary>
    /// xUnit makes a new instance for each test, so the counts begin afresh. This start is the
    /// first, which is why a return is waited for as Starts == 2.
    /// </summary>
    public LifeTests() => StartInTown();

    [Fact]
    public void The_player_logs_out_in_the_background_and_starts_over_when_coming_back()
    {
        Game.Pause(true);
        Robot.Wait(() => Logouts == 1, "the logout");
        // Gives a message about trouble time to appear, since the logout must not look like a lost
        // connection.
        Robot.Run(1);
        Assert.False(Robot.Sees(Trouble));
        Game.Pause(false);
        Robot.Wait(() => Starts == 2, "the second start");
        Robot.Wait(InTown);
        Assert.Equal(1, Logouts);
    }

    [Fact]
    public void A_page_outside_the_game_is_only_a_short_trip()
    {
        ZIVLoader.instance!.is_showingWebView = true;
        Game.Pause(true);
        Game.Pause(false);
        Robot.Run(1);
        // No logout and no second start, and the mark for the open page is cleared on return.
        Assert.Equal((0, 1, false), (Logouts, Starts, ZIVLoader.instance.is_showingWebView));
    }

    [Fact]
    public void The_end_of_the_program_logs_out()
    {
        Game.Quit();
        // Watches the record for up to five seconds without running frames, as the game has
        // already quit.
        Assert.True(SpinWait.SpinUntil(() => Logouts == 1, 5000));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Playing_elsewhere_offers_to_come_back(bool isThisDevice)
    {
        // This device's own id is sent in upper case and must still be recognised, in which case
        // nothing is offered.
        peer.Push(109, new ForceLogoutResponseProto { Udid = isThisDevice ? Device.Id.ToUpperInvariant() : "another" });
        Robot.Run(1);
        if (isThisDevice)
        {
            Assert.False(Robot.Sees("Reconnect?"));
            return;
        }
        Robot.Wait("Reconnect?");
        Robot.Tap("Reconnect");
        Robot.Wait(() => Starts == 2, "the second start");
    }

    [Fact]
    public void The_people_who_run_the_game_can_say_something()
    {
        peer.Push(105, new SendAdminMessageResponseProto { Message = "Free cake at noon" });
        Robot.Wait("Free cake at noon");
        Robot.Tap("OK");
        Robot.WaitUntilGone("Free cake at noon");
    }
}
