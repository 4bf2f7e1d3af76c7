using Brindlecove.App;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove.Tests.Platforms;

/// <summary>Gems for offers, reminders, reviews and help, with the real server.</summary>
public class OfferTests : TownGame
{
    readonly FakeServices services = new();

    public OfferTests() => services.Install();

    [Fact]
    public async Task Gems_that_wait_are_claimed_once()
    {
        var me = TQWhiteboard.localMup!.UserUuid;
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
        Assert.Equal(1, TQPopupManager.instance.topLayer);
        Robot.Wait(static () => TQPopupManager.instance.topLayer == 0, "the panel to go");
        Assert.Equal((had, true), (Gems, Robot.Sees("CLAIM!")));
        Robot.Tap("FreeGems");
        Robot.Press(Key.Escape);
        Robot.Wait("FREE!");
        Robot.Wait(() => Gems == had + 25, "the gems");
        Restart();
        Assert.Equal((had + 25, true), (Gems, Robot.Sees("FREE!")));
    }

    [Fact]
    public void Whoever_leaves_is_reminded_of_what_will_be_done()
    {
        var gift = TQItemManager.instance!.SecretGiftTimeLeft / 1000;
        services.Reminders.Clear();
        TQNotificationManager.RegisterLocalNotifications();
        Assert.Contains(services.Reminders, told => told.Text.StartsWith("Your Secret Gift") && Math.Abs(told.Seconds - Math.Max(gift, 300)) <= 2);
        Assert.Equal([86400, 259200, 604800, 2592000], services.Reminders.Where(told => told.Text.StartsWith("Hey ")).Select(told => told.Seconds).Select(s => (s + 5) / 10 * 10));
        services.Reminders.Clear();
        TQNotificationManager.ToggleNotificationSettings();
        TQNotificationManager.RegisterLocalNotifications();
        Assert.Empty(services.Reminders);
    }
}
