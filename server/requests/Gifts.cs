/*
 * Collect hands over the next gift once its wait is over, restarts the clock and lets Fill top up
 * the row. Both work on the player's held gifts and on LastSecretGiftCollectTime, where zero marks
 * a player for whom the clock has not started. Fill returns just the gifts it added, which Collect
 * passes on in its answer.
 */
using Com.Sorvik.Proto;

namespace Brindlecove.Server;

/// <summary>Gifts that wait to be collected, one after the other.</summary>
static class Gifts
{
    public static RedeemSecretGiftResponseProto Collect(Turn turn, RedeemSecretGiftRequestProto request)
    {
        var (player, held) = (turn.Player, turn.Player.Items.Gifts);
        var next = SecretGifts.Next(held);
        Refusal.If(next is null || request.UisgUuid.Count != 1 || request.UisgUuid[0] != next.UisgUuid, ResponseStatus.FailDoesntExist);
        Refusal.If(SecretGifts.Left(next!, player.User.LastSecretGiftCollectTime, turn.Now) > Timers.Grace, ResponseStatus.FailNotComplete);
        held.Remove(next);
        // Set before Fill runs, which would otherwise take a zero here for a new player.
        player.User.LastSecretGiftCollectTime = turn.Now;
        return new() { Status = ResponseStatus.Success, Reward = new Rewards(turn).Grant(next!.Reward).Granted, NuGifts = { Fill(turn, player) } };
    }

    /// <summary>Sees to it that a player always has some to look forward to. The first ones are those that take the least time.</summary>
    public static List<UserSecretGiftProto> Fill(Turn turn, Player player)
    {
        var (held, kinds, added) = (player.Items.Gifts, turn.Content.Own.SecretGifts, new List<UserSecretGiftProto>());
        var isNew = player.User.LastSecretGiftCollectTime == 0;
        if (isNew) player.User.LastSecretGiftCollectTime = turn.Now;
        while (held.Count < turn.Content.Own.NewPlayer.SecretGiftsHeld && kinds.Count > 0)
        {
            // A new player gets the kinds in their listed order, starting over when they run out:
            // with 3 kinds and none held, 5 gifts take 0, 1, 2, 0, 1. Each CreateTime is later
            // than those already held, so a batch made at 1000 gets 1000, 1001, 1002.
            var gift = new UserSecretGiftProto(kinds[isNew ? held.Count % kinds.Count : turn.Chance.Next(kinds.Count)])
            {
                UisgUuid = $"{Guid.NewGuid()}", UserUuid = player.Id, CreateTime = Math.Max(turn.Now, held.Select(other => other.CreateTime + 1).DefaultIfEmpty().Max()),
            };
            held.Add(gift);
            added.Add(gift);
        }
        return added;
    }
}
