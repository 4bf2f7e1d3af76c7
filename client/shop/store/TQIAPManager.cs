using System.Text.Json;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>
/// Buys in the store. The store takes the payment, the server hands out what it was for, and only then the purchase is used up: whatever is
/// cut off in between is sent again after the next start.
/// </summary>
public sealed partial class TQIAPManager : Component
{
    const string IAP_CACHE_FILE_NAME = "pdcache";

    public static TQIAPManager? instance;

    /// <summary>The store itself. The start of the game names it.</summary>
    public static IBilling? Billing { get; set; }

    /// <summary>Whether a purchase is under way.</summary>
    public static bool IsDoingInApp;

    /// <summary>The store has told what it sells.</summary>
    public static Action? ProductListReceived;

    static List<IAPComboObject> products = [];
    static bool _productListReceived;

    static TQIAPManager() => GameState.Resetting += static () => (products, _productListReceived, IsDoingInApp, ProductListReceived) = ([], false, false, null);

    static string CacheFile => Path.Combine(Folders.Cache, IAP_CACHE_FILE_NAME);

    public static IEnumerable<StoreProduct> IAPProductList => products.Select(static entry => entry.product);

    public static IAPComboObject? GetProductById(string productId) => products.Find(entry => entry.product.productId == productId);

    public void Init() => Billing?.SetUp();

    /// <summary>Asks the store what it sells. Until it answers, what it said the last time gives the buttons their prices.</summary>
    public static void RequestProductData(IReadOnlyList<string> productIds)
    {
        if (Billing is { IsSupported: true } store) store.QueryProducts(productIds, Take);
        if (products.Count == 0) products = [.. Remembered().Select(static product => new IAPComboObject(product))];
    }

    static void Take(IReadOnlyList<StoreProduct> sold)
    {
        if (sold.Count == 0) return;
        products = [.. sold.Select(static product => new IAPComboObject(product))];
        _productListReceived = true;
        ProductListReceived?.Invoke();
        var file = CacheFile;
        Task.Run(() =>
        {
            try { Files.Write(file, JsonSerializer.Serialize(sold)); }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException) { TQUtil.LogError(error.Message); }
        });
    }

    static IReadOnlyList<StoreProduct> Remembered()
    {
        try
        {
            if (File.Exists(CacheFile) && JsonSerializer.Deserialize<List<StoreProduct>>(File.ReadAllText(CacheFile)) is { Count: > 0 } kept) return kept;
        }
        catch (Exception error) when (error is JsonException or IOException or UnauthorizedAccessException) { TQUtil.LogError(error.Message); }
        return [.. PriceList.Read().Products.Select(static product => product.AsSold)];
    }

    protected override void OnCreate() => instance = this;
}
