/*
 * Checks the moments at which the game asks its players for a review, a permission or the help of
 * friends, and whom it then reaches. The tests call the asking managers directly on a sample
 * player, tap the windows that follow with Robot and read what arrived in FakeServices. The clock
 * of TQRateUsManager and Device.Opener are static hooks that the review test replaces, so Dispose
 * puts harmless ones back.
 */
using Brindlecove.App;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove.Tests.Platforms;

/// <summary>When players are asked for something, and when not.</summary>
public sealed class AskingTests : GameTest
{
    const string Storage = Etcetera.Permissions.WRITE_EXTERNAL_STORAGE;

    readonly FakeServices services = new();

    public AskingTests()
    {
        services.Install();
        Show(SamplePlayer.Make());
        Game.Root.Add(new UWSNetworkManager { Enabled = false });
        Game.Root.GetOrAdd<TQHelpShiftHelper>();
    }

    public override void Dispose()
    {
        // Static hooks outlive the test object. A clock left at a fixed day would decide what
        // later tests see.
        TQRateUsManager.Now = static () => DateTime.Now;
        Device.Opener = static _ => { };
        base.Dispose();
    }

    [Fact]
    public void Players_are_asked_for_a_review_after_some_visits_and_then_on_Sundays()
    {
        var (day, opened) = (new DateTime(2026, 3, 4), "");
        Device.Opener = page => opened = $"{page}";
        // The lambda captures the variable and not its value, so each later assignment to day
        // moves the manager's clock.
        TQRateUsManager.Now = () => day;
        var asking = TQRateUsManager.instance!;
        asking.reviewPageURL = "https://example.org/review";
        Robot.Frames(1);
        // Every pause and return counts as a visit. The clock stands on a Wednesday, so the weekly
        // question has to stay silent as well.
        for (var visit = 0; visit < 3; visit++)
        {
            Assert.False(asking.ShowSessionRateUs() || asking.ShowWeeklyRateUsDisplay());
            Game.Pause(true);
            Game.Pause(false);
        }
        var won = TQWhiteboard.UserTasksCompletedList.ToList();
        // Enough visits alone do not bring the question: with no completed tasks it stays away,
        // and with the same tasks put back it comes at once. The copy in won is needed because
        // Clear empties the list itself.
        TQWhiteboard.UserTasksCompletedList.Clear();
        Assert.False(asking.ShowSessionRateUs());
        TQWhiteboard.UserTasksCompletedList.AddRange(won);
        Assert.True(asking.ShowSessionRateUs());
        Robot.Run(0.5f);
        Robot.Tap("Yes!");
        Assert.Equal("https://example.org/review", opened);
        Robot.WaitUntilGone("Rate Us");

        // Once each Sunday.
        bool[] asked = [.. Enumerable.Range(0, 28).Select(half =>
        {
            day = new DateTime(2026, 3, 4).AddHours(half * 12);
            return asking.ShowSessionRateUs() || asking.ShowWeeklyRateUsDisplay();
        })];
        // Each step is half a day from Wednesday midnight. Index 8 is four days on, the first
        // Sunday, and 22 is the Sunday after it. Indexes 9 and 23 are noon of those same Sundays
        // and must not ask again.
        Assert.Equal([8, 22], asked.Index().Where(static one => one.Item).Select(static one => one.Index));
        Robot.Run(0.5f);
        Robot.Tap("Not really");
        // Turning the review down opens a conversation with the support desk, which carries the
        // player's id.
        Assert.Equal(TQWhiteboard.localUser!.UserUuid, services.Conversation!["uuid"]);
    }

    [Fact]
    public void A_permission_is_explained_asked_for_and_then_left_to_the_settings()
    {
        var asking = Game.Root.GetOrAdd<AndroidPermissionManager>();
        asking.ManagePermission(Storage);
        Robot.Run(0.5f);
        Robot.Tap("Ok");
        Robot.Run(0.5f);
        // Single also fails if the device had been asked twice. The flag stays up because the fake
        // has not answered the request.
        Assert.Equal((Storage, true), (services.Requested.Single(), AndroidPermissionManager.IsRequestingPermission));
        // Refused, and asked for once more.
        asking.ManagePermission(Storage);
        Robot.Run(0.5f);
        Robot.Tap("Cancel");
        // After the refusal and the cancel, another call may leave neither a window nor a pending
        // request behind.
        asking.ManagePermission(Storage);
        Robot.Run(4);
        Assert.Equal((0, false), (TQPopupManager.instance.topLayer, AndroidPermissionManager.IsRequestingPermission));
    }

    /// <summary>
    /// A step counts only once more than its amount is spent: 50 still gives spender_1, 10000 gives
    /// spender_5000 and 10000.5 gives spender_10000. The lowest step differs, as anything above
    /// zero reaches it: 0.5 gives spender_1.
    /// </summary>
    [Theory]
    [InlineData(0, "")]
    [InlineData(0.5f, "spender_1")]
    [InlineData(50, "spender_1")]
    [InlineData(100, "spender_50")]
    [InlineData(10000, "spender_5000")]
    [InlineData(10000.5f, "spender_10000")]
    public void The_support_desk_knows_who_has_spent_how_much(float dollars, string tag) => Assert.Equal(tag, TQHelpShiftHelper.SpendingTag(dollars));

    [Fact]
    public void Friends_stand_under_their_letters_and_only_the_ticked_ones_are_asked()
    {
        // The player and the fake service must name the same account before Init runs.
        TQWhiteboard.localUser!.FacebookId = services.UserId = "me";
        Game.Root.GetOrAdd<TQFacebookManager>().Init();
        Robot.Frames(3);
        // This accepted invite is what keeps one friend off the list below.
        TQRequestManager.instance!.fbAcceptedRequestsFromMe.Add(new UserFacebookInviteForSlotProto { InviteUuid = "i", RecipientFacebookId = "1" });
        var residence = SampleTown.Find(704);
        residence.userStructProto!.FbInviteStructLvl = 1;
        TQHirePopup.Open(residence);
        Robot.Run(0.5f);
        Robot.Tap("Bunk Bed Engineer");
        Robot.Run(0.5f);
        Robot.Tap("AskFriends");
        Robot.Run(0.5f);
        // Alma helps already.
        Assert.Equal((true, true, false), (Robot.Sees("Letter A"), Robot.Sees("Ada Brook"), Robot.Sees("Alma Fern")));
        Robot.Tap("Players");
        Robot.Tap("Ada Brook");
        Robot.Tap("SendInvites");
        // Compares the order as well as the ids. Account 1, whose help is already accepted, must
        // not be among them.
        Assert.Equal(["2", "4", "6", "8"], services.Asked);
    }
}
