using Com.Sorvik.Proto;

namespace Brindlecove.Server;

/// <summary>What the store offers a player besides gems: two things that everybody can have once, and those of the week.</summary>
static class Offers
{
    const int EachWeek = 2;
    const long Day = 86_400_000, Week = 7 * Day, EachVisit = Day / 3;

    // Weeks begin on Monday, and the first day of all was a Thursday.
    const long FirstMonday = -3 * Day;

    /// <summary>Has no end, and is had by its product: a second one would bring another builder every month.</summary>
    public static bool IsOneTime(SalesPackageProto offer) => offer.Name is "StarterBuilder" or "HighRoller";

    /// <summary>The first one greets the player, so it is another one at each time of day.</summary>
    public static IEnumerable<SalesPackageProto> For(Turn turn, Player player)
    {
        var offers = All(turn, player).Select(offer => Shown(turn, player, offer)).ToList();
        var first = offers.ElementAtOrDefault((int)(Math.Max(0, turn.Now - player.User.CreateTime) / EachVisit % Math.Max(1, offers.Count)));
        return offers.OrderByDescending(offer => offer == first);
    }

    /// <summary>Without its presents for squad mates when there is nobody to get them.</summary>
    /// <param name="offer">A copy, which is changed.</param>
    public static SalesPackageProto Shown(Turn turn, Player player, SalesPackageProto offer)
    {
        if (!Presents.TakersFrom(turn, player).Any())
            foreach (var item in offer.Sdip.Where(static item => item.Reward.Typ == RewardProto.Types.RewardType.Gift).ToList()) offer.Sdip.Remove(item);
        return offer;
    }

    static IEnumerable<SalesPackageProto> All(Turn turn, Player player)
    {
        var (all, bought, week) = (turn.Content.Own.SalesPackages, player.Get<Purchases>().Orders, (turn.Now - FirstMonday) / Week);
        var weekly = all.Where(static offer => !IsOneTime(offer)).ToList();
        foreach (var offer in all.Where(IsOneTime))
            if (!bought.Any(order => order.Product == offer.SalesProductId)) yield return new(offer) { Uuid = $"{offer.SalesPackageId}" };
        for (var i = 0; i < Math.Min(EachWeek, weekly.Count); i++)
        {
            var offer = new SalesPackageProto(weekly[(int)((week * EachWeek + i) % weekly.Count)]) { TimeStart = FirstMonday + week * Week, TimeEnd = FirstMonday + (week + 1) * Week };
            offer.Uuid = $"{offer.SalesPackageId}/{week}";
            if (!bought.Any(order => order.Offer == offer.Uuid && order.Product == offer.SalesProductId)) yield return offer;
        }
    }
}
