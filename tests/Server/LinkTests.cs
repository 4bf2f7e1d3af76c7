/*
 * Checks that a social account and a player belong to each other exclusively, and that earned gems
 * are paid by what the server has stored. Link and Claim send one request each and hand back the
 * answer, so each test reads as a series of attempts on the same players. The order matters,
 * because later attempts rely on what earlier ones linked or paid.
 */
using Brindlecove.Server;
using Com.Sorvik.Proto;
using static Com.Sorvik.Proto.EventProtocolRequest;

namespace Brindlecove.Tests.Server;

/// <summary>Players and their accounts elsewhere.</summary>
public class LinkTests : ServerTest
{
    static Task<SetFacebookIdResponseProto> Link(RawGame game, string id) =>
        game.Ask<SetFacebookIdResponseProto>(CSetFacebookIdEvent, new SetFacebookIdRequestProto { Sender = game.Sender, FbId = id });

    [Fact]
    public async Task A_social_account_has_one_player_and_a_player_one_account()
    {
        var (first, second) = (await Play(), await Play());
        Assert.Equal(ResponseStatus.Success, (await Link(first, "ann")).Status);
        Assert.Equal("ann", (await first.Take<UpdateClientUserResponseProto>()).Sender.FacebookId);
        // Repeating the same link is agreed to; only a different account is refused.
        Assert.Equal(ResponseStatus.Success, (await Link(first, "ann")).Status);
        Assert.Equal(ResponseStatus.FailOther, (await Link(first, "bob")).Status);
        var taken = await Link(second, "ann");
        Assert.Equal((ResponseStatus.FailFbIdExists, first.User.Name), (taken.Status, taken.Existing.Name));
        Assert.Equal(ResponseStatus.FailTooLong, (await Link(second, new string('x', 101))).Status);
        Assert.Equal(ResponseStatus.FailNoContentSent, (await Link(second, "")).Status);
        // Whoever says the account at the next start is its player, on any device.
        Assert.Equal(first.Id, (await (await Connect()).Start(new() { FbId = "ann" })).Sender.UserUuid);
    }

    [Fact]
    public async Task Earned_gems_are_paid_once_and_only_to_who_earned_them()
    {
        var (me, other) = (await Play(), await Play());
        // The tag holds the number of gems as text, here 20 and 5.
        UnclaimedRewardProto[] earned = [new() { Token = "a", Tag = "20" }, new() { Token = "b", Tag = "5" }];
        await Server.Do(turn => turn.PlayerOf(me.Id).Presents.UnclaimedRewards.Add(earned));
        Assert.Equal((0, 0), await Claim(other, earned[0]));
        // Token a is sent twice but pays its 20 once, and the unknown token c adds nothing. One
        // reward, b, is left.
        Assert.Equal((20, 1), await Claim(me, earned[0], earned[0], new() { Token = "c", Tag = "999" }));
        Assert.Equal((0, 1), await Claim(me, earned[0]));
        // The amount comes from the stored reward, so the claimed 1000 still pays 5.
        Assert.Equal((5, 0), await Claim(me, new UnclaimedRewardProto { Token = "b", Tag = "1000" }));
        var again = await Play(me.Device);
        // No update was taken meanwhile, so me.User still has the balance from the first start: 20
        // + 5 = 25 more is expected.
        Assert.Equal(me.User.Gems + 25, again.User.Gems);
    }

    /// <summary>
    /// Even a claim that pays nothing must be answered with success; only the amounts tell the
    /// difference.
    /// </summary>
    static async Task<(int Gems, int Left)> Claim(RawGame game, params UnclaimedRewardProto[] rewards)
    {
        var reply = await game.Ask<EarnFreeDiamondsResponseProto>(CEarnFreeDiamondsEvent, new EarnFreeDiamondsRequestProto { Sender = game.Sender, UnclaimedRewards = { rewards } });
        Assert.Equal(ResponseStatus.Success, reply.Status);
        return (reply.Rewards.Gems, reply.UnclaimedRewards.Count);
    }
}
