/*
 * Follows the gifts from waiting to collecting, and the offer to be told of the next one. Pass
 * moves time on until a gift is due, the tests tap it in the Hud, and nextRedeemGift shows which
 * comes next. Restart checks that the server has kept the same.
 */
using Brindlecove.App;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove.Tests.Items;

/// <summary>Gifts that wait, with the real server.</summary>
public class SecretGiftTests : TownGame
{
    static TQItemManager Mine => TQItemManager.instance!;

    [Fact]
    public void A_gift_is_there_in_time_and_the_next_one_takes_its_own()
    {
        Assert.Equal(3, Mine.secretGifts.Count);
        var (next, second) = (Mine.nextRedeemGift!, Mine.secretGifts[1]);
        Robot.Tap("Hud/Gift");
        Robot.Wait("Your secret Gift is not yet available.");
        // Stops a minute early, so that the time left after the restart can be checked before the
        // gift is ready.
        Pass(TimeSpan.FromSeconds(next.SecsTillCollection - 60));
        Restart();
        Assert.InRange(Mine.SecretGiftTimeLeft, 1, 60_000);
        Pass(TimeSpan.FromSeconds(60));
        var had = Mine.GetUserItemCount(next.Reward.StaticDataId);
        Robot.Tap("Hud/Gift");
        Robot.Run(0.5f);
        Robot.Tap("Collect");
        Robot.Wait(() => Mine.nextRedeemGift!.UisgUuid == second.UisgUuid, "the second gift");
        // Still three gifts: the collected one has been replaced at the end.
        Assert.Equal((3, had + next.Reward.Amt, false), (Mine.secretGifts.Count, Mine.GetUserItemCount(next.Reward.StaticDataId), Mine.CanGiftBeRedeemed));
        Restart();
        Assert.Equal((second.UisgUuid, had + next.Reward.Amt), (Mine.nextRedeemGift!.UisgUuid, Mine.GetUserItemCount(next.Reward.StaticDataId)));
        // The wait for the second begins when the first is collected, with half a minute allowed
        // for the restart.
        Assert.InRange(Mine.SecretGiftTimeLeft, second.SecsTillCollection * 1000L - 30_000, second.SecsTillCollection * 1000L);
    }

    [Fact]
    public void Whoever_has_had_two_is_asked_once_whether_to_be_told_of_the_next()
    {
        for (var gift = 1; gift <= 3; gift++)
        {
            Pass(TimeSpan.FromMilliseconds(Mine.SecretGiftTimeLeft + 1000));
            // Kept to notice by comparison when the next gift has moved up.
            var held = Mine.nextRedeemGift;
            Robot.Tap("Hud/Gift");
            Robot.Tap("Collect");
            Robot.Wait(() => Mine.nextRedeemGift != held, "the next gift");
            Robot.Run(0.5f);
            // The question must come after the second gift, and neither after the first nor the
            // third.
            Assert.Equal(gift == 2, Robot.Sees("Would you like to receive push notifications when your secret gift is ready?"));
            if (gift == 2) Robot.Tap("Yes");
        }
        // The news has to appear even with a window open.
        new SettingsWindow().Open();
        Pass(TimeSpan.FromMilliseconds(Mine.SecretGiftTimeLeft + 1000));
        Robot.Wait("Your Secret Gift just became available. Collect it now!");
    }
}
