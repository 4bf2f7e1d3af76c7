using System.Text.Json;
using System.Text.Json.Serialization;
using Engine;

namespace Brindlecove;

/// <summary>What the store sells and for how much, as it ships with the game. The server reads the same file.</summary>
sealed record PriceList(int PlayMoneyPerMonth, IReadOnlyList<PriceList.Product> Products)
{
    public sealed record Product(string ProductId, string Title, string Price, string Description, [property: JsonPropertyName("price_currency_code")] string CurrencyCode)
    {
        public StoreProduct AsSold => new(ProductId, Title, Price, Description, CurrencyCode);
    }

    /// <summary>Empty, with a word in the log, when it cannot be read.</summary>
    public static PriceList Read()
    {
        try
        {
            if (JsonSerializer.Deserialize<PriceList>(Resources.Text("TextAssets/IapJson") ?? "", JsonSerializerOptions.Web) is { Products: not null } list) return list;
        }
        catch (JsonException error) { TQUtil.LogError($"The price list cannot be read: {error.Message}"); }
        return new(0, []);
    }
}
