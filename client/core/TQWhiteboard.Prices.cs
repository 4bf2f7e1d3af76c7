using Com.Sorvik.Proto;

namespace Brindlecove;

// What things cost in gems, and how long offers last.
public static partial class TQWhiteboard
{
    const long Day = 86_400, MoneyTreeOffer = 5 * Day * 1000;

    /// <summary>Gems to finish something that takes so many seconds more; never free.</summary>
    public static int calculateGemConversionForTimeLeft(int seconds, bool allowFree) => GemsForSeconds(seconds);

    /// <summary>Gems for so much of a resource.</summary>
    public static int calculateGemConversionForResourceType(ResourceType type, int amount)
    {
        StartupResponseProto.Types.StartupConstants.Types.ResourceConversionConstantProto? lower = null, upper = null;
        foreach (var point in constants!.Rccp)
        {
            if (point.ResourceType != type) continue;
            if (point.ResourceAmt <= amount)
            {
                if (lower is null || point.ResourceAmt > lower.ResourceAmt) lower = point;
            }
            else if (upper is null || point.ResourceAmt < upper.ResourceAmt) upper = point;
        }
        var gems = lower is null || upper is null
            ? constants.GemsPerResource * amount
            : Between(amount, lower.ResourceAmt, upper.ResourceAmt, lower.NumGems, upper.NumGems);
        return Math.Max(1, Nearest(gems));
    }

    /// <summary>The item's gem price for the buildings that the player has; 0 when it has none.</summary>
    public static int priceForItemId(int itemId)
    {
        if (!TQDataManager.instance.staticItemPrices.TryGetValue(itemId, out var prices)) return 0;
        foreach (var structure in TQBuildingManager.UserStructsList)
            foreach (var price in prices)
                if (price.StructId == 0 || price.StructId == structure.StructId) return price.GemPrice;
        return 0;
    }

    /// <summary>
    /// Milliseconds that a sale lasts. Without a sale, of the money tree that new players are offered in their first five
    /// days: to the end of the player's current day, -1 when the offer is over.
    /// </summary>
    public static long timeLeftOnSale(SalesPackageProto? sale)
    {
        if (sale is not null) return sale.TimeEnd - TQUtil.timeNowMillis;
        var age = TQUtil.timeNowMillis - (localUser?.CreateTime ?? 0);
        return age >= MoneyTreeOffer ? -1 : (Day - age / 1000 % Day) * 1000;
    }

    public static long timeForMoneyTree => timeLeftOnSale(null);

    public static int noOfFreeSpinsForBoosterPack(int boosterPackId) => Quantity(ItemType.BoosterPack, boosterPackId);

    /// <summary>
    /// Between two points of the price curve the price rises evenly, elsewhere each whole minute has its price. A point that
    /// is hit exactly is neither below nor above.
    /// </summary>
    internal static int GemsForSeconds(long seconds)
    {
        StartupResponseProto.Types.StartupConstants.Types.SpeedUpConstantProto? below = null, above = null;
        foreach (var point in constants!.Sucp)
        {
            if (point.Seconds < seconds && (below is null || point.Seconds > below.Seconds)) below = point;
            if (point.Seconds > seconds && (above is null || point.Seconds < above.Seconds)) above = point;
        }
        var gems = below is null || above is null
            ? seconds / 60 * constants.MinutesPerGem
            : Between(seconds, below.Seconds, above.Seconds, below.NumGems, above.NumGems);
        return Math.Max(1, (int)MathF.Ceiling(gems));
    }

    static float Between(long at, int lower, int upper, int lowerGems, int upperGems) =>
        (float)(at - lower) / (upper - lower) * (upperGems - lowerGems) + lowerGems;

    static int Quantity(ItemType type, int staticDataId) =>
        TQItemManager.instance?.GetItemsForType(type, staticDataId, GameActionType.NoHelp).Sum(item => item.Quantity) ?? 0;
}
