namespace Brindlecove;

/// <summary>A product of the store, and the offer by which it was bought last.</summary>
public sealed class IAPComboObject(StoreProduct product)
{
    public StoreProduct product { get; } = product;

    public string saleUuid { get; set; } = "";

    /// <summary>As it stands on a button.</summary>
    public string Price => $"{product.currencyCode} {product.price}";
}
