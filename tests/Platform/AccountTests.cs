/*
 * Plays through linking a town with a social network account by tapping the settings window with
 * Robot, while FakeServices plays the network and the game server is real. The mood in
 * services.Answers decides how the next login ends, and each test then waits for the static
 * managers to show the outcome. Those managers and services.UserId are the shared state, and
 * Restart shows what of it outlasts a new start of the game. NoServiceTests installs no fake, and
 * checks that the buttons and launch popups stay away.
 */
using Brindlecove.App;
using Com.Sorvik.Proto;
using Engine;
using Mood = Brindlecove.App.FakeServices.Mood;

namespace Brindlecove.Tests.Platforms;

/// <summary>Logging in to a social network and linking the town with that account, with the real server.</summary>
public class AccountTests : TownGame
{
    const string Login = "SaveProgress";

    readonly FakeServices services = new();

    public AccountTests()
    {
        services.Install();
        // The tests of silent services and dropped answers need the game to give up soon: the one
        // for moods runs only 0.5 and then 1.5 after the taps before it expects both logins to be
        // over.
        Platform.Patience = 1;
    }

    /// <summary>
    /// Read anew at each use, so it follows the player through Restart and the loading of another
    /// town. Keep the value in a local to compare before and after.
    /// </summary>
    static string Me => TQWhiteboard.localMup!.UserUuid;

    static void OpenSettings()
    {
        new SettingsWindow().Open();
        Robot.Run(0.5f);
    }

    /// <summary>Somebody else's town belongs to this account.</summary>
    async Task<string> Occupy(string account)
    {
        // A second, bare connection starts as a player with this account, so the server has a town
        // for it before the test logs in. The connection closes on return, and the id returned is
        // what Me must become after "Load".
        await using var other = await Tests.Server.RawGame.Connect(Server.Address);
        return (await other.Start(new() { FbId = account })).Sender.UserUuid;
    }

    [Fact]
    public void A_free_account_is_linked_and_names_the_town_from_then_on()
    {
        // The first try fails, and the second one links as well.
        services.Answers = Mood.Failing;
        OpenSettings();
        Robot.Tap(Login);
        Robot.Run(0.2f);
        Assert.Equal("", TQFacebookManager.accountOfPlayer);
        services.Answers = Mood.Well;
        Robot.Tap(Login);
        Robot.Wait(static () => TQFacebookManager.FacebookId == "me", "the link");
        Robot.Run(0.5f);
        // The link must also leave no window open and the clock running at full speed.
        Assert.Equal((true, 0, 1f), (TQFacebookManager.hasFacebook, TQPopupManager.instance.topLayer, Time.Scale));
        var town = Me;
        // With the user gone from the fake service, the "me" seen after the restart does not come
        // from a login there.
        services.UserId = null;
        Restart();
        Assert.Equal((town, "me"), (Me, TQFacebookManager.accountOfPlayer));
        OpenSettings();
        Assert.False(Robot.Sees(Login));
    }

    [Fact]
    public async Task An_account_of_another_town_changes_nothing_until_the_player_agrees()
    {
        // The tuple is evaluated from left to right, so the player's own id is taken before the
        // other town is made.
        var (mine, theirs) = (Me, await Occupy("me"));
        OpenSettings();
        Robot.Tap(Login);
        Robot.Wait("Account Already Used");
        // The connection is lost while the question stands there.
        Restart();
        Assert.Equal((mine, false), (Me, TQFacebookManager.hasFacebook));

        // Whoever is logged in without a link still has the button, and is asked again.
        OpenSettings();
        Robot.Tap(Login);
        Robot.Wait("Account Already Used");
        Robot.Run(0.5f);
        Robot.Tap("No");
        Robot.Run(0.5f);
        Restart();
        // "No" also logs the player out of the service: UserId is null.
        Assert.Equal((mine, null), (Me, services.UserId));

        OpenSettings();
        Robot.Tap(Login);
        Robot.Wait("Account Already Used");
        Robot.Run(0.5f);
        Robot.Tap("Load");
        Robot.Wait(() => Me == theirs, "the other town");
        WaitForTown();
    }

    [Fact]
    public void A_link_that_the_server_refuses_or_never_answers_is_tried_again()
    {
        // Each fault is set just before one attempt and is expected to be spent on it, since the
        // login after the loop succeeds with nothing reset.
        foreach (var harm in (Action[])[() => Server.Faults.Refuse(EventProtocolRequest.CSetFacebookIdEvent), () => Server.Faults.Drop(EventProtocolRequest.CSetFacebookIdEvent)])
        {
            harm();
            OpenSettings();
            Robot.Tap(Login);
            Robot.Wait("Your account could not be linked. Please try again.");
            Robot.Wait(static () => TQPopupManager.instance.topLayer == 0, "the settings to close");
            // A link that fails at the server ends the service's login too, so the next tap begins
            // from the start.
            Assert.Equal((null, false), (services.UserId, TQFacebookManager.hasFacebook));
        }
        OpenSettings();
        Robot.Tap(Login);
        Robot.Wait(static () => TQFacebookManager.hasFacebook, "the link");
    }

    [Theory]
    [InlineData(Mood.Failing)]
    [InlineData(Mood.Silent)]
    public void A_service_that_does_not_answer_holds_nobody_up(Mood mood)
    {
        services.Answers = mood;
        OpenSettings();
        Robot.Tap(Login);
        // The second login is tapped while the first may still be open, and Escape then closes the
        // window over both. Neither flag may stay set, nor may the time stand still.
        Robot.Tap("GamesLogin");
        Robot.Press(Key.Escape);
        Robot.Run(0.5f);
        OpenSettings();
        Robot.Run(1.5f);
        Assert.Equal((1f, false, false), (Time.Scale, TQFacebookManager.showingFacebookLoginPopup, TQGooglePlayConnectButton.IsShowingPlayGames));
        services.Answers = Mood.Well;
        Robot.Tap("GamesLogin");
        Robot.Wait("Logout");
        Robot.Tap(Login);
        Robot.Wait(static () => TQFacebookManager.hasFacebook, "the link");
        // Somebody who had linked an account starts all the same.
        (services.Answers, services.UserId) = (mood, null);
        Restart();
    }
}

/// <summary>The game as it ships: there are no such services.</summary>
public class NoServiceTests : TownGame
{
    [Fact]
    public void Nothing_leads_nowhere_and_a_stored_login_does_not_keep_the_game_from_starting()
    {
        Preferences.Set(TQFacebookManager.FB_KEY, 1);
        Preferences.Set("sess_cnt_key", 50);
        Restart();
        new SettingsWindow().Open();
        Robot.Run(0.5f);
        // Proves that the window is open, without which the two missing buttons would mean
        // nothing.
        Assert.True(Robot.Sees("Notifications"));
        Assert.False(Robot.Sees("Save progress") || Robot.Sees("Games"));
        TQUIManager.instance!.ShowAppLaunchPopups();
        Robot.Run(0.5f);
        Assert.False(Robot.Sees("Rate Us") || Robot.Sees("Save Your Town"));
        Assert.Equal(0, Preferences.GetInt("did_shw_rate"));
    }
}
