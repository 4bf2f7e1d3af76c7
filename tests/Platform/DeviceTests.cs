/*
 * Covers the border between the game and the device in both directions: launch notices, push
 * messages, permissions, achievements, alerts, mail and the terms. FakeServices stands in for the
 * device, so a test sets its answers or grants, calls the game's static wrappers and reads what
 * the fake recorded. Much of the wrappers' state is static, so the tests set the values they start
 * from. Device.Opener catches pages that would be opened and is reset in Dispose.
 */
using Brindlecove.App;
using Engine;
using GameHub;
using Names = Brindlecove.Etcetera.Permissions;

namespace Brindlecove.Tests.Platforms;

/// <summary>What the device tells the game, and what the game hands on to it.</summary>
public sealed class DeviceTests : GameTest
{
    readonly FakeServices services = new();

    public DeviceTests() => services.Install();

    public override void Dispose()
    {
        Device.Opener = static _ => { };
        base.Dispose();
    }

    /// <summary>
    /// Only a JSON object replaces the stored notice, and it does so as a whole: a null scene gives
    /// null and not "old". Numbers are read as text, so 3 becomes "3". A list, half of a surrogate
    /// pair, text cut short and no text at all leave "old" standing.
    /// </summary>
    [Theory]
    [InlineData("""{"scene": "shop", "scene_section": 3}""", "shop", "3")]
    [InlineData("""{"scene": null}""", null, null)]
    [InlineData("""["scene"]""", "old", null)]
    [InlineData("""{"scene": "\ud800"}""", "old", null)]
    [InlineData("""{"scene": """, "old", null)]
    [InlineData(null, "old", null)]
    public void The_notice_that_opened_the_game_names_a_place_or_changes_nothing(string? carried, string? scene, string? section)
    {
        PushNotificationManager.LaunchNotification = new() { ["scene"] = "old" };
        services.LaunchText = carried;
        PushNotificationManager.CheckIfLaunchedViaNotification();
        Assert.Equal((scene, section), (PushNotificationManager.LaunchSceneName, PushNotificationManager.LaunchSceneSection));
        // The same text takes the second way in, under "aps". The old notice is put back first
        // because the call above may have replaced it.
        PushNotificationManager.LaunchNotification = new() { ["scene"] = "old" };
        PushNotificationManager.HandleReceivedAtLaunchEvent(new() { ["aps"] = carried });
        Assert.Equal((scene, section), (PushNotificationManager.LaunchSceneName, PushNotificationManager.LaunchSceneSection));
    }

    [Fact]
    public void A_registered_device_keeps_its_token_and_hears_notices()
    {
        var heard = new List<object?>();
        PushNotificationManager.Init();
        // A second Init must change nothing: one GCMReceiver node stands at the end, and each
        // notice is heard once.
        PushNotificationManager.Init();
        PushNotificationManager.OnNotificationReceived += payload => heard.Add(payload["gift"]);
        GCM.SetDeleteMessagesCallback(count => heard.Add(count));
        services.Answers = FakeServices.Mood.Failing;
        PushNotificationManager.Register();
        Assert.Equal("", PushNotificationManager.NotificationIdentifier);
        services.Answers = FakeServices.Mood.Well;
        PushNotificationManager.Register();
        Assert.Equal($"device of {GameConfig.PushSenderId}", PushNotificationManager.NotificationIdentifier);
        // Just the first message is a JSON object, so it alone raises the event. The others are
        // dropped without an error.
        foreach (var message in (string[])["""{"gift": 5}""", "gift", "[5]", ""]) services.Receiver!.OnMessage(message);
        services.Receiver!.OnDeleteMessages("12");
        services.Receiver.OnDeleteMessages("many");
        // The gift arrives as a long, hence 5L. A count of deleted messages that is no number,
        // such as "many", is told as 0.
        Assert.Equal([5L, 12, 0], heard);
        Assert.Single(Game.Root.Children, static node => node.Name == "GCMReceiver");
    }

    [Fact]
    public void Only_missing_permissions_are_asked_for_all_at_once()
    {
        // Grants all the basic permissions but the first one in the list, which is INTERNET.
        services.Granted.UnionWith(Names.BASIC_PERMISSIONS.Skip(1));
        Assert.True(Etcetera.IsAnyPermissionDenied(Names.INTERNET, Names.VIBRATE));
        // The first refusal is enough.
        Assert.Equal((Names.INTERNET, 0), (Names.DENIED_PERMISSIONS.Single(), Names.ALLOWED_PERMISSIONS.Count));
        Etcetera.RequestBasicPermissions();
        Etcetera.RequestAcctPermissions();
        // Each request names what is missing and not its whole list: INTERNET from the basic ones,
        // then GET_ACCOUNTS.
        Assert.Equal([Names.INTERNET, Names.GET_ACCOUNTS], services.Requested);
        Assert.Equal((true, false), (Names.IsGranted(Names.VIBRATE), Names.IsGranted(Names.RECORD_AUDIO)));
        services.Granted.UnionWith(Names.ALL_PERMISSIONS);
        Etcetera.RequestAllPermissions();
        // With everything granted there is nothing to ask for, so the count stays at two.
        Assert.Equal(2, services.Requested.Count);
    }

    [Fact]
    public void Achievements_count_for_whoever_is_logged_in()
    {
        var (account, told) = (GameHubManager.GooglePlay, new List<object>());
        Action<bool, string> hear = (success, _) => told.Add(success);
        account.OnLogin += hear;
        // Adding the same handler twice must leave it in the list once, which
        // LoginInvocationList=1 confirms below.
        account.OnLogin += hear;
        account.OnLogout += () => told.Add("out");
        // Nobody is logged in yet, so these 3 count in the game's own progress but are not sent to
        // the service.
        GameServices.Increment(GameServices.CashCollected, 3);
        services.Answers = FakeServices.Mood.Failing;
        // The second login runs inside the answer to the first. That gives the order checked at
        // the end: Failed, then Success and true from the inner login, and only then the false of
        // the outer one.
        account.Login(state =>
        {
            told.Add(state);
            services.Answers = FakeServices.Mood.Well;
            account.Login(again => told.Add(again));
        });
        GameServices.Increment(GameServices.CashCollected, 4);
        GameServices.Unlock(GameServices.TeamCenter);
        account.UpdateAchievement("half", 2.5f);
        // The service got the 4 counted after the login and not the earlier 3. A progress of 2.5
        // reaches it as 2.
        Assert.Equal((4, 1, 2), (services.Achievements[GameConfig.MoneyMakerId], services.Achievements[GameConfig.MakeOverId], services.Achievements["half"]));
        Assert.Contains("IsLoggedIn=True, State=Success, AssociatedPlayer=, Type=GooglePlayGames, LoginInvocationList=1]", $"{account}");
        GameHubManager.Logout();
        GameServices.Unlock(GameServices.Campaign);
        // The game's own progress is 3 + 4 = 7. The campaign was unlocked after the logout, so the
        // service still holds three achievements.
        Assert.Equal((7, 3, GameHubState.LoggedOut), (GameServices.Progress(GameServices.CashCollected), services.Achievements.Count, account.State));
        // An account that was replaced hears nothing more. Who asked is told before all others.
        GameHubManager.Init();
        ((IGamesService)services).SignOut();
        Assert.Equal([GameHubState.Failed, GameHubState.Success, true, false, "out"], told);
    }

    [Fact]
    public void Windows_of_the_device_are_those_of_the_game()
    {
        var (told, opened) = (new List<string>(), "");
        Device.Opener = page => opened = page.AbsoluteUri;
        Etcetera.ShowAlert("Storm", "It rains.", "Wait", "Leave", told.Add);
        Robot.Run(0.5f);
        Robot.Tap("Leave");
        Robot.WaitUntilGone("It rains.");
        Etcetera.ShowProgressDialog("Storm", "It pours.");
        Robot.Run(0.5f);
        // The second dialog takes over the first one's window and closes after its time of 1, then
        // calls back. The runs of 0.5 and 1.5 look at it before and after that moment.
        _ = new Job(Etcetera.ShowProgressDialog("Storm", "It still rains.", 1, () => told.Add("over")));
        Robot.Run(0.5f);
        Assert.True(Robot.Sees("Storm\nIt still rains."));
        Robot.Run(1.5f);
        Assert.Equal((0, "Leave over"), (TQPopupManager.instance.topLayer, string.Join(" ", told)));
        foreach (var address in (string[])["help@example.org", "help@example.org?attach=diary"])
            Etcetera.ShowEmailCompose(address, "Rain & wind", "<b>Wet</b>&amp;cold", isHTML: true);
        // Tags become spaces, the ends are trimmed and &amp; is turned back into & before
        // everything is escaped, so the body is "Wet &cold". The "attach" part of the second
        // address must not show up in the link.
        Assert.Equal("mailto:help@example.org?subject=Rain%20%26%20wind&body=Wet%20%26cold", opened);
    }

    [Fact]
    public void The_game_loads_on_when_the_terms_are_accepted()
    {
        var loading = new LoadingView();
        var terms = new TQTermsViewPopup(loading) { isTermsOpen = true };
        // The terms are attached as open before the view is shown, and this holds the progress
        // back until "Accept".
        loading.Components.Add(terms);
        Show(loading.Node);
        Assert.False(loading.Progress.Active);
        Robot.Tap("Accept");
        Assert.Equal((false, true, 1), (terms.isTermsOpen, loading.Progress.Active, Preferences.GetInt("ACCEPTED")));
    }
}
