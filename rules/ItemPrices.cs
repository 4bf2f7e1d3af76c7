using Com.Sorvik.Proto;

namespace Brindlecove.Rules;

/// <summary>What an item costs that the player has none of.</summary>
public static class ItemPrices
{
    /// <summary>The first price that a building of the player's opens, or that needs none; 0 when the item is not for sale.</summary>
    public static int For(IReadOnlyList<ItemGemPriceProto> prices, IEnumerable<int> buildings)
    {
        foreach (var structId in buildings)
            foreach (var price in prices)
                if (price.StructId == 0 || price.StructId == structId) return price.GemPrice;
        return 0;
    }
}
