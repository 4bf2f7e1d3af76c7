namespace Brindlecove.Rules;

/// <summary>What an item costs that the player has none of.</summary>
public static class ItemPrices
{
    /// <summary>Gems: the first price that a building of the player's opens, or that needs none; 0 when the item is not for sale.</summary>
    public static int For(IPlayerRecords player, int itemId)
    {
        var prices = player.Data.ItemPrices(itemId);
        foreach (var building in player.Buildings)
            foreach (var price in prices)
                if (price.StructId == 0 || price.StructId == building.StructId) return price.GemPrice;
        return 0;
    }
}
