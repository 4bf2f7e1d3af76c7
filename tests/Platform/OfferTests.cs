/*
 * Checks gems that wait on the server and the reminders left with the device, both in a town
 * played against the real server. The gem test writes unclaimed rewards into the player's record,
 * restarts so that the game loads them, and then claims them through failures until one claim
 * succeeds. The reminder test starts an upgrade and a clearing, registers the notifications and
 * compares the times that FakeServices recorded with those still left in the town.
 */
using Brindlecove.App;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove.Tests.Platforms;

/// <summary>Gems for offers, with the real server.</summary>
public class OfferTests : TownGame
{
    readonly FakeServices services = new();

    public OfferTests() => services.Install();

    [Fact]
    public async Task Gems_that_wait_are_claimed_once()
    {
        var me = TQWhiteboard.localMup!.UserUuid;
        // Changes the player's record on the server itself. The running game learns of it only
        // through the restart that follows. The tags 20 and 5 are the gems, hence the 25 expected
        // later.
        await Server.Do(turn =>
        {
            var player = turn.PlayerOf(me);
            player.Presents.UnclaimedRewards.Add([new() { Token = "a", Tag = "20" }, new() { Token = "b", Tag = "5" }]);
            player.Quests.UserAchievements.Add(new UserAchievementProto { AchievementId = 1002, IsComplete = true, IsRedeemed = true });
        });
        Restart();
        Assert.Equal(me, services.OffersFor);
        Robot.Wait("CLAIM!");
        var had = Gems;
        Platform.Patience = 1;
        // Refused, and never answered: they still wait.
        Server.Faults.Refuse(EventProtocolRequest.CEarnFreeDiamondsEvent);
        Robot.Tap("FreeGems");
        Robot.Wait("Your gems could not be claimed. Please try again.");
        Robot.Wait(static () => TQPopupManager.instance.topLayer == 0, "the panel to go");
        Server.Faults.Drop(EventProtocolRequest.CEarnFreeDiamondsEvent);
        Robot.Tap("FreeGems");
        Robot.Run(0.5f);
        // A dropped answer still leaves the panel standing after 0.5. It goes by itself once
        // patience runs out, and the gems can still be claimed.
        Assert.Equal(1, TQPopupManager.instance.topLayer);
        Robot.Wait(static () => TQPopupManager.instance.topLayer == 0, "the panel to go");
        Assert.Equal((had, true), (Gems, Robot.Sees("CLAIM!")));
        Robot.Tap("FreeGems");
        // Closing the panel right after the tap must not lose the claim that is already on its
        // way.
        Robot.Press(Key.Escape);
        Robot.Wait("FREE!");
        Robot.Wait(() => Gems == had + 25, "the gems");
        Restart();
        // After the restart the amount comes from the server: the 25 gems were stored there, and
        // added once.
        Assert.Equal((had + 25, true), (Gems, Robot.Sees("FREE!")));
    }

    [Fact]
    public void Whoever_leaves_is_reminded_of_all_that_runs()
    {
        Town.SetSelectedBuilding(Find("Town Hall"));
        Robot.Tap("TaskBar/Upgrade");
        Robot.Wait("Ready for Upgrade!");
        Robot.Run(0.5f);
        Robot.Tap("UpgradePopup/600");
        // Each job takes one builder, so the count falling to 1 and then 0 shows that both are
        // under way before reminders are registered.
        Robot.Wait(static () => Town.buildersAvailable == 1, "the upgrade to begin");
        var tree = Town.obstacles.Select(static building => building.obstacle!).MinBy(static obstacle => obstacle.obstacle.Cost)!;
        tree.StartRemove();
        Robot.Wait(static () => Town.buildersAvailable == 0, "the clearing to begin");

        TQNotificationManager.RegisterLocalNotifications();
        // These two are in milliseconds and are divided down, while the tree's secsLeft below is
        // already in seconds.
        var (hall, gift) = (Find("Town Hall").upgrade.timeRemaining / 1000, TQItemManager.instance!.SecretGiftTimeLeft / 1000);
        // Check takes at least 300 seconds and allows 2 either way for time that passes meanwhile:
        // 120 left is expected between 298 and 302, and 4000 between 3998 and 4002. Single also
        // fails if a text was registered twice.
        Check("Your Level 2 Town Hall has finished building.", hall);
        Check($"Your obstacle {tree.obstacle.Name} has been removed.", tree.secsLeft);
        Check("Your Secret Gift just became available. Collect it now!", gift);
        Check($"Hey {TQWhiteboard.localUser!.Name}, come back! Your Heroes need a leader!", 86400);

        // The earlier reminders must go first, or the list could not show that registering adds
        // none while the setting is off.
        services.Reminders.Clear();
        TQNotificationManager.ToggleNotificationSettings();
        TQNotificationManager.RegisterLocalNotifications();
        Assert.Empty(services.Reminders);

        // What is nearly done is told in five minutes.
        void Check(string text, long seconds) => Assert.InRange(services.Reminders.Single(told => told.Text == text).Seconds, Math.Max(300, seconds) - 2, Math.Max(300, seconds) + 2);
    }
}
