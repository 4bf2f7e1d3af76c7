using Com.Sorvik.Proto;
using static Com.Sorvik.Proto.ResponseStatus;

namespace Brindlecove.Server;

/// <summary>Gifts from squad mates. What is in one is drawn when it is sent, and paid when it is collected in time.</summary>
static class Presents
{
    /// <summary>Each mate who plays this game gets one, but not whoever gives it.</summary>
    public static void Send(Turn turn, Player giver, int giftId)
    {
        if (turn.Content.Find<GiftProto>(giftId) is not { } kind) return;
        var contents = turn.Content.Own.GiftRewards.Where(gift => gift.GiftId == giftId).SelectMany(gift => gift.Rewards).ToList();
        if (contents.Count == 0) return;
        foreach (var mate in TakersFrom(turn, giver))
        {
            // More than a whole squad gives in a day would come from players who are made up for it.
            if (!mate.MayStill(turn, "present", turn.Content.Constants.ClanConstants.MaxClanSize, Limits.Day)) continue;
            var gift = new UserGiftProto
            {
                UgUuid = $"{Guid.NewGuid()}", ReceiverUserUuid = mate.Id, GifterUser = giver.Short, Gift = kind, TimeReceived = turn.Now, Reward = contents[turn.Chance.Next(contents.Count)],
            };
            mate.Presents.UserGifts.Add(gift);
            turn.Push(mate.Id, new ReceivedGiftResponseProto { Sender = giver.Short, Scope = ChatScope.Private, UserGifts = { gift.Clone() } });
        }
    }

    public static IEnumerable<Player> TakersFrom(Turn turn, Player giver) =>
        Squad.Of(turn, giver) is not { } squad ? [] : squad.Members.Select(entry => turn.PlayerOf(entry.UserUuid)).Where(mate => mate != giver && !mate.User.IsFake);

    /// <summary>Asked again because no answer came: it has been paid, and the totals are today's.</summary>
    public static CollectGiftResponseProto Collect(Turn turn, CollectGiftRequestProto request)
    {
        var (player, rewards) = (turn.Player, new Rewards(turn));
        var gifts = request.UgUuids.Distinct().Select(id => player.Presents.UserGifts.FirstOrDefault(gift => gift.UgUuid == id) ?? throw new Refusal(FailDoesntExist)).ToList();
        Refusal.If(gifts.Exists(gift => !gift.HasBeenCollected && IsExpired(gift, turn.Now - Timers.Grace)), FailExpired);
        foreach (var gift in gifts)
        {
            if (gift.HasBeenCollected) rewards.Tell(gift.Reward);
            else rewards.Grant(gift.Reward);
            gift.HasBeenCollected = true;
        }
        return new() { Status = Success, Sender = request.Sender, Reward = rewards.Granted };
    }

    /// <summary>Games ask for it at every start, whatever their list says: what can still be collected stays.</summary>
    public static DeleteGiftResponseProto Delete(Turn turn, DeleteGiftRequestProto request)
    {
        var (all, named) = (turn.Player.Presents.UserGifts, request.ExpiredGifts.Select(gift => gift.UgUuid).ToHashSet());
        foreach (var gift in all.Where(gift => named.Contains(gift.UgUuid) && (gift.HasBeenCollected || IsExpired(gift, turn.Now))).ToList()) all.Remove(gift);
        return new() { Status = Success };
    }

    /// <summary>Givers are told as they are today.</summary>
    public static void Renew(Turn turn, Player player)
    {
        foreach (var gift in player.Presents.UserGifts)
            if (turn.FindPlayer(gift.GifterUser.UserUuid) is { } giver) gift.GifterUser = giver.Short;
    }

    static bool IsExpired(UserGiftProto gift, long now) => gift.TimeReceived + gift.Gift.HoursUntilExpiration * Limits.Hour <= now;
}
