using Com.Sorvik.Proto;

namespace Brindlecove;

// What things cost in gems, and how long offers last.
public static partial class TQWhiteboard
{
    const long Day = 86_400, MoneyTreeOffer = 5 * Day * 1000;

    /// <summary>Gems to finish something that takes so many seconds more; never free.</summary>
    public static int calculateGemConversionForTimeLeft(int seconds, bool allowFree) => GemPrices.ForSeconds(constants!, seconds);

    /// <summary>Gems for so much of a resource.</summary>
    public static int calculateGemConversionForResourceType(ResourceType type, int amount) => GemPrices.ForResource(constants!, type, amount);

    /// <summary>The item's gem price for the buildings that the player has; 0 when it has none.</summary>
    public static int priceForItemId(int itemId) => ItemPrices.For(records, itemId);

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

    static int Quantity(ItemType type, int staticDataId) =>
        TQItemManager.instance?.GetItemsForType(type, staticDataId, GameActionType.NoHelp).Sum(item => TQItemManager.instance.GetUsableCount(item.ItemId)) ?? 0;
}
